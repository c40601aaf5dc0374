/*
 * Drives a cart along a written track, from loading it to the roll-out after the arrival. Play
 * calls RideOn each frame, which advances the ride and then brings cart, roadside, darkness and
 * camera to the new position; the ride answers with events for crystals, crashes, jumps and
 * landings, which LoadLevel hooks up anew for each ride. When the ride runs out of view, Interlude
 * takes over with a rollercoaster and the frame loop waits for it. The riding flag keeps taps from
 * the ride meanwhile.
 */
#include "games/alphabet/minecart/MinecartController.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/parts/Developer.h"
#include "games/shared/view/CameraFit.h"

using namespace engine;

namespace alphabet {

static constexpr float leftScreenBound = -5, lookAheadTime = 1.5f, shakeMagnitude = 0.1f;
static constexpr float zoom = 0.87f; // nearer than the other stages
static constexpr int letterPriority = 2, wordPriority = 3;

void MinecartController::Cave::Settings(SettingList& list) {
    list("background", background)("rocks", rocks)("crystals", crystals)("pillars", pillars)("friends", friends);
    list("beams", beams)("weather", weather)("dark", dark);
}

void MinecartController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("caves", caves)("cart", cart)("trackView", trackView)("world", world)("roadside", roadside);
    list("background", background)("rockLayers", rockLayers)("fade", fade)("darkness", darkness);
    list("rollercoaster", rollercoasterTemplate);
}

Task<> MinecartController::Play() {
    tracks = LoadRecord<decltype(tracks)>(GetScope(), "minecart/Tracks").value();
    // A saved index may lie outside the loaded list; TrackIdx gives a reference, so the 0 goes
    // into the progress itself.
    if (TrackIdx() < 0 || TrackIdx() >= std::ssize(tracks)) TrackIdx() = 0;
    phrases.emplace(*this);
    level = Game().IsFullGame() ? &Game().Level() : &Random(Game().config.levels);
    LoadLevel();
    roadside->wordPassed.Subscribe(*this, [this](const std::string& word) { phrases->Say(Word(word), wordPriority); });
    surface->touched.Subscribe(*this, [this](const Touch&) { OnTap(); });
    OnDeveloperKey(*this, 'C', [this] { LoadLevel(); });
    Loop("caveAmbient", true);
    co_await Seconds(0.7);
    phrases->Play("start");

    while (!ride->Arrived()) {
        // Set on each pass, since Interlude clears it and does not set it back.
        riding = true;
        RideOn();
        if (ride->OutOfView()) co_await Interlude();
        co_await NextFrame();
    }
    // Reached only on arrival, so a ride that is left halfway does not move the index on.
    TrackIdx() = NextTrack(TrackIdx(), int(tracks.size()));
}

Task<> MinecartController::Celebrate() {
    phrases->Play("final");
    Sound("cheer");
    cart->SetMouth("smile");
    Sparkle(ride->Position() + Vector{3, 4}, "effects/Confetti");
    // Play's loop has ended by now, so RideOn is called from here to keep the cart rolling for 2
    // more seconds.
    for (float left = 2; left > 0; left -= FrameTime()) {
        RideOn();
        co_await NextFrame();
    }
}

int& MinecartController::TrackIdx() const {
    return Game().IsFullGame() ? Game().progress->minecartLevelIdx : Game().progress->standaloneMinecartLevelIdx;
}

void MinecartController::LoadLevel() {
    const WrittenTrack& written = tracks[TrackIdx()];
    const Cave& cave = caves.at(written.place);
    background->sprite = cave.background;
    trackView->pillars = cave.pillars;
    trackView->beams = cave.beams;
    darkness->shown = cave.dark;
    // The developer key can load again in mid-ride, so the weather of the last load has to go
    // first.
    if (weather) weather->Destroy();
    if (cave.weather) weather = camera->object->Add(cave.weather);
    for (const Ref<Drawable>& layer : rockLayers) layer->color = cave.rocks;

    // A new ride has no listeners, so they are attached right away, before the first Advance.
    ride.emplace(Track(written.path), step.firstRide);
    ride->entered.Subscribe(*this, &MinecartController::OnEnterSegment);
    ride->crystalTaken.Subscribe(*this, &MinecartController::OnCrystal);
    ride->crashed.Subscribe(*this, &MinecartController::OnCrash);
    ride->tookOff.Subscribe(*cart, &Cart::Jump);
    ride->landed.Subscribe(*this, [this] {
        cart->OnLanding();
        shakeLeft = 0.2f;
    });
    trackView->Show(ride->track);
    roadside->Furnish(ride->track, *level, Random(cave.crystals), cave.friends);
    // RideOn takes the distance for the wheels from the cart's last position, so the cart must
    // start on the track.
    cart->object->position = ride->Position();
    AdjustCamera();
}

void MinecartController::OnTap() {
    Reach(step.firstRide ? "Minecart1Tap" : "Minecart2Tap");
    Reach("MinecartTap");
    // Interlude clears riding, so a tap during it gets as far as the two Reach calls above but not
    // to the ride.
    if (!riding) return;
    ride->Tap();
    idle->Stop();
}

void MinecartController::Hint() {
    hand->Tap(camera->object->position + Vector{1, 1});
}

void MinecartController::OnEnterSegment(int index) {
    const PathSegment& segment = ride->track.path[index];
    if (segment.type == PathSegmentType::DiveStart && !ride->InTheAir()) cart->OnGoingDown();
    switch (segment.eventTrigger) {
    case PathEvenTrigger::None: return;
    case PathEvenTrigger::PlayDivePhrase: return phrases->PlaySlope("down");
    case PathEvenTrigger::PlayClimbPhrase: return phrases->PlaySlope("up");
    case PathEvenTrigger::PlayLinePhrase: return phrases->PlaySlope("straight");
    case PathEvenTrigger::TutorialRack: return phrases->PlayPhrase("tutor_2");
    case PathEvenTrigger::TutorialCrystal: phrases->PlayPhrase("tutor_1"); return ExpectTouch(0.5f, 5, 5);
    }
}

void MinecartController::OnCrystal(int index) {
    Sound("crystal");
    cart->SetMouth("crystal");
    if (roadside->TakeCrystal(index)) phrases->Say(Game().LetterSound(level->Letter()), letterPriority);
    else phrases->PlayCrystal();
}

void MinecartController::OnCrash(int index) {
    Reach("MinecartCrash");
    const ObstacleType type = ride->track.path[index].obstacle;
    Sound("crash" + NameOf(type));
    cart->SetMouth("sad");
    phrases->Play("mistake");
    shakeLeft = 0.2f;
    Object& obstacle = *roadside->ObstacleOn(index).At("Picture");
    // A rack stays and only rocks; other obstacles are flung off and destroyed below.
    if (type == ObstacleType::Rack) return void(obstacle.PunchRotation(9, 2.5f));
    obstacle.JumpTo({ride->Speed() + 3, -9}, 6, 1.2f);
    obstacle.TurnTo(-400, 1.2f, Ease::Linear).OnComplete([&obstacle] { obstacle.Destroy(); });
}

void MinecartController::RideOn() {
    ride->Advance(FrameTime());
    const Vector at = ride->Position();
    // Comes before the next line, which overwrites the old position that the distance is measured
    // from.
    cart->SpinWheels(at.x - cart->object->position.x);
    cart->object->position = at;
    cart->object->rotation = ride->Segment().RotationAt(at.x);
    cart->SetSparks(!ride->InTheAir() && ride->Speed() > 2 * Ride::baseSpeed);
    Loop("roll", !ride->InTheAir() && ride->Speed() > 0.5f);
    cart->SetSpray(ride->Segment().water && !ride->InTheAir());
    cart->SetBalloons(ride->track.LauncherAt(at.x) == Launcher::Balloons);
    darkness->object->position = at + Vector{1.5f, 1.5f};
    roadside->Pass(at.x);
    AdjustCamera();
}

void MinecartController::AdjustCamera() {
    const PathSegment& segment = ride->Segment();
    const bool climbing = segment.type == PathSegmentType::ClimbStart || segment.type == PathSegmentType::Climb;
    // Closes a share of the gap each frame: at 60 frames a second 1/60 / 1.5, about 1.1%. The min
    // stops it from overshooting after a long frame.
    lookAhead = Between(lookAhead, climbing ? 0 : 0.3f, std::min(1.f, FrameTime() / lookAheadTime));
    // In slow motion the view widens.
    camera->size = camera->object->Get<shared::CameraFit>().SizeAt(camera->Aspect()) * zoom * (1.5f - 0.5f * ride->SlowMotion());

    // Has to follow the change of size, which the view depends on. The last factor there is 1 at a
    // SlowMotion of 1 and 1.25 at 0.5.
    const Vector view = camera->WorldBounds().Size(), cartAt = ride->Position();
    // It rises with only a part of a jump, so that the rails stay in sight.
    const bool flies = ride->track.LauncherAt(cartAt.x) != Launcher::None;
    // Once settled, with the cart 2 units above the rails, the camera rises 0.6 on a plain jump
    // and 1.7 with a launcher.
    shareOfJump = Between(shareOfJump, flies ? 0.85f : 0.3f, std::min(1.f, 4 * FrameTime()));
    Vector at = Vector{cartAt.x, Between(segment.HeightAt(cartAt.x), cartAt.y, shareOfJump)} + view * Vector{lookAhead, 0.2f};
    // Holds the view's left edge at -5 or further right, and its right edge at the stop or before
    // it: a view 16 wide has its centre at 3 or more. If both cannot hold, the stop wins.
    at.x = std::min(std::max(at.x, leftScreenBound + view.x / 2), ride->CameraStop() - view.x / 2);
    shakeLeft -= FrameTime();
    if (shakeLeft > 0 && FrameTime() > 0) at += Vector{Random(-1, 1), Random(-1, 1)} * shakeMagnitude;
    camera->object->position = at;
}

Task<> MinecartController::Interlude() {
    riding = false;
    Loop("roll", false);
    co_await FadeTo(1);
    world->SetActive(false);
    // AdjustCamera does not run during the interlude, so the size it left is fitted anew here.
    camera->object->Get<shared::CameraFit>().Fit();
    const Ref<Rollercoaster> coaster = object->Add(rollercoasterTemplate, camera->object->position);
    const Task<> loops = coaster->Go(
        [this](Object& parent, Vector at, int number) -> SpriteRenderer& { return roadside->HangCrystal(parent, at, number); });
    Sound("rollercoaster");
    co_await FadeTo(0);
    phrases->Play("common");
    co_await loops;

    co_await FadeTo(1);
    coaster->object->Destroy();
    world->SetActive(true);
    if (ride->OutOfView()) ride->PassCameraStop(); // unless a developer has restarted it
    // Not awaited, so the ride goes on while the picture clears.
    FadeTo(0);
}

Task<> MinecartController::FadeTo(float alpha) {
    fade->shown = true;
    co_await fade->FadeTo(alpha, 0.5f, Ease::Linear);
    fade->shown = alpha > 0;
}

}
