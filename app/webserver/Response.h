// What a route of the local web server is given, and the answers that routes share.
#pragma once
#include "engine/network/HttpServer.h"

namespace app {

using Request = engine::ServerRequest;
using Response = engine::ServerAnswer;

namespace ResponseHelper {

Response Respond(int status, std::string reason, std::string body = "");
Response RespondOk();
// Whatever the text is, it goes out unchanged under the JSON type.
Response RespondJson(std::string text);
Response Respond404();
// For a path that leads to no route; the answer names it.
Response RespondNoRoute(const Request& request);
// The whole file, or the bytes that the request's Range names; either with status 200, as the pages expect.
Response RespondFile(const Request& request, const std::filesystem::path& file);

}

// What a path from a page names in this folder. None if it is absolute or has a "..", or if it or a link in it leads outside.
std::optional<std::filesystem::path> PageFileIn(const std::filesystem::path& folder, std::string_view path);

}
