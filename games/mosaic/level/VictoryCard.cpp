#include "games/mosaic/level/VictoryCard.h"
#include "engine/scene/Settings.h"
#include "games/mosaic/Database.h"
#include "games/mosaic/Gleam.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace mosaic {

static constexpr Vector belowTheView{0, -11};

void VictoryCard::Settings(SettingList& list) {
    list("photo", photo)("rays", rays)("putTime", putTime);
    list("photoFadeDuration", photoFadeDuration)("moveToTargetDuration", moveToTargetDuration);
}

// Who taps on from the show makes no mistake, but who knows the right photo at once is heard.
bool VictoryCard::Pressed(Touch& touch) {
    touch.mayClick = isRight || (touch.mayClick && !locked);
    return true;
}

void VictoryCard::Clicked(Touch&) {
    if (!locked) clicked.Raise();
}

Task<> VictoryCard::Put(std::string figure) {
    figureName = figure;
    photo->sprite = Database::GetFigurePhoto(GetScope(), figure);
    photo->color.a = 0;
    object->SetActive(true);
    shared::Sounds::Of(*this).Play("photoDrop");
    photo->FadeTo(1, photoFadeDuration);
    object->MoveTo(std::exchange(object->position, object->position + belowTheView), putTime, Ease::OutCubic);
    co_await object->TurnTo(std::exchange(object->rotation, 40), putTime, Ease::OutBack);
}

Task<> VictoryCard::ErrorAndHide() {
    locked = true;
    co_await object->PunchRotation(12, 0.5f);
    co_await Hide();
}

Task<> VictoryCard::Hide() {
    locked = true;
    co_await object->MoveTo(object->position + belowTheView, 0.45f, Ease::InBack);
    object->SetActive(false);
}

Task<> VictoryCard::ZoomTo(const Object& target) {
    locked = true;
    object->z = -1;
    object->ScaleTo(target.scale, moveToTargetDuration, Ease::OutBack);
    object->TurnTo(target.rotation, moveToTargetDuration);
    return object->MoveInWorldTo(target.WorldPosition(), moveToTargetDuration, Ease::InOutCubic);
}

void VictoryCard::Shine() {
    Gleam(*photo, 0.8f);
    rays->ScaleTo({1, 1}, 0.5f, Ease::OutBack);
}

}
