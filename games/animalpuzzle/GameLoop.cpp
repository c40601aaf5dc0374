#include "games/animalpuzzle/GameLoop.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/animalpuzzle/AnimalPortrait.h"
#include "games/animalpuzzle/Mascot.h"
#include "games/animalpuzzle/PortraitRow.h"
#include "games/animalpuzzle/Reels.h"
#include "games/animalpuzzle/TwistImage.h"
#include "games/animalpuzzle/TwistZone.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using shared::Sounds;

namespace animalpuzzle {

// Of the animal when it reaches its portrait.
static constexpr float scaleAtThePortrait = 0.16f;

void GameLoop::Settings(SettingList& list) {
    list("frameSize", frameSize)("reels", reels)("show", show)("portraits", portraits)("gravik", gravik);
    list("tutorialVisualTap", tutorialVisualTap);
    list("twistZoneTemplate", twistZoneTemplate)("highlightTemplate", highlightTemplate)("confetti", confetti);
    list("friendTemplate", friendTemplate);
    list("HIGHLIGHT_SHOW_DURATION", HIGHLIGHT_SHOW_DURATION)("HIGHLIGHT_HIDE_DURATION", HIGHLIGHT_HIDE_DURATION);
    list("portraitHideCurve", portraitHideCurve);
}

Task<> GameLoop::Play(std::optional<int> mapLevel, std::string_view childAge) {
    levels = LoadRecord<Levels>(GetScope(), "Levels").value();
    settings = levels.For(mapLevel, childAge);
    PlayLevels();
    tutorial = ShowTutorial();
    return finished;
}

void GameLoop::Restart() {
    Stop();
    reels->DestroyChildren();
    show->DestroyChildren();
    found.clear();
    friends.clear();
    portraits->reconfigurePortraits();
    PlayLevels();
}

void GameLoop::Stop() {
    EndWaitingTasks();
    tutorialVisualTap->Hide();
}

Task<> GameLoop::PlayLevels() {
    for (int levelIdx = 0; portraits->lockedPortraitsAmount() > 0; ++levelIdx) {
        loadLevel(settings.getLevel(levelIdx));
        // Not in the reels' own events: one is often made to settle by a finger on another.
        co_await Until([this] { return matched.has_value(); });
        reels->DestroyChildren();
        tutorial.Stop();
        tutorialVisualTap->Hide();
        if (portraits->lockedPortraitsAmount() == 1) {
            InviteFriends();
            finished.Complete();
        }
        found.push_back(matched->skin);
        co_await playMatchAnimation(*matched);
    }
}

// Column by column, from below.
void GameLoop::loadLevel(const LevelSettings& level) {
    zones.clear();
    matched.reset();
    const Vector size = frameSize / Vector{float(level.columns), float(level.rows)};
    for (const std::vector<std::string>& skins : Deal(level)) {
        std::vector<Animal> animals;
        for (const std::string& skin : skins) animals.push_back(levels.AnimalOf(skin));
        const int index = int(zones.size());
        const Vector corner = size * Vector{float(index / level.rows), float(index % level.rows)} - frameSize / 2;
        TwistZone& zone = reels->Add(twistZoneTemplate);
        zone.configure(std::move(animals), {corner, corner + size}, settings.ELASTIC_DURATION);
        zone.onLayoutUpdate.Subscribe(*this, &GameLoop::onZoneLayoutUpdate);
        zone.onScroll.Subscribe(*this, &GameLoop::onZoneScroll);
        zones.push_back(zone);
    }
}

void GameLoop::onZoneLayoutUpdate() {
    const Animal& first = zones.front()->Current();
    if (std::ranges::all_of(zones, [&](const Ref<TwistZone>& zone) { return zone->Current().skin == first.skin; }))
        matched = first;
}

void GameLoop::onZoneScroll(TwistZone& moved) {
    for (const Ref<TwistZone>& zone : zones)
        if (zone.Get() != &moved) zone->completeAllTweens();
}

Task<> GameLoop::ShowTutorial() {
    co_await Seconds(1);
    tutorialVisualTap->Tap(*zones.back()->object);
    shared::Voice::Of(*this).Say("start");
}

// All who were found before cheer the last one, and have the picture to themselves when it moves in.
void GameLoop::InviteFriends() {
    show->Add(confetti);
    Sounds::Of(*this).Play("cheer");
    for (const std::string& skin : found) {
        const float place = float(friends.size()) - float(found.size() - 1) / 2;
        Figure& one = show->Add(friendTemplate, Vector{place * 2.3f, -2.2f}).Get<Figure>();
        one.SetSkins({skin});
        one.object->ScaleTo(Vector::Both(0.3f), 0.5f, Ease::OutBack).After(0.3f + 0.15f * float(friends.size()));
        friends.push_back(one.object);
    }
}

// In two rows as on a photo: those in front stand between those behind.
void GameLoop::GatherFriends() {
    const int columns = int(friends.size() + 1) / 2;
    const float width = frameSize.x * 0.95f / (float(columns) + 0.5f), size = std::min(0.5f, width / 8);
    for (int i = 0; i < std::ssize(friends); ++i) {
        const bool behind = i < columns;
        const float column = float(i % columns) - float(columns - 1) / 2 + (behind ? -0.25f : 0.25f);
        friends[i]->MoveTo({column * width, behind ? -0.05f : -1.75f}, 0.6f, Ease::OutBack);
        friends[i]->ScaleTo(Vector::Both(size), 0.6f, Ease::OutBack);
    }
}

Task<> GameLoop::playMatchAnimation(Animal animal) {
    Sounds::Of(*this).Play("win");
    gravik->playJumpAnimation();
    const Ref<TwistImage> highlight = show->Add(highlightTemplate);
    highlight->Show(animal);
    highlight->background->object->ScaleTo({1.1f, 1.1f}, HIGHLIGHT_SHOW_DURATION / 2, Ease::InOutSine).PingPong().Times(forEver);
    for (int round = 0; round < 2; ++round) co_await highlight->figure->Play("win");
    shared::Voice::Of(*this).Say("animals/" + animal.skin);
    GatherFriends();
    co_await FlyToPortrait(highlight->figure->object, animal.face);
    if (portraits->Next()) FadeAway(highlight->object);
}

Task<> GameLoop::FlyToPortrait(Ref<Object> flyer, Sprite face) {
    const Ref<AnimalPortrait> portrait = portraits->Next();
    portrait->prepare();
    Sounds::Of(*this).Play("fly");
    flyer->SetParent(*portrait->object);
    flyer->MoveTo({}, 1, Ease::OutCubic);
    co_await flyer->ScaleTo(Vector::Both(scaleAtThePortrait), 1, Ease::OutCubic);
    const Tween vanishing = flyer->ScaleTo({}, 1.2f).Along(portraitHideCurve);
    co_await Seconds(0.5f);
    portrait->setFace(face);
    co_await vanishing;
    flyer->Destroy();
}

// The next level comes up behind it.
Task<> GameLoop::FadeAway(Ref<Object> highlight) {
    Opacity& opacity = highlight->Add<Opacity>();
    co_await Animate(opacity, opacity.alpha, 0, HIGHLIGHT_HIDE_DURATION, Ease::OutCubic);
    highlight->Destroy();
}

}
