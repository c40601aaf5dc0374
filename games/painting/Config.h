// How much of a part a child of some age must colour. It is downloaded, or else packaged.
#pragma once
#include "engine/flow/Task.h"
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace painting {

struct Config {
    struct AgeCompletenessPair {
        void Describe(engine::JsonMembers& members);

        std::string Age;
        float Completeness = 0;
    };

    // Never fails: three attempts of a few seconds each, then the packaged file, then an empty one.
    static engine::Task<Config> Download(engine::Owner& owner, std::string url);
    static Config Packaged(engine::Owner& owner);

    void Describe(engine::JsonMembers& members);
    float ValidationThresholdFull(const std::string& childAge) const;

    std::vector<AgeCompletenessPair> CompletenessByAge;
};

}
