#include "games/ordering/sky/Star.h"
#include "engine/base/Approach.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"

using namespace engine;

namespace ordering {

static constexpr float catchUp = 60; // units a second, one second after it has left a slot's pull
static constexpr float elbowRoom = 3;
static constexpr int mostDraws = 12;

void Star::Settings(SettingList& list) {
    list("pictures", pictures)("skin", skin)("sized", sized)("icon", icon)("glow", glow)("shine", shine);
    list("face", face)("happyFace", happyFace)("text", text)("dots", dots);
    list("pulsation", pulsation)("highlight", highlight)("sparkles", sparkles);
    list("pinSpeed", pinSpeed)("unpinSpeed", unpinSpeed)("moveSpeed", moveSpeed)("distanceToPin", distanceToPin);
}

void Star::Init(Slot& own, std::vector<Ref<Slot>> all, const DriftBand& driftBand) {
    info = own.info;
    slots = std::move(all);
    band = driftBand;
    Show();
    Pin(own);
    SetLocked(!info.IsFlowing);
}

void Star::Show() {
    icon->sprite = pictures.at(info.Size - 1);
    icon->color = info.Color;
    glow->color = info.Color.WithAlpha(glow->color.a);
    const float width = icon->Bounds().Size().x;
    sized->scale = Vector::Both(width);
    object->Get<TouchArea>().radius = width / 2;
    face->shown = info.IsBlank();
    text->text = info.Text == "-" ? "−" : info.Text.empty() && info.Number >= 0 ? std::to_string(info.Number) : info.Text;
    dots->count = text->text.empty() ? info.PointCount : 0;
    text->color = dots->color = info.TextColor;
    if (info.role == SyntaxStarInfo::Role::Sign) text->object->scale *= 1.5f; // their glyphs are small
}

void Star::Free() {
    if (slot) slot->star = nullptr;
    slot = nullptr;
    skin->StopTweens();
    skin->scale = {1, 1};
    if (std::exchange(finger, nullptr)) letGo.Raise();
}

void Star::Pin(Slot& into) {
    Free();
    slot = into;
    slot->star = *this;
    object->position = slot->object->position;
}

void Star::Unpin() {
    Free();
    SetLocked(false);
    PickTarget(std::nullopt);
    speed = unpinSpeed;
}

void Star::InstantUnpin() {
    Unpin();
    object->position = target;
}

void Star::DriftOn() {
    PickTarget(band.NextSide(object->position, side));
    speed = moveSpeed;
}

// By chance, but if it can, not where another loose star is going: one would hide the other.
void Star::PickTarget(std::optional<DriftBand::Side> within) {
    const auto all = object->Parent()->FindAllBelow<Star>();
    const auto isNear = [this](const Ref<Star>& other) {
        return other.Get() != this && !other->slot && Distance(other->target, target) < elbowRoom;
    };
    for (int draws = 0; draws == 0 || (draws < mostDraws && std::ranges::any_of(all, isNear)); ++draws) {
        side = within.value_or(DriftBand::AnySide());
        target = band.PointIn(side);
    }
}

bool Star::Pressed(Touch& touch) {
    if (finger) return true; // the first finger keeps it
    InputElement::Pressed(touch);
    if (Locked()) return true;
    Free();
    finger = touch.Keep();
    grip = touch.In(*object->Parent()) - object->position;
    sincePull.reset();
    skin->ScaleTo({1.1f, 1.1f}, 0.35f, Ease::InOutSine).PingPong().Times(forEver);
    taken.Raise();
    return true;
}

Vector Star::FingerGoal() const {
    return finger->In(*object->Parent()) - grip;
}

Ref<Slot> Star::PullingSlot() const {
    Ref<Slot> nearest;
    float least = distanceToPin;
    for (const Ref<Slot>& one : slots)
        if (const float distance = Distance(one->object->position, FingerGoal()); !one->star && distance < least) {
            least = distance;
            nearest = one;
        }
    return nearest;
}

// Out of a slot's pull it lags, and catches up ever faster.
void Star::Drag() {
    Vector& at = object->position;
    if (const Ref<Slot> pulling = PullingSlot()) {
        sincePull = 0;
        at = MoveTowards(at, pulling->object->position, pinSpeed * FrameTime());
    } else if (sincePull) {
        *sincePull += FrameTime();
        at = MoveTowards(at, FingerGoal(), (pinSpeed + catchUp * *sincePull * *sincePull) * FrameTime());
    } else at = FingerGoal();
}

void Star::Released(Touch& touch) {
    if (finger.get() != &touch) return;
    if (const Ref<Slot> into = touch.cancelled ? nullptr : PullingSlot()) {
        Pin(*into);
        skin->PunchScale({0.15f, 0.15f}, 0.35f, 1);
        pinned.Raise();
        return;
    }
    Free();
    DriftOn();
}

void Star::Update() {
    if (finger) Drag();
    if (finger || slot) return;
    object->position = MoveTowards(object->position, target, speed * FrameTime());
    if (object->position == target) DriftOn();
}

void Star::HighlightStar() {
    shine->FadeTo(1, 0.3f);
    face->sprite = happyFace;
    skin->StopTweens();
    skin->scale = {1, 1};
    skin->PunchScale({0.3f, 0.3f}, 0.6f, 1);
    object->Add(sparkles);
}

}
