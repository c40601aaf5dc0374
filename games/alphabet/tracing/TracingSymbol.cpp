#include "games/alphabet/tracing/TracingSymbol.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "games/alphabet/GameSettings.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;
using namespace shared;

namespace alphabet {

static constexpr float hintPause = 4.5f, hintTimePerNode = 0.2f;
static constexpr Vector wandOffset{-0.75f, 0.75f}; // beside the finger, where the hand does not hide it
static constexpr int semitonesOfNotes[] = {0, 2, 4, 5, 7, 9, 11, 12, 14, 16, 17, 19, 21, 23, 24};

void TracingSymbol::Settings(SettingList& list) {
    list("picture", picture)("ink", ink)("markers", markers)("start", start)("end", end)("arrow", arrow)("cursor", cursor);
    list("node", nodeTemplate)("box", box);
}

Task<> TracingSymbol::Trace(std::string letterId, Ref<Wand> with, Ref<Surface> surface, Ref<Hand> hand) {
    wand = with;
    nodeSprite = GameSettings::Of(*this).TrophyOf(letterId);
    Lay(GameSettings::Of(*this).Shape(letterId));
    ShowStroke();
    Sounds::Of(*this).Play("ghostAppear");

    const Subscription listening[] = {
        surface->pressed.Subscribe([this](Vector at) { judge->Press(at); }),
        surface->moved.Subscribe([this](Vector at) { judge->Move(at); }),
        surface->released.Subscribe([this](bool onPurpose) { judge->Lift(onPurpose); }),
        surface->interrupting.Subscribe([this](bool& atWork) { atWork = judge->Drawing(); }),
    };
    while (!judge->Complete()) {
        Guide(*hand);
        co_await NextFrame();
    }
    hand->Hide();
    cursor->SetActive(false);
    Sounds::Of(*this).Stop(SoundOf("line"));
}

void TracingSymbol::Lay(const Glyph& glyph) {
    picture->sprite = glyph.rimmed;
    picture->object->scale = Vector::Both(glyph.ScaleFor(box, 7));
    picture->FadeTo(1, 0.5f);
    ink->color = wand->brushColor;
    ink->SetLetter(glyph);
    ink->SetBrush(wand->brush);

    std::vector<Path> strokes;
    for (const Path& stroke : glyph.strokes) {
        std::vector<Vector> points = stroke.Points();
        for (Vector& point : points) point = picture->object->ToWorld(point);
        strokes.emplace_back(points);
    }
    judge.emplace(std::move(strokes));
    judge->brushed.Subscribe(*this, &TracingSymbol::OnBrush);
    judge->nodeTouched.Subscribe(*this, &TracingSymbol::OnNode);
    judge->confirmed.Subscribe(*this, &TracingSymbol::OnConfirm);
    judge->cancelled.Subscribe(*this, &TracingSymbol::OnCancel);
    judge->mistake.Subscribe(*this, &TracingSymbol::OnMistake);
}

void TracingSymbol::ShowStroke() {
    for (const Ref<SpriteRenderer>& node : std::exchange(nodes, {}))
        if (node) node->object->Destroy();
    for (const Vector at : judge->Nodes()) {
        nodes.push_back(object->Add(nodeTemplate, object->ToLocal(at)));
        nodes.back()->sprite = nodeSprite;
    }
    const Path& stroke = judge->Stroke();
    start->SetWorldPosition(stroke.At(0));
    end->SetWorldPosition(stroke.At(stroke.Length()));
    arrow->SetActive(stroke.Length() > 0);
    arrow->rotation = (stroke.At(0.6f) - stroke.At(0)).Angle();
    Opacity& opacity = markers->Get<Opacity>();
    opacity.alpha = 0;
    opacity.StopTweens();
    Animate(opacity, opacity.alpha, 1, 0.5f);
    wandAtStart = false;
}

void TracingSymbol::Guide(Hand& hand) {
    sinceBrush += FrameTime();
    untilMistakePhrase -= FrameTime();
    untilHint -= FrameTime();
    if (sinceBrush > 0.3f) Sounds::Of(*this).Stop(SoundOf("line"));
    const bool drawing = sinceBrush < 0.1f;
    cursor->SetActive(drawing);
    if (drawing) {
        hand.Hide();
        untilHint = 1;
        return;
    }
    if (!std::exchange(wandAtStart, true)) wand->AnimateTo(judge->Nodes().front() + wandOffset, 1, 1);
    if (untilHint > 0) return;
    hand.dragTime = std::max(0.8f, hintTimePerNode * float(nodes.size()));
    untilHint = hintPause + hand.dragTime;
    hand.Drag(judge->Stroke().Points());
}

void TracingSymbol::OnBrush(Vector finger, Vector onStroke) {
    sinceBrush = 0;
    wandAtStart = true;
    ink->Dab(judge->StrokeIdx(), onStroke);
    wand->PositionAt(finger + wandOffset);
    cursor->SetWorldPosition(finger);
    Sounds::Of(*this).Play(SoundOf("line"));
}

void TracingSymbol::OnNode(int node, int touchedBefore) {
    if (touchedBefore < std::ssize(semitonesOfNotes))
        Sounds::Of(*this).Play("node").pitch = std::exp2(float(semitonesOfNotes[touchedBefore]) / 12);
    SpriteRenderer& shown = *std::exchange(nodes[node], nullptr);
    Object& flying = *shown.object;
    flying.MoveTo(flying.position + Vector{0, 2}, 1, Ease::InElastic);
    flying.ScaleTo(flying.scale * 2, 0.5f);
    shown.FadeTo(0, 0.5f, Ease::Linear).OnComplete([&flying] { flying.Destroy(); });
}

void TracingSymbol::OnConfirm() {
    Report::Of(*this).Reach("StrokeConfirm");
    Sounds::Of(*this).Play(SoundOf("whoosh"));
    ink->SetStroke(judge->StrokeIdx() - 1, true);
    untilMistakePhrase = 1.5f;
    if (judge->Complete()) markers->SetActive(false);
    else ShowStroke();
}

void TracingSymbol::OnCancel() {
    ink->SetStroke(judge->StrokeIdx(), false);
    ShowStroke();
}

void TracingSymbol::OnMistake() {
    Report::Of(*this).Reach("TracingMistake");
    if (untilMistakePhrase > 0) return;
    untilMistakePhrase = 3.2f;
    Tell(*this, {"tracing_mistake"});
}

Task<> TracingSymbol::AnimateCompletion() {
    Sounds::Of(*this).Play("symbolDisappear");
    co_await object->ScaleTo({}, 1, Ease::InOutQuad);
    picture->color = ink->color;
    ink->SetEnabled(false);
}

void TracingSymbol::AnimateToBackground(const Object& anchor) {
    object->ScaleTo(anchor.scale, 1, Ease::InOutQuad);
    object->MoveInWorldTo(anchor.WorldPosition(), 1, Ease::InOutQuad);
    object->TurnTo(anchor.rotation, 1, Ease::InOutQuad);
}

}
