// One part of a "multipart/form-data" body.
#pragma once
#include "engine/base/Result.h"
#include "engine/network/HttpHeaders.h"
#include <map>

namespace app {

struct MultiPartEntry {
    // By name; parts without one are left out. Fails without a body, or if a name comes twice.
    static engine::Result<std::map<std::string, MultiPartEntry>> Parse(const std::string& body);

    engine::HttpHeaders headers;
    std::string Name, Value;
    std::optional<std::string> Filename;
};

}
