// A level's bubble on the map: a padlock, the caged fish that waits now, or the freed one with the stars won.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/LevelPointCfg.h"

namespace engine {
class Figure;
}

namespace maze {

class MapButtonController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Setup(const LevelPointCfg& point, const shared::StarProgress& progress);
    const LevelPointCfg& PointCfg() const { return cfg; }
    // With sound and motion. Says whether the level may be played.
    bool AnswerTap();

    bool NeedUpdateView(const shared::StarProgress& progress) const;
    void HideStars() { ShowStars(0); }
    engine::Task<> UpdateView(shared::StarProgress progress);

private:
    void Show(const shared::StarProgress& progress);
    void ShowStars(int count);

    engine::Ref<engine::Object> bubble, lockView, currentView, hardLevelView, starsView;
    engine::Ref<engine::Figure> fish;
    std::vector<engine::Ref<engine::Object>> stars;

    LevelPointCfg cfg;
    shared::LevelStatus status{};
    int starsCount = -1;
    engine::Tween wobble;
};

}
