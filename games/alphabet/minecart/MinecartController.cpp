#include "games/alphabet/minecart/MinecartController.h"
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/map/MapItem.h"
#include "games/alphabet/parts/Developer.h"
#include "games/shared/view/CameraFit.h"

using namespace engine;

namespace alphabet {

static constexpr float leftScreenBound = -5, lookAheadTime = 1.5f, shakeMagnitude = 0.1f;
static constexpr float upperCrystalHeight = 5.2f, lowerCrystalHeight = 1.9f;
static constexpr float zoom = 0.87f; // nearer than the other stages
static constexpr int letterPriority = 2, wordPriority = 3;

void MinecartController::Cave::Settings(SettingList& list) {
    list("background", background)("rocks", rocks)("crystals", crystals)("pillars", pillars)("friends", friends);
    list("beams", beams)("weather", weather)("dark", dark);
}

void MinecartController::Settings(SettingList& list) {
    Stage::Settings(list);
    list("caves", caves)("cart", cart)("trackView", trackView)("world", world)("things", things);
    list("background", background)("rockLayers", rockLayers)("fade", fade)("darkness", darkness);
    list("crystal", crystalTemplate)("letter", letterTemplate)("obstacles", obstacleTemplates)("waysides", waysideTemplates);
    list("station", stationTemplate)("lamp", lampTemplate)("water", waterTemplate)("shore", shoreTemplate);
    list("rollercoaster", rollercoasterTemplate);
}

Task<> MinecartController::Play() {
    tracks = LoadRecord<decltype(tracks)>(GetScope(), "minecart/Tracks").value();
    if (TrackIdx() < 0 || TrackIdx() >= std::ssize(tracks)) TrackIdx() = 0;
    phrases.emplace(*this);
    level = Game().IsFullGame() ? &Game().Level() : &Random(Game().config.levels);
    LoadLevel();
    surface->pressed.Subscribe(*this, [this](Vector) { OnTap(); });
    OnDeveloperKey(*this, 'C', [this] { LoadLevel(); });
    Loop("caveAmbient", true);
    co_await Seconds(0.7);
    phrases->Play("start");

    while (!ride->Arrived()) {
        riding = true;
        RideOn();
        if (ride->OutOfView()) co_await Interlude();
        co_await NextFrame();
    }
    TrackIdx() = NextTrack(TrackIdx(), int(tracks.size()));
}

Task<> MinecartController::Celebrate() {
    phrases->Play("final");
    Sound("cheer");
    cart->SetMouth("smile");
    Sparkle(ride->Position() + Vector{3, 4}, "effects/Confetti");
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
    if (weather) weather->Destroy();
    if (cave.weather) weather = camera->object->Add(cave.weather);
    for (const Ref<Drawable>& layer : rockLayers) layer->color = cave.rocks;
    crystalSkin = Random(cave.crystals);

    ride.emplace(Track(written.path), step.firstRide);
    ride->entered.Subscribe(*this, &MinecartController::OnEnterSegment);
    ride->crystalTaken.Subscribe(*this, &MinecartController::OnCrystal);
    ride->crashed.Subscribe(*this, &MinecartController::OnCrash);
    ride->tookOff.Subscribe(*cart, &Cart::Jump);
    ride->landed.Subscribe(*this, [this] {
        cart->OnLanding();
        shakeLeft = 0.2f;
    });
    Furnish(ride->track);
    cart->object->position = ride->Position();
    AdjustCamera();
}

void MinecartController::Furnish(const Track& track) {
    trackView->Show(track);
    things->DestroyChildren();
    waysides.clear();
    waysideCounts.clear();
    int hung = 0;
    for (int index = 0; index < std::ssize(track.path); ++index) {
        const PathSegment& segment = track.path[index];
        if (segment.obstacle != ObstacleType::None)
            obstacles[index] = things->Add(obstacleTemplates.at(NameOf(segment.obstacle)), segment.Middle());
        if (index % 6 == 5 && segment.wayside == WaysideType::None && segment.visible && !segment.water)
            things->Add(lampTemplate, segment.Middle());
        AddWayside(segment);
        if (segment.water) things->Add(waterTemplate, segment.Middle());
        if (index > 0 && segment.water != track.path[index - 1].water) things->Add(shoreTemplate, segment.start);
        if (segment.crystal == CrystalType::None) continue;
        const float height = segment.crystal == CrystalType::Upper ? upperCrystalHeight : lowerCrystalHeight;
        const Vector at = segment.Middle() + Vector{0, height + track.HopAt(segment.Middle().x).value_or(0)};
        letters[index] = IsLetter(hung);
        crystals[index] = Hang(*things, at, hung++);
    }
    for (const Vector at : {track.path.front().start + Vector{5.2f, 0}, track.path.back().start + Vector{5.5f, 0}}) {
        waysides.push_back(things->Add(stationTemplate, at));
        waysides.back()->object->FindBelow<Flower>()->Show(Game().Shape(level->Letter(), Capitalization::Capital),
                                                           Game().ColorOf(level->Letter()), true);
    }
}

void MinecartController::AddWayside(const PathSegment& segment) {
    const auto add = [&](const std::string& type) {
        waysides.push_back(things->Add(waysideTemplates.at(type), segment.Middle()));
        waysides.back()->Stand(waysideCounts[type]);
        return waysideCounts[type]++;
    };
    if (segment.launcher != Launcher::None) add(NameOf(segment.launcher));
    if (segment.wayside == WaysideType::None) return;
    const int number = add(NameOf(segment.wayside));
    Wayside& wayside = *waysides.back();
    const std::vector<Sprite>& friends = caves.at(tracks[TrackIdx()].place).friends;
    if (segment.wayside == WaysideType::Friend)
        wayside.object->At("Picture")->Get<SpriteRenderer>().sprite = friends[std::size_t(number) % friends.size()];
    if (segment.wayside != WaysideType::Word) return;
    wayside.word = level->quiz_words[std::size_t(number) % level->quiz_words.size()].word;
    wayside.object->At("Board/Picture")->Get<SpriteRenderer>().sprite = Game().WordPicture(wayside.word);
}

SpriteRenderer& MinecartController::Hang(Object& parent, Vector at, int number) {
    SpriteRenderer& hung = parent.Add(IsLetter(number) ? letterTemplate : crystalTemplate, at);
    hung.sprite = crystalSkin;
    if (!IsLetter(number)) return hung;
    const Glyph& glyph = Game().Shape(level->Letter());
    hung.sprite = glyph.rimmed;
    hung.color = Game().ColorOf(level->Letter());
    hung.object->scale = Vector::Both(glyph.ScaleFor({1.5f, 1.6f}, 1.2f));
    return hung;
}

void MinecartController::OnTap() {
    Reach(step.firstRide ? "Minecart1Tap" : "Minecart2Tap");
    Reach("MinecartTap");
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
    PickUp(*crystals.at(index));
    Sound("crystal");
    cart->SetMouth("crystal");
    if (letters.at(index)) phrases->Say(Game().LetterSound(level->Letter()), letterPriority);
    else phrases->PlayCrystal();
}

void MinecartController::OnCrash(int index) {
    Reach("MinecartCrash");
    const ObstacleType type = ride->track.path[index].obstacle;
    Sound("crash" + NameOf(type));
    cart->SetMouth("sad");
    phrases->Play("mistake");
    shakeLeft = 0.2f;
    Object& obstacle = *obstacles.at(index)->At("Picture");
    if (type == ObstacleType::Rack) return void(obstacle.PunchRotation(9, 2.5f));
    obstacle.JumpTo({ride->Speed() + 3, -9}, 6, 1.2f);
    obstacle.TurnTo(-400, 1.2f, Ease::Linear).OnComplete([&obstacle] { obstacle.Destroy(); });
}

void MinecartController::RideOn() {
    ride->Advance(FrameTime());
    const Vector at = ride->Position();
    cart->SpinWheels(at.x - cart->object->position.x);
    cart->object->position = at;
    cart->object->rotation = ride->Segment().RotationAt(at.x);
    cart->SetSparks(!ride->InTheAir() && ride->Speed() > 2 * Ride::baseSpeed);
    Loop("roll", !ride->InTheAir() && ride->Speed() > 0.5f);
    cart->SetSpray(ride->Segment().water && !ride->InTheAir());
    cart->SetBalloons(ride->track.LauncherAt(at.x) == Launcher::Balloons);
    darkness->object->position = at + Vector{1.5f, 1.5f};
    std::erase_if(waysides, [&](const Ref<Wayside>& wayside) {
        if (wayside->object->position.x > at.x + wayside->reach) return false;
        wayside->Greet();
        if (!wayside->word.empty()) phrases->Say(Word(wayside->word), wordPriority);
        return true;
    });
    AdjustCamera();
}

void MinecartController::AdjustCamera() {
    const PathSegment& segment = ride->Segment();
    const bool climbing = segment.type == PathSegmentType::ClimbStart || segment.type == PathSegmentType::Climb;
    lookAhead = Between(lookAhead, climbing ? 0 : 0.3f, std::min(1.f, FrameTime() / lookAheadTime));
    // In slow motion the view widens.
    camera->size = camera->object->Get<shared::CameraFit>().SizeAt(camera->Aspect()) * zoom * (1.5f - 0.5f * ride->SlowMotion());

    const Vector view = camera->WorldBounds().Size(), cartAt = ride->Position();
    // It rises with only a part of a jump, so that the rails stay in sight.
    const bool flies = ride->track.LauncherAt(cartAt.x) != Launcher::None;
    shareOfJump = Between(shareOfJump, flies ? 0.85f : 0.3f, std::min(1.f, 4 * FrameTime()));
    Vector at = Vector{cartAt.x, Between(segment.HeightAt(cartAt.x), cartAt.y, shareOfJump)} + view * Vector{lookAhead, 0.2f};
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
    camera->object->Get<shared::CameraFit>().Fit();
    const Ref<Rollercoaster> coaster = object->Add(rollercoasterTemplate, camera->object->position);
    const Task<> loops =
        coaster->Go([this](Object& parent, Vector at, int number) -> SpriteRenderer& { return Hang(parent, at, number); });
    Sound("rollercoaster");
    co_await FadeTo(0);
    phrases->Play("common");
    co_await loops;

    co_await FadeTo(1);
    coaster->object->Destroy();
    world->SetActive(true);
    if (ride->OutOfView()) ride->PassCameraStop(); // unless a developer has restarted it
    FadeTo(0);
}

Task<> MinecartController::FadeTo(float alpha) {
    fade->shown = true;
    co_await fade->FadeTo(alpha, 0.5f, Ease::Linear);
    fade->shown = alpha > 0;
}

}
