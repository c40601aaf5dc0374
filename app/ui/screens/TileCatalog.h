// For a control that opens the catalog where that is a screen, not a scene.
#pragma once
#include "app/ui/screens/UIManager.h"
#include "engine/scene/Settings.h"

namespace app {

class TileCatalog : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("_tileCatalogScreenName", screenName).Operation("ShowTileCatalogScreen", [this] { ShowTileCatalogScreen(); });
    }
    void ShowTileCatalogScreen() const { UIManager::Instance->SpawnScreen(screenName); }

private:
    std::string screenName;
};

}
