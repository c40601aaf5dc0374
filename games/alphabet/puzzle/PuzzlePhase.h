// One stone door. Its letter is cut into rows, each a loop of three tiles; the child slides the rows until the letter is whole.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/alphabet/content/GameConfig.h"
#include "games/alphabet/parts/LetterInk.h"
#include "games/alphabet/parts/Surface.h"

namespace alphabet {

class PuzzlePhase : public engine::Component {
public:
    // A row that the child has moved is in its place.
    engine::Event<> rowLocked;

    void Settings(engine::SettingList& list) override;

    void Configure(const PuzzleSymbolConfig& door);
    // The rows slide apart; goes on when all are back.
    engine::Task<> Solve(engine::Ref<Surface> surface);
    bool Solved() const;
    // The drag that would bring the first open row home; none while there is nothing to do.
    std::vector<engine::Vector> HintPath() const;
    void LightUpLock() { lock->LightUpLock(); }

private:
    struct Tile {
        engine::Ref<engine::Object> object;
        engine::Ref<engine::SpriteRenderer> band;
        bool main = false; // it shows the door's letter
    };
    struct Pull {
        std::shared_ptr<const engine::Touch> finger;
        float x = 0; // how far the row has followed it
    };
    struct Row {
        engine::Ref<engine::Object> object;
        std::vector<Tile> tiles;
        std::vector<Pull> pulls; // by the fingers that came down on it
        float secondsInTheZone = 0;
        bool completed = false;
    };

    Tile MakeTile(Row& row, float x, const std::string& letter);
    engine::Task<> SlideApart();
    std::optional<int> MovableRowAt(float y) const;
    void Scroll(Row& row, float by);
    // Whichever finger has moved most: a palm lies still, or moves along. Says whether the row has slid.
    bool Follow(Row& row);
    static const Tile& NearestMain(const Row& row);
    void Complete(Row& row);
    float RowHeight() const { return letterBox.y / float(rowCount); }

    engine::Template<> tileTemplate;
    engine::Ref<LetterInk> lock;
    engine::Vector letterBox;
    engine::Color stone;
    int rowCount = 3;       // the second is fixed
    float scrollLimit = 12; // half the length of a row's loop

    std::vector<Row> rows;
    bool playable = false;
};

}
