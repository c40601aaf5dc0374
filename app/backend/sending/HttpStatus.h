// What a status code means to the back-end client, and its standard names for the log.
#pragma once
#include "engine/base/Names.h"

namespace app {

// The names go out with analytics events.
NAMED_ENUM(StatusClass, Success, HttpError, NetworkError, UnknownError);

namespace HttpStatus {

inline constexpr int OK = 200;
inline constexpr int Unauthorized = 401;
inline constexpr int NotFound = 404;
inline constexpr int RequestTimeout = 408;
inline constexpr int GatewayTimeout = 504;
inline constexpr int TooEarly = 425;
inline constexpr int TooManyRequests = 429;

StatusClass Classify(int status);
// The server cannot now, but perhaps later.
bool IsWorthAnotherTry(int status);
// "Not Found" and "NotFound"; the number for a code without a name.
std::string ReasonPhrase(int status);
std::string Name(int status);

}

}
