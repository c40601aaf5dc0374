/*
 * Plays the altar's reaction to an answer and the closing flight. Fly is one sequence: Board first
 * makes the trophy, gravik and the wands children of this object, then the object itself is hung
 * under the camera, so a single move of the camera carries them up together. Swerve runs beside
 * that climb, and the camera's height decides when the weather stops.
 */
#include "games/alphabet/quiz/QuizRocketship.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/GameSettings.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using shared::Sounds;

namespace alphabet {

void QuizRocketship::Settings(SettingList& list) {
    list("altars", altars)("gravik", gravik)("wands", wands)("engines", engines)("weather", weather);
    list("gravikAnchor", gravikAnchor)("trophyAnchor", trophyAnchor)("wandAnchors", wandAnchors);
    list("hoverHeight", hoverHeight)("checkpointHeight", checkpointHeight)("mountainHeight", mountainHeight);
}

void QuizRocketship::PlayCorrect() {
    Sounds::Of(*this).Play("stonesOut");
    // The sign of the parent's x picks the side: under a parent at x = -3 the altar moves to x =
    // -0.5, and PingPong brings it back.
    for (const Ref<Object>& altar : altars)
        altar->MoveTo({std::copysign(0.5f, altar->Parent()->position.x), 0.5f}, 1.3f, Ease::OutCubic).PingPong().Times(2);
    gravik->Cheer();
}

void QuizRocketship::PlayIncorrect() {
    for (const Ref<Object>& altar : altars) altar->PunchRotation(8, 0.6f);
    gravik->Gesture("refuse");
}

Task<> QuizRocketship::Fly(Ref<Object> trophy, Ref<Camera> camera) {
    Sounds& sounds = Sounds::Of(*this);
    co_await Board(trophy);
    sounds.Play("stoneDoor");
    co_await camera->object->Shake(Vector::Both(0.05f), 1.5f);

    sounds.Play("liftOff");
    engines->Play();
    // From here on the position is relative to the camera, so {0, -1} stays just below the middle
    // of the view however high it climbs.
    object->SetParent(*camera->object);
    object->MoveTo({0, -1}, 1, Ease::InOutSine);
    co_await camera->object->MoveTo({0, hoverHeight}, 1, Ease::InOutQuad);
    const Tween rise = camera->object->MoveTo({0, mountainHeight}, 8, Ease::InOutSine);
    weather->Play();
    // Not awaited, so it runs during the climb. Its six legs of 1.9 s last 11.4 s, longer than the
    // 8 s of the rise, and end during the celebration.
    Swerve();
    // checkpointHeight has to stay below mountainHeight, or this wait would not end.
    co_await Until([&] { return camera->object->position.y > checkpointHeight; });
    weather->Stop();
    object->ScaleTo(object->scale * 0.7f, 1);
    Tell(*this, {Phrase("quiz_final_2")});
    co_await rise;

    sounds.Play("smeh");
    camera->object->Add(GetScope().LoadTemplate("effects/Confetti"), Vector{0, 2});
    gravik->Gesture("joy");
    co_await Seconds(1.24);
    gravik->Figure().Loop("dance");
    co_await Seconds(3);
}

Task<> QuizRocketship::Board(Ref<Object> trophy) {
    trophy->StopTweens();
    trophy->SetParent(*object);
    trophy->MoveTo(trophyAnchor, 1, Ease::InOutQuad);
    gravik->object->SetParent(*object);
    co_await gravik->JumpTo(gravikAnchor, 2);
    gravik->Cheer();
    co_await Seconds(1.8);

    Sounds::Of(*this).Play("spiritsFly");
    // Wands and anchors share the index, so wandAnchors needs an entry for each wand.
    for (std::size_t i = 0; i < wands.size(); ++i) {
        wands[i]->object->SetParent(*object);
        wands[i]->AnimateAppear(0.9f);
        wands[i]->AnimateTo(wandAnchors[i], 2, i == 1 ? -1 : 1);
    }
    co_await Seconds(1);
    Tell(*this, {Phrase("quiz_final_1")});
    co_await Seconds(1.3);
    for (const Ref<Wand>& wand : wands) wand->Gesture("hands");
}

Task<> QuizRocketship::Swerve() {
    for (const float x : {2.f, -2.f, 0.5f, -0.5f, 2.f, -2.f}) {
        Sounds::Of(*this).Play("whoosh");
        object->PunchRotation(object->position.x < x ? -5 : 5, 1.5f, 0.5f);
        co_await object->MoveTo({x, object->position.y}, 1.9f, Ease::InOutQuad);
    }
}

}
