// The map: an open book with a tile for each level, whose pages turn.
#pragma once
#include "games/seek/map/MapConfig.h"
#include "games/seek/map/PageController.h"

namespace common {
class HintPointer;
}

namespace seek {

class BookController : public engine::Component {
public:
    struct Start {
        MapConfig config;
        int currentLevel = 0;
        int levelCount = 0;           // a tile beyond it starts nothing
        bool progressUpdated = false; // the level before the current one was just won
    };

    void Settings(engine::SettingList& list) override;

    engine::Task<int> Choose(Start given);
    // No more hints and turns.
    void Close();
    int CurrentPageIndex() const { return currentPage; }

private:
    void OnTileTapped(int level);
    engine::Ref<TileController> GetTile(int level) const;
    void Show(PageController& view, int page) const { view.Setup(start.config, page, start.currentLevel); }
    engine::Task<> ShowLevelUp();
    void PressPageButton(int way);
    bool CanTurn(int way) const;
    void ShowWhereItTurns();
    engine::Task<> Turn(int way);
    void ResetHint();
    engine::Task<> Hint();

    engine::Ref<PageController> leftPage, rightPage;
    engine::Ref<PageController> animatedLeftPage, animatedRightPage; // the faces of the turning leaf, hinged at the spine
    engine::Ref<engine::SpriteRenderer> previousPageButton, nextPageButton;
    engine::Ref<common::HintPointer> hand;
    engine::Ref<engine::Drawable> splash;
    engine::Template<> levelUpEffect;
    float turnTime = 0.8f;

    Start start;
    engine::Completion<int> choice;
    int currentPage = 0; // the left one
    bool buttonsActive = true;
    engine::Task<> hinting;
    std::optional<double> lastHintShownAt;
};

}
