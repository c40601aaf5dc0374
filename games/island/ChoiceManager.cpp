#include "games/island/ChoiceManager.h"
#include "common/scene/TouchLock.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/island/ChoiceWindow.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace island {

void ChoiceManager::Settings(SettingList& list) {
    list("windows", windows)("closer", closer)("veil", veil)("gravik", gravik);
}

void ChoiceManager::Created() {
    closer->clicked.Subscribe(*this, [this] { Answer(nullptr); });
    gravik->object->Get<Button>().clicked.Subscribe(*this, [this] {
        gravik->object->PunchPosition({0, 0.5f}, 0.6f, 1.5f);
        Voice::Of(*this).Say("clips", Busy::Skip);
    });
    for (const Ref<ChoiceWindow>& window : windows) window->button->clicked.Subscribe(*this, [this, window] { Answer(window); });
}

void ChoiceManager::Preload(const BuildingPoint& point, bool afterBuild) {
    for (const Ref<ChoiceWindow>& window : windows) window->Initialize(point, afterBuild);
}

Task<std::optional<Style>> ChoiceManager::CreateChoice() {
    Sounds::Of(*this).Play("island_marker");
    Voice::Of(*this).Say("clips", Busy::Skip);
    Veil(true);
    LetTheWindowsRise();
    return answer.emplace();
}

// Further taps on the marker would close them again, or spend the day's choice unseen.
Task<> ChoiceManager::LetTheWindowsRise() {
    common::TouchLock::Of(*this).Settle(0.75f);
    gravik->object->SetActive(true);
    gravik->Play("1-Start");
    gravik->Queue("2-Idle-v1");
    for (const Ref<ChoiceWindow>& window : windows) { // one after the other: all are new to the screen
        co_await Seconds(0.15);
        window->Open();
    }
}

void ChoiceManager::Answer(Ref<ChoiceWindow> chosen) {
    if (!IsOpen()) return; // a window on its way out is no offer any more
    // A second tap beside them would open them again.
    if (!chosen) common::TouchLock::Of(*this).Settle();
    Veil(false);
    for (const Ref<ChoiceWindow>& window : windows) window->Close(window == chosen);
    gravik->Play(chosen ? "3-Choice" : "5-Out-No-Choice");
    if (chosen) gravik->Queue("4-Out");
    answer->Complete(chosen ? std::optional(chosen->Offer()) : std::nullopt);
}

Task<> ChoiceManager::SendChoice() {
    Voice::Of(*this).Say("choiceClips", Busy::Skip);
    Sounds::Of(*this).Play("island_selectskin");
    co_await Seconds(2);
    Sounds::Of(*this).Play("island_close");
}

void ChoiceManager::Veil(bool on) {
    closer->object->SetActive(on);
    gravik->object->Get<TouchArea>().SetEnabled(on); // he stays below the screen, and would take the taps on what lies there
    veil->StopTweens();
    veil->FadeTo(on ? 0.55f : 0, 0.4f);
}

}
