/*
 * Lets a developer move through the course. The buttons rewrite the very progress that Initialize
 * was given and then raise progressChanged, on which the owner saves it and loads the scene again.
 * Initialize has to come first, since the other methods use the pointer it keeps.
 */
#include "games/bridges/TestingUIController.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Label.h"
#include "games/shared/tuning/DeveloperButtons.h"

using namespace engine;

namespace bridges {

void TestingUIController::Initialize(BridgesProgressData& progress) {
    data = &progress;
    object->SetActive(true);
    auto& buttons = shared::DeveloperButtons::AddTo(*object->Parent());
    buttons.unlockNext.Subscribe(*this, [this] { GoTo(data->LastLevelId + 1); });
    buttons.resetProgress.Subscribe(*this, [this] {
        data->TutorialLevelCompleted = false;
        data->ComplicationTutorialInfos.clear();
        GoTo(0);
    });
}

void TestingUIController::Refresh(const BridgesLevel& level, int stage) {
    // Only an Error level practises a letter, so only then is one shown.
    const std::string glyph = level.type == LevelType::Error ? data->WrongGlyphName.value_or("") : "";
    object->FindBelow<Label>()->text = Format("Stage {0} Level {1} {2} {3}", stage, level.index + 1, level.type, glyph);
}

void TestingUIController::GoTo(int levelId) {
    // Practice and additional levels belong to the place that is left; kept, they could come
    // before the level asked for.
    data->WrongGlyphName.reset();
    data->AdditionalLevelIds.clear();
    data->LastLevelId = levelId;
    progressChanged.Raise();
}

}
