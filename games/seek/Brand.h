// All in which the two brands behave differently. Each has its own resource "Brand".
#pragma once
#include "engine/scene/Scope.h"
#include <map>

namespace seek {

struct Brand : engine::System {
    explicit Brand(engine::Scope& scope);
    static const Brand& Of(const engine::Owner& owner) { return owner.GetScope().Get<Brand>(); }
    void Settings(engine::SettingList& list);

    std::string mapScene, gameScene, mapConfig, tilesFolder;
    std::string startVoice, tutorialClickVoice;

    std::map<std::string, std::string> codes; // what analytics call a tool, a hideout or a figure; without one, its name
    std::string foundCharacter, foundSpider;
    bool reportsAvailableTools = false;

    bool clearsView = false;         // hideouts before the searched one vanish meanwhile; otherwise it only comes to the front
    bool hidesWhenInspected = false; // a figure that loupe or light has seen ducks, and leaves sparkles
    bool mirrorsFound = false;
    bool lightCutsNight = false;
    float toolOffsetY = 0; // a held tool floats so far above the finger
};

}
