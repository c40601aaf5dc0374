/*
 * The constructor has the resource "Brand" read into the fields through Settings, which ties each
 * key to the field of the same name. A key renamed there must be renamed in the resources of both
 * brands too.
 */
#include "games/seek/Brand.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace seek {

Brand::Brand(Scope& scope) : System(scope) {
    ReadResource(scope, "Brand", [this](const Node& from) { Read(*this, from); });
}

void Brand::Settings(SettingList& list) {
    list("mapScene", mapScene)("gameScene", gameScene)("mapConfig", mapConfig)("tilesFolder", tilesFolder);
    list("startVoice", startVoice)("tutorialClickVoice", tutorialClickVoice);
    list("codes", codes)("foundCharacter", foundCharacter)("foundSpider", foundSpider);
    list("reportsAvailableTools", reportsAvailableTools)("clearsView", clearsView)("hidesWhenInspected", hidesWhenInspected);
    list("mirrorsFound", mirrorsFound)("lightCutsNight", lightCutsNight)("toolOffsetY", toolOffsetY);
}

}
