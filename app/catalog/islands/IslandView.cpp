/*
 * An island's level decides which animation its figure loops, which game it offers and what a tap
 * does. SetLevel keeps the level and the game's parameters in step; Setup, LevelUp and TakeLevel
 * all go through it and then choose the animation. While the growing task runs, taps and stored
 * levels are ignored, so that nothing cuts into the building show.
 */
#include "app/catalog/islands/IslandView.h"
#include "app/catalog/TileCatalogSettings.h"
#include "engine/canvas/Rect.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

static constexpr float defaultWidth = 800, homeWidth = 920;
// Where the home island stands in its rectangle, from the left.
static constexpr float homePivot = 0.61f;

void IslandView::Settings(SettingList& list) {
    list("_graphic", _graphic);
    list.Operation("Click", [this] { Click(); });
}

void IslandView::Setup(IslandContainerItem data, std::shared_ptr<const FigureFile> figure, int level) {
    _islandData = std::move(data);
    object->name = IslandType();
    SetLevel(level);
    // Set only here: an island that is complete from the start loops the highest numbered
    // animation its figure has. One that is completed later by LevelUp loops 2L like any other
    // level.
    _forceMaxedLevel = IsComplete();
    _graphic->SetFile(std::move(figure));
    PlayIdleLevelAnimation();
    // Puts the figure into the pose of the animation just begun, which the bounds below are
    // measured from.
    _graphic->Advance(0);
    const float width = _graphic->Bounds().Size().x;
    object->Get<Rect>().size.x = width > 0 ? width : defaultWidth;
}

// Has to come after Setup, which would overwrite the width. The figure moves right by (0.61 - 0.5)
// * 920, about 101 units.
void IslandView::SetUpHomeIsland() {
    isHome = true;
    object->Get<Rect>().size.x = homeWidth;
    _graphic->object->position.x = (homePivot - 0.5f) * homeWidth;
}

Vector IslandView::PlayButton() const {
    constexpr Vector aboveItsFoot{0, 66};
    return object->ToLocal(_graphic->Joint("play").WorldPosition()) + aboveItsFoot;
}

void IslandView::SetLevel(int level) {
    // With three games the level runs from 0 to 3, and 3 means complete. There is no game at that
    // index, so the parameters are emptied first and the method returns before it looks one up.
    _level = std::clamp(level, 0, int(_islandData.Games.size()));
    _item = {};
    _gameParams = {};
    if (IsComplete()) return;
    const GameDataItem& game = _islandData.Games[_level];
    _item.Target.Game = game.Target;
    _gameParams = Json::Members{
        {"difficulty", "easy"}, {"gamer", "Child"}, {"params", ToJson(game.Target.Params)}, {"gameMapLevel", game.Level}};
}

// The first one stands in for a number that the figure lacks.
std::string IslandView::Animation(int number) const {
    const auto& animations = _graphic->File()->data->animations;
    const std::string name = std::to_string(number);
    return animations.contains(name) || animations.empty() ? name : animations.begin()->first;
}

std::string IslandView::LastAnimation() const {
    // Names that aren't numbers, such as "track_speaker", count as -1 and are passed over. If no
    // name is a number, the idle loop of the present level is asked for.
    int last = -1;
    for (const auto& [name, animation] : _graphic->File()->data->animations) last = std::max(last, ParseInt(name).value_or(-1));
    return Animation(last < 0 ? 2 * _level : last);
}

void IslandView::PlayIdleLevelAnimation() {
    if (!_graphic->File()) return;
    _graphic->Stop(1);
    _graphic->Play(_forceMaxedLevel ? LastAnimation() : Animation(2 * _level), {.loop = true, .mix = 0});
}

Task<> IslandView::LevelUp() {
    // The level changes before the first wait, so the caller can read the new one at once. Going
    // from 1 to 2 plays "3", then loops "4".
    SetLevel(_level + 1);
    if (_graphic->File()) growing = _graphic->Play(Animation(2 * _level - 1), {.mix = 0});
    if (co_await growing) PlayIdleLevelAnimation();
}

void IslandView::TakeLevel(int level) {
    if (level == _level || !growing.Done()) return;
    SetLevel(level);
    PlayIdleLevelAnimation();
}

void IslandView::Click() {
    if (!growing.Done()) return; // a child who still taps on the gift box should see what it brought
    if (!IsComplete()) return clicked.Raise(*this);
    celebrated.Raise();
    // The former wait must end first, or its Stop would cut off the animation that this tap starts
    // anew.
    celebration.Stop();
    if (isHome && _graphic->Has("track_speaker")) celebration = PlayMaxLevelClickAnimation();
}

Task<> IslandView::PlayMaxLevelClickAnimation() {
    _graphic->Loop("track_speaker", 1);
    co_await RealSeconds(TileCatalogSettings::MAX_LEVEL_CLICK_ANIMATION_DURATION);
    _graphic->Stop(1);
}

}
