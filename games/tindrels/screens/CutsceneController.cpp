#include "games/tindrels/screens/CutsceneController.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace tindrels {

static constexpr float breath = 0.5f, listenerScale = 0.9f, speakerScale = 1.06f;

void CutsceneAction::Settings(SettingList& list) {
    list("Time", Time)("Speaker", Speaker)("Sprite", Sprite)("Phrase", Phrase)("Gesture", Gesture);
}

void CutsceneAct::Settings(SettingList& list) {
    list("Actions", Actions);
}

void CutsceneController::Slot::Settings(SettingList& list) {
    list("panel", panel)("bubble", bubble)("picture", picture)("figure", figure);
}

void CutsceneController::Settings(SettingList& list) {
    list("page", page)("slots", slots);
}

Task<> CutsceneController::Play(std::string id) {
    Log("Playing cutscene: " + id);
    const CutsceneAct act = LoadRecord<CutsceneAct>(GetScope(), "Tindrels/Cutscenes/" + id).value_or(CutsceneAct{});
    Setup(act);
    Sounds::Of(*this).Play("comicsAppear");
    co_await page->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
    for (const CutsceneAction& action : act.Actions) {
        GiveTheWord(action);
        const Task<> phrase = action.Phrase.empty() ? Task<>() : Voice::Of(*this).Say(action.Phrase);
        if (action.Time > 0) co_await Seconds(action.Time);
        else if (co_await phrase) co_await Seconds(breath);
    }
    Sounds::Of(*this).Play("comicsDisappear");
    page->ScaleTo({}, 0.5f, Ease::InBack);
    Report::Of(*this).Reach("CutsceneEnd");
    co_await Seconds(1);
}

void CutsceneController::Skip() {
    EndWaitingTasks();
    Voice::Of(*this).Stop();
}

void CutsceneController::Setup(const CutsceneAct& act) {
    page->StopTweens();
    page->scale = {};
    for (Slot& slot : slots) {
        slot.picture->sprite = {};
        slot.bubble->StopTweens();
        slot.bubble->scale = {};
        slot.panel->scale = Vector::Both(listenerScale);
        slot.figure->Loop("idle");
    }
    for (const CutsceneAction& action : act.Actions)
        if (Sprite& first = slots.at(int(action.Speaker)).picture->sprite; !first) first = action.Sprite;
}

void CutsceneController::GiveTheWord(const CutsceneAction& action) {
    Slot& speaker = slots.at(int(action.Speaker));
    for (Slot& slot : slots) {
        const bool active = &slot == &speaker;
        slot.panel->ScaleTo(Vector::Both(active ? speakerScale : listenerScale), 0.3f, Ease::OutBack);
        slot.bubble->ScaleTo(Vector::Both(active), 0.3f, active ? Ease::OutBack : Ease::InQuad);
        if (!active) slot.figure->Loop("idle");
    }
    if (action.Sprite) speaker.picture->sprite = action.Sprite;
    if (!action.Gesture.empty()) speaker.figure->Loop(action.Gesture);
}

}
