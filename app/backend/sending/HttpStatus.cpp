/*
 * Sorts HTTP status codes into classes, tells which of them deserve another try, and turns them
 * into text. The functions share no state that changes; Name builds on ReasonPhrase, so both use
 * the same constant table and the same fallback to the bare number.
 */
#include "app/backend/sending/HttpStatus.h"
#include "engine/base/Strings.h"
#include <map>

namespace app::HttpStatus {

StatusClass Classify(int status) {
    // Integer division leaves the hundreds: 404 / 100 is 4, so HttpError, and 503 gives 5, so
    // NetworkError. What is neither 2xx, 4xx nor 5xx, such as 304 or 0, ends as UnknownError.
    switch (status / 100) {
    case 2: return StatusClass::Success;
    case 4: return StatusClass::HttpError;
    case 5: return StatusClass::NetworkError;
    default: return StatusClass::UnknownError;
    }
}

bool IsWorthAnotherTry(int status) {
    // Wider than the NetworkError class: 408, 425 and 429 are also worth a try, although Classify
    // makes them HttpError.
    return status / 100 == 5 || status == RequestTimeout || status == TooEarly || status == TooManyRequests;
}

std::string ReasonPhrase(int status) {
    static const std::map<int, const char*> phrases{{100, "Continue"},
                                                    {101, "Switching Protocols"},
                                                    {300, "Multiple Choices"},
                                                    {301, "Moved Permanently"},
                                                    {302, "Found"},
                                                    {303, "See Other"},
                                                    {304, "Not Modified"},
                                                    {307, "Temporary Redirect"},
                                                    {308, "Permanent Redirect"},
                                                    {400, "Bad Request"},
                                                    {401, "Unauthorized"},
                                                    {402, "Payment Required"},
                                                    {403, "Forbidden"},
                                                    {404, "Not Found"},
                                                    {405, "Method Not Allowed"},
                                                    {406, "Not Acceptable"},
                                                    {408, "Request Timeout"},
                                                    {409, "Conflict"},
                                                    {410, "Gone"},
                                                    {413, "Request Entity Too Large"},
                                                    {415, "Unsupported Media Type"},
                                                    {422, "Unprocessable Entity"},
                                                    {425, "Too Early"},
                                                    {429, "Too Many Requests"},
                                                    {500, "Internal Server Error"},
                                                    {501, "Not Implemented"},
                                                    {502, "Bad Gateway"},
                                                    {503, "Service Unavailable"},
                                                    {504, "Gateway Timeout"}};
    // Looks up without adding an entry. The table has no 2xx codes, so 200 comes out as "200".
    const auto phrase = phrases.find(status);
    return phrase == phrases.end() ? engine::ToText(status) : phrase->second;
}

std::string Name(int status) {
    // Turns "Not Found" into "NotFound"; a bare number has no spaces and stays as it is.
    return engine::Replace(ReasonPhrase(status), " ", "");
}

}
