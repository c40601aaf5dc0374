// A visit: the variant's scene, a greeting, and play until the child presses back.
#pragma once
#include "engine/scene/Object.h"
#include "games/shared/visit/Visit.h"
#include "kit/Analytics.h"
#include "kit/GameProgress.h"

namespace sandbox {

struct SandboxProgressData {
    void Describe(engine::JsonMembers& members) { members("launches", launches); }
    int launches = 0;
};

struct SandboxAnalyticProperties {
    void Describe(engine::JsonMembers& members);

    std::string GameName;
    int Interactions = 0, TimeToFirstInteraction = 0;
};

// In small letters: "park", "beach", or whatever else the record names. The park if it cannot be read.
std::string SandboxTypeOf(const kit::InitializeDto& record);

class GameRoot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    struct Variant {
        void Settings(engine::SettingList& list);
        std::string scene, ambient, music;
    };

    engine::Task<> Run();
    void Begin(const Variant& variant);
    void OnInteraction();

    std::map<std::string, Variant> variants;

    // The visit's.
    kit::Analytics<SandboxAnalyticProperties>* analytics = nullptr;
    kit::GameProgress<SandboxProgressData>* progress = nullptr;
};

}
