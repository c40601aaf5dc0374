/*
 * Ties the panel's buttons, field and list to the manager of the running game. SetManager has to
 * come before any of the operations, since they use the manager without a check. It also
 * subscribes to level starts, which keep the level text current.
 */
#include "tools/programs/developer/TestUI.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Toggle.h"
#include "engine/scene/Settings.h"

using namespace engine;
using kit::ContentType;

namespace developer {

void TestUI::Settings(SettingList& list) {
    list("controls", controls)("readingControls", readingControls)("levelText", levelText)("inputField", inputField);
    list("mistakes", mistakes);
    list.Operation("NextLevel", [this] { manager->NextLevel(); }).Operation("RestartLevel", [this] { manager->RestartLevel(); });
    list.Operation("AddAdditional", [this] { manager->AddAdditional(); });
    list.Operation("GoTo", [this] { GoTo(); }).Operation("SetError", [this] { SetError(); });
}

void TestUI::SetManager(shared::MiniGameManager& game, ContentType gameKind, Json gameConfig) {
    manager = game;
    kind = gameKind;
    config = std::move(gameConfig);
    game.NewLevelStart.Subscribe(*this, &TestUI::UpdateLevelIndex);
    object->FindBelow<Toggle>()->changed.Subscribe(*this, [this](bool on) { controls->SetActive(on); });
    readingControls->SetActive(kind == ContentType::Reading);
    ListMistakes();
}

void TestUI::UpdateLevelIndex(int index) {
    levelText->text = (kind == ContentType::Math ? "Current Stage: " : "Current Level: ") + std::to_string(index);
    const Json::List& levels = config["Levels"].Items();
    // Levels count from 1, so level 3 reads levels[2]. An index outside the list just leaves out
    // the stage line.
    if (kind == ContentType::Syntax && index >= 1 && index <= int(levels.size()))
        levelText->text += "\nStage: " + levels[index - 1]["Stage"].Plain();
}

void TestUI::GoTo() {
    // The field is emptied even if its text is no number; in that case no level is loaded.
    if (const auto level = ParseInt(std::exchange(inputField->text, ""))) manager->LoadLevel(*level);
}

void TestUI::ListMistakes() {
    if (kind != ContentType::Reading) return;
    // Adds to the options without clearing them, so a second SetManager on the same panel would
    // list each glyph twice.
    for (const Json& glyph : config["GlyphInfos"].Items()) mistakes->options.push_back(glyph["GlyphText"].AsText());
}

void TestUI::SetError() {
    // -1 stands for no choice. Resetting it makes a second tap do nothing until a glyph is chosen
    // again.
    if (const int chosen = std::exchange(mistakes->index, -1); chosen >= 0) manager->SetError(mistakes->options[chosen]);
}

}
