#include "games/memory/MatchCell.h"
#include "engine/base/Random.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/memory/GameSettings.h"

using namespace engine;

namespace memory {

void MatchCell::Settings(SettingList& list) {
    list("animal", animal);
    list("stone", stone);
    list("arm", arm);
    list("explicitCollider", explicitCollider);
    list("ANIMAL_POPOUT_TIME", ANIMAL_POPOUT_TIME);
    list("flyingOrder", flyingOrder);
}

void MatchCell::Created() {
    settings = FindInScene<GameSettings>();
    animal->scale = Vector::Both(settings->ANIMAL_SIZE);
    stone->scale = Vector::Both(settings->COVER_SIZE);
    arm->scale = Vector::Both(settings->ARM_SIZE);
}

Task<> MatchCell::setup(bool closed) {
    rotateArm();
    arm->position = getOutsidePosition();
    if (closed) stone->Get<SpriteRenderer>().shown = true;
    else stone->position = getOutsidePosition();
    co_await Seconds(1); // while the cell still grows, outside is within the view
    stone->Get<SpriteRenderer>().shown = true;
    arm->Get<SpriteRenderer>().shown = true;
}

void MatchCell::setAnimalData(const AnimalData& data) {
    animal->Get<SpriteRenderer>().sprite = data.sprite;
    if (settings->USE_SHAPES_SLOT) cellBackground->Get<SpriteRenderer>().sprite = data.background;
    stone->Get<SpriteRenderer>().sprite = settings->stoneByName(Random(settings->stones));
}

void MatchCell::onTap() {
    if (!CanBeTapped()) return;
    setOpened(true);
    tapped.Raise(*this);
}

void MatchCell::setOpened(bool open) {
    if (open == isOpen && !initialOpen) return;
    initialOpen = false;
    isOpen = open;
    stone->StopTweens();
    arm->StopTweens();
    setShaking(false);
    if (open) Open();
    else Close();
}

Task<> MatchCell::Open() {
    animal->StopTweens();
    animal->scale = {};
    animal->rotation = 0;
    const bool arrived = co_await moveArmIn();
    if (!arrived) co_return; // closed again meanwhile
    animal->ScaleTo(Vector::Both(settings->ANIMAL_SIZE), ANIMAL_POPOUT_TIME, Ease::OutElastic).After(0.2f);
    stone->MoveTo(getOutsidePosition(), settings->COVER_MOVE_TIME, Ease::InCubic);
    moveArmOut();
}

Task<> MatchCell::Close() {
    stone->MoveTo({}, settings->COVER_RETURN_TIME);
    const bool arrived = co_await moveArmIn();
    if (arrived) moveArmOut();
}

Tween MatchCell::moveArmIn() {
    return arm->MoveTo({}, settings->COVER_RETURN_TIME, Ease::InCubic);
}

void MatchCell::moveArmOut() {
    arm->MoveTo(getOutsidePosition(), settings->COVER_MOVE_TIME, Ease::InCubic);
}

void MatchCell::setShaking(bool shake) {
    if (shake == isShaking) return;
    isShaking = shake;
    shaking.Stop();
    if (shake) {
        stone->rotation = 0;
        shaking = stone->TurnTo(-30, 0.8f, Ease::Shake).PingPong().Times(forEver).After(Random(0, 0.8f));
    } else {
        shaking = stone->TurnTo(0, 0.3f, Ease::InCubic);
    }
}

Task<> MatchCell::setMatched() {
    animal->scale = Vector::Both(settings->ANIMAL_SIZE);
    const Tween flight = animal->MoveInWorldTo({}, settings->MATCHED_SPEED, Ease::InQuart);
    co_await Seconds(settings->MATCHED_SPEED / 2); // it sets off slowly, and its own cover is gone by now
    animal->Get<SpriteRenderer>().order = flyingOrder;
    co_await flight;
    animal->SetActive(false);
}

Task<> MatchCell::Cheer(float delay) {
    animal->SetActive(true);
    animal->position = animal->scale = {};
    co_await animal->ScaleTo(Vector::Both(settings->ANIMAL_SIZE), 0.35f, Ease::OutBack).After(delay);
    animal->MoveTo({0, 0.4f}, 0.25f, Ease::OutQuad).PingPong().Times(forEver);
}

void MatchCell::animateFailedMatch() {
    animal->TurnTo(45, 0.8f, Ease::Shake).Times(2);
}

bool MatchCell::isMatch(const MatchCell& other) const {
    return Animal().Name() == other.Animal().Name();
}

const Sprite& MatchCell::Animal() const {
    return animal->Get<SpriteRenderer>().sprite;
}

Vector MatchCell::Size() const {
    return explicitCollider->size;
}

// Beyond the nearest corner of the view.
Vector MatchCell::getOutsidePosition() const {
    const Vector at = object->WorldPosition();
    return {at.x < 0 ? -20.f : 20.f, at.y < 0 ? -20.f : 20.f};
}

void MatchCell::rotateArm() {
    arm->rotation = getOutsidePosition().Angle() + 90; // it reaches in from where it goes
}

bool MatchCellMouseCollider::Pressed(Touch&) {
    object->Parent()->Get<MatchCell>().onTap();
    return true;
}

}
