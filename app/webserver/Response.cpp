/*
 * Builds the answers that routes share and turns a page's path into a file within a folder.
 * RespondFile opens the file, and CutTo narrows the opened body to the range that ParseRange has
 * read. PageFileIn does not check that the file exists; RespondFile answers 404 for that.
 */
#include "app/webserver/Response.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

struct ByteRange {
    std::int64_t first, last;
};

// "bytes=0-99". An open range is not one.
Result<ByteRange> ParseRange(const std::string& header) {
    const auto sides = Split(header, "=");
    if (sides.size() < 2) return Failure{Format("dataStr.Length: {0}. rangeHeader: {1}", sides.size(), header)};
    const auto values = Split(sides[1], "-");
    if (values.size() < 2) return Failure{Format("values.Length = {0}; rangeHeader: {1}", values.size(), header)};
    const auto first = ParseInteger(values[0]), last = ParseInteger(values[1]);
    if (!first) return Failure{"fail to parse min value. values[0]: " + values[0]};
    if (!last) return Failure{"fail to parse max value. values[1]: " + values[1]};
    return ByteRange{*first, *last};
}

Response CutTo(ByteRange range, Response whole) {
    // Of 1000 bytes, the range 900-1999 ends at 999: count becomes 100 and the header "bytes
    // 900-999/1000". The size must be read before count is overwritten.
    const std::int64_t size = whole.file->count, last = std::min(range.last, size - 1);
    // Holds for a range that starts at or past the end, for one whose ends are reversed, and for
    // an empty file, where last is -1.
    if (last < range.first) return ResponseHelper::Respond(500, "Internal Server Error", "The range holds no byte of the file.");
    whole.file->first = range.first;
    whole.file->count = last - range.first + 1;
    whole.headers.Add("Content-Range", Format("bytes {0}-{1}/{2}", range.first, last, size));
    whole.headers.Add("Accept-Ranges", "bytes");
    return whole;
}

}

namespace ResponseHelper {

Response Respond(int status, std::string reason, std::string body) {
    return {.status = status, .reason = std::move(reason), .body = std::move(body)};
}

Response RespondOk() {
    return Respond(200, "OK");
}

Response RespondJson(std::string text) {
    return {.reason = "OK", .body = std::move(text), .headers = {{"Content-Type", "application/json"}}};
}

Response Respond404() {
    return Respond(404, "Not Found");
}

Response RespondNoRoute(const Request& request) {
    return Respond(404, "Not Found.", request.path + " not found.");
}

Response RespondFile(const Request& request, const std::filesystem::path& file) {
    const auto body = FileBody::Open(file);
    if (!body) {
        // A missing file or a folder is an ordinary 404. Only a regular file that cannot be opened
        // is logged and answered with 500. The error code keeps the check itself from throwing.
        if (std::error_code ignored; !is_regular_file(file, ignored)) return Respond404();
        DebugTarv::LogWarning(DebugTag::Client, "[ResponseHelper.RespondFile] " + file.string() + ": " + body.Why());
        return Respond(500, "Internal Server Error", body.Why());
    }
    Response whole{.reason = "OK", .headers = {{"Content-Type", MediaTypeOf(file)}}, .file = *body};
    if (const auto header = request.headers.Find("Range")) {
        const auto range = ParseRange(*header);
        if (range) return CutTo(*range, std::move(whole));
        // A range that cannot be read does not fail the request: the whole file goes out.
        DebugTarv::LogWarning(DebugTag::Client, "Not correct Range header. " + range.Why());
    }
    DebugTarv::Log(DebugTag::Client, "[WebServerCacheHandler.RespondFile] response " + file.string() + ".");
    return whole;
}

}

std::optional<std::filesystem::path> PageFileIn(const std::filesystem::path& folder, std::string_view path) {
    if (path.empty() || path.starts_with('/') || path.find('\0') != path.npos) return std::nullopt;
    std::filesystem::path file = folder;
    std::error_code error;
    // Set once a step below the folder is a link. The resolved path must then begin with the
    // resolved folder and a separator, so that "/data/garden2" does not pass for "/data/garden".
    bool linked = false;
    for (const std::string& step : SplitNonEmpty(path, "/")) {
        if (step == "..") return std::nullopt;
        // Empty and "." steps add nothing, so "a//./b" becomes "a/b". A step that does not exist
        // counts as no link.
        if (step != ".") linked |= is_symlink(file /= step, error);
    }
    // Resolving costs a call for every folder from the root down, so only a path with a link pays for it.
    if (linked && !canonical(file, error).string().starts_with((canonical(folder, error) / "").string())) return std::nullopt;
    return file;
}

}
