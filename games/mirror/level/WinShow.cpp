/*
 * Shows the picture behind the dust and plays the win as a chain of coroutines. SetContent comes
 * first, since it fills the content that Play and its helpers read later. Play awaits the steps
 * that must follow one another, and starts the camera's hold, the frame's fade and the voice
 * without waiting, so that they run beside the rest.
 */
#include "games/mirror/level/WinShow.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/mirror/CameraZoom.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace mirror {

void WinShow::Settings(SettingList& list) {
    list("photo", photo)("blurryPhoto", blurryPhoto)("beyondPhoto", beyondPhoto)("frame", frame)("hat", hat);
    list("mascot", mascot)("guests", guests)("peeking", peeking);
    list("portal", portal)("confetti", confetti)("placeInPicture", placeInPicture)("scaleInPicture", scaleInPicture);
}

void WinShow::SetContent(LocationContent given) {
    // From here on content is read, because given has been moved from.
    content = std::move(given);
    photo->sprite = content.photo;
    blurryPhoto->sprite = content.blurryPhoto;
    blurryPhoto->color.a = 0;
    blurryPhoto->FadeTo(1, 0.4f); // the dust lets it shine through
    // The sharp photo stays hidden until Play shows it and fades the blurred one away.
    photo->shown = false;
    for (const Ref<Figure>& one : {guests, peeking})
        one->SetFile(GetScope().resources.Load<FigureFile>("mirror/guests/" + content.key));
    peeking->SetSkins({"peeking"});
    peeking->Loop("Peek");
}

Task<> WinShow::Play() {
    Sounds::Of(*this).Play("compositeFinal");
    photo->shown = guests->shown = true;
    peeking->shown = false;
    co_await JumpIntoMirror();
    guests->Loop("Idle");
    co_await blurryPhoto->FadeTo(0, 1);
    blurryPhoto->shown = false;

    co_await CameraZoom::Main().ZoomOnTarget(ZoomOnPhoto(), {}, 2);
    // Starts after the zoom has ended, or both would set the camera in the same frames.
    KeepPhotoInView();
    frame->FadeTo(0, 1);
    ContinuePhoto();

    PlayWinGameSounds();
    Report::Of(*this).Reach("Victory");
    co_await AppearInPicture();
    co_await Seconds(6);
}

// The whole photo just fits into the view.
float WinShow::ZoomOnPhoto() const {
    // Half the photo's height, or half the height a view needs to hold its width, whichever is
    // more, as a share of the default size. A photo of 16 by 9 at an aspect of 4:3 needs max(9,
    // 12) / 2 = 6; with a default size of 5 the zoom is 1.2.
    return std::max(photo->size.y, photo->size.x / Camera::Main()->Aspect()) / 2 / CameraZoom::Main().DefaultSize();
}

// Also when the window changes its shape.
Task<> WinShow::KeepPhotoInView() {
    for (;; co_await NextFrame()) CameraZoom::Main().Set(ZoomOnPhoto());
}

// No screen has its shape; so its outermost pixels go on to the edges.
void WinShow::ContinuePhoto() {
    constexpr float rim = 0.002f;
    // In the order of beyondPhoto, which may have no more than these four. The boxes are shares of
    // the photo: a rim of 0.002 on a width of 1000 pixels is 2 pixels.
    const Box rims[] = {{{0, 0}, {rim, 1}}, {{1 - rim, 0}, {1, 1}}, {{0, 0}, {1, rim}}, {{0, 1 - rim}, {1, 1}}};
    for (std::size_t i = 0; i < beyondPhoto.size(); ++i) {
        beyondPhoto[i]->sprite = content.photo.Cut(rims[i]);
        beyondPhoto[i]->FadeTo(1, 1);
    }
}

Task<> WinShow::JumpIntoMirror() {
    constexpr float crouch = 0.3f, flight = 0.9f;
    // Held as a task, so that the clip runs while the crouch is waited out; the leap and the
    // shrinking start 0.3 seconds into it.
    const Task<> jump = mascot->Play("In_mirror");
    co_await Seconds(crouch);
    object->Add(portal);
    mascot->object->JumpTo({}, 2.5f, flight);
    mascot->object->ScaleTo({}, flight, Ease::InCubic);
    co_await jump;
}

Task<> WinShow::AppearInPicture() {
    hat->sprite = content.cap;
    mascot->SetSkins({"capped"});
    // A jump or a shrinking that still runs would pull the mascot away from the place and scale
    // set next.
    mascot->object->StopTweens();
    mascot->object->position = placeInPicture;
    mascot->object->ScaleTo(Vector::Both(scaleInPicture), 0.4f, Ease::OutBack);
    object->Add(confetti, placeInPicture + Vector{0, 1.5f}).scale = Vector::Both(0.6f);
    guests->PlayThenLoop("Joy", "Idle");
    co_await mascot->Play("In_world");
    mascot->Loop("Loop_world");
}

Task<> WinShow::PlayWinGameSounds() {
    co_await Voice::Of(*this).Say("finalIntro");
    co_await Seconds(0.5);
    Voice::Of(*this).Say(content.voice);
}

}
