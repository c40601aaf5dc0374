// An island that grows by one level with each of its games that the child wins. Once all are won, a tap plays its music.
// Its figure's animations are numbered: 2L is the idle loop of level L, and 2L - 1 builds that level.
#pragma once
#include "app/catalog/tiles/ICellItem.h"
#include "engine/figures/Figure.h"

namespace app::catalog {

class IslandView : public ICellItem {
public:
    // It is fully built and was tapped.
    engine::Event<> celebrated;

    void Settings(engine::SettingList& list) override;

    // Without a figure nothing is seen, but it can still be played.
    void Setup(IslandContainerItem data, std::shared_ptr<const engine::FigureFile> figure, int level);
    engine::Task<> LevelUp();
    // Without a show.
    void TakeLevel(int level);
    // The mascot lives here.
    void SetUpHomeIsland();

    const std::string& IslandType() const { return _islandData.TechName; }
    const IslandContainerItem& IslandData() const { return _islandData; }
    int Level() const { return _level; }
    bool IsComplete() const { return _level >= std::ssize(_islandData.Games); }
    // In percent.
    float Progress() const { return IsComplete() ? 100 : 100.f * float(_level) / float(_islandData.Games.size()); }
    // The green button on the site of what comes next, from the island's middle.
    engine::Vector PlayButton() const;
    bool IsVisible() const { return _graphic->shown; }
    void SetViewVisible(bool visible) override { _graphic->shown = visible; }

private:
    void SetLevel(int level);
    std::string Animation(int number) const;
    std::string LastAnimation() const;
    void PlayIdleLevelAnimation();
    void Click();
    engine::Task<> PlayMaxLevelClickAnimation();

    engine::Ref<engine::Figure> _graphic;

    IslandContainerItem _islandData;
    int _level = 0;
    bool isHome = false, _forceMaxedLevel = false;
    engine::Task<> growing, celebration;
};

}
