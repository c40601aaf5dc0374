/*
 * Starts a stage from its step and lends it the effects that stages share. Start stores the step
 * before it calls Play, and returns Play's own task, so awaiting one is awaiting the other.
 * Because the bar is made just for some stages, ShowProgress and ZoomIntoCave test for it first.
 */
#include "games/alphabet/parts/Stage.h"
#include "engine/drawing/SpriteRenderer.h"

using namespace engine;

namespace alphabet {

Task<> Stage::Start(const Step& as) {
    step = as;
    if (Game().IsFullGame() && step.state != GameState::Minecart) {
        completionBar = camera->object->Add(GetScope().LoadTemplate<CompletionBar>("parts/CompletionBar"));
        completionBar->Initialize(step.barFrom, step.barTo);
    }
    return Play();
}

void Stage::ShowProgress(int done, int of) {
    // Without the casts 1 of 3 would be an integer 0, not 0.33.
    if (completionBar) completionBar->SetLocalProgress(float(done) / float(of));
}

void Stage::ShakeCamera(float seconds) {
    camera->object->Shake(Vector::Both(0.05f), seconds);
}

void Stage::ShowTrophy() {
    const std::string& word = Game().Level().trophy;
    Object& trophy = object->Add(GetScope().LoadTemplate("parts/Trophy"));
    trophy.At("Picture")->Get<SpriteRenderer>().sprite = Game().WordPicture(word);
    trophy.ScaleTo({1, 1}, 1.35f, Ease::OutElastic);
    Sparkle(trophy.position, "effects/Confetti");
    Sound("cheer");
    Tell(*this, {Phrase("trophy"), Word(word)});
}

Task<> Stage::ZoomIntoCave() {
    if (completionBar) completionBar->object->Destroy();
    // The zoom takes 2.6 seconds and is not awaited; the task goes on after 1.3, while the camera
    // still moves.
    Animate(*camera, camera->size, camera->size / 2.6f, 2.6f, Ease::InOutQuad);
    co_await Seconds(1.3);
}

}
