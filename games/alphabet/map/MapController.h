// The letter map of the full game: pages of letters, joined by portals.
#pragma once
#include "games/alphabet/map/MapItem.h"
#include "games/alphabet/map/Parade.h"
#include "games/alphabet/parts/Screen.h"
#include "games/alphabet/parts/Wand.h"

namespace alphabet {

enum class MapOpenedFrom { Catalog, LevelBackButton, LevelCompletion };

class MapController : public Screen {
public:
    void Settings(engine::SettingList& list) override;

    struct Choice {
        int level = 0;
        bool small = false; // the small letter itself was tapped
    };
    // The open letter that the child taps.
    engine::Task<Choice> Choose(MapOpenedFrom from);
    void ShowCurrentPage();

private:
    void Hint() override;
    int PageCount() const;
    int FirstIdx(int ofPage) const;
    int PageOf(int level) const;
    void ShowPage(int index, bool forceChest = false);
    void LayTrail();
    // Its scroll shows the next page's letters.
    engine::Task<> OpenChest();
    engine::Task<> TurnPage(int by);
    // The mascot or a spirit was tapped, and is glad.
    bool GreetAt(engine::Vector at);
    engine::Task<> PlayVoiceover(bool tutorial);
    // The finest moment of the game, once; and again whenever the child opens the treasure.
    engine::Task<> ShowAllLetters();
    engine::Task<> PresentSmallLetter(int level);
    // The mascot hops there from the letter before it.
    engine::Task<> GoOnTo(int level);

    engine::Template<MapItem> itemTemplate;
    engine::Template<> trailDot;
    engine::Ref<MapObject> start, end;
    engine::Ref<engine::Object> page;
    engine::Ref<engine::Figure> gravik;
    std::vector<engine::Ref<Wand>> spirits;
    engine::Template<Parade> parade;
    engine::Template<engine::SpriteRenderer> scrollLetter;
    engine::Ref<engine::SpriteRenderer> background, fade;
    std::vector<engine::Sprite> backgrounds; // by page, in turn
    int mostOnPage = 5, columns = 3;
    engine::Box area; // the letters stand on its upper and its lower edge, in the order of reading

    int pageIdx = 0;
    bool gravikHops = false;
    std::vector<engine::Ref<MapItem>> items;
};

}
