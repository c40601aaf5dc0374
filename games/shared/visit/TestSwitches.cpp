#include "games/shared/visit/TestSwitches.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Preferences.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace shared {

void TestSwitches::Settings(SettingList& list) {
    list("UseMockInitializeProtocol", UseMockInitializeProtocol)("IsLocalProgress", IsLocalProgress);
    list("UseTestLevel", UseTestLevel)("ImageNameTest", ImageNameTest);
}

std::shared_ptr<kit::IGameProgressClient> TestSwitches::ProgressClient() const {
    if (IsLocalProgress) return std::make_shared<kit::PlayerPrefsProgressClient>("Progress");
    return std::make_shared<kit::GameProgressClient>();
}

Task<> TestSwitches::Begin(Visit& visit) const {
    const Task<> begun = visit.Begin();
    if (UseMockInitializeProtocol)
        kit::GameProtocol::_raiseInitialized(
            kit::LocalJsonLoader::LoadFromResource<kit::InitializeDto>(visit.GetScope().resources, "mock_dto"));
    return begun;
}

bool OnceOnThisDevice(const std::string& key) {
    if (Preferences::HasKey(key)) return false;
    Preferences::SetInt(key, 1);
    return true;
}

}
