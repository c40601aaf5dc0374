/*
 * Runs the letter map from its opening until the child picks an open letter. Choose works out
 * which page to show and what was just achieved, starts the matching scene, then loops over
 * presses. ShowPage rebuilds a page from the saved progress and leaves pageIdx, items and the
 * types of the two end pieces for the other methods to work from. Some scenes run beside the loop
 * without being awaited; the mascot's hop holds back a page turn through gravikHops meanwhile.
 */
#include "games/alphabet/map/MapController.h"
#include "common/scene/TouchLock.h"
#include "engine/scene/Settings.h"
#include "games/alphabet/parts/Gravik.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace alphabet {

static constexpr float tapReach = 2.2f, friendReach = 1.1f;
static constexpr int smallLettersPresentedEvery = 4;
static constexpr Vector besideChest{-3.8f, -2};

void MapController::Settings(SettingList& list) {
    Screen::Settings(list);
    list("item", itemTemplate)("trailDot", trailDot)("start", start)("end", end)("page", page)("gravik", gravik);
    list("spirits", spirits)("parade", parade)("scrollLetter", scrollLetter);
    list("background", background)("backgrounds", backgrounds)("fade", fade);
    list("mostOnPage", mostOnPage)("columns", columns)("area", area);
}

Task<MapController::Choice> MapController::Choose(MapOpenedFrom from) {
    const int next = Game().progress->NextLevelIdx(Game().config), nextPage = PageOf(next);
    // True when the level just completed was the last of its page. With 26 levels page 1 starts at
    // index 5, so selected 4 and next 5 show page 0 once more, for its chest to open.
    const bool pageFinished =
        from == MapOpenedFrom::LevelCompletion && next == FirstIdx(nextPage) && Game().progress->selectedLevelIdx == next - 1;
    const int done = Game().progress->selectedLevelIdx;
    const bool newlyKnown =
        from == MapOpenedFrom::LevelCompletion && Game().progress->symbolPlays.at(Game().config.levels[done].Letter()) == 1;
    ShowPage(pageFinished ? nextPage - 1 : nextPage, pageFinished);
    // The parade is awaited; the other two openings run on while the child can already tap. The
    // small letter comes up for done = 0, 4, 8 and so on.
    if (newlyKnown && Game().progress->KnowsAll(Game().config)) co_await ShowAllLetters();
    else if (newlyKnown && !pageFinished && done % smallLettersPresentedEvery == 0) PresentSmallLetter(done);
    else PlayVoiceover(from == MapOpenedFrom::Catalog);
    if (newlyKnown) GoOnTo(Game().progress->justUnlockedIdx);
    if (pageFinished) co_await OpenChest();
    ExpectTouch(4, 5, 5);

    while (true) {
        const Vector at = co_await surface->NextPress();
        if (GreetAt(at)) continue;
        const Ref<MapItem> item = shared::Nearest(items, at, tapReach);
        // An end piece takes the press only within the distance of the nearest letter: with a
        // letter 1.5 away the reach drops from 2.2 to 1.5.
        const float reach = item ? Distance(item->object->position, at) : tapReach;
        if (const Ref<MapObject> thing = shared::Nearest<MapObject>({start, end}, at, reach)) {
            if (thing->Type() == MapObjectType::Treasure) co_await ShowAllLetters();
            else if (thing->Type() == MapObjectType::Chest) {
                thing->OnTap();
                Sound("lockedLevelTap");
            } else if (thing->Type() != MapObjectType::Hidden) co_await TurnPage(thing == end ? 1 : -1);
        } else if (item) {
            item->OnTap();
            Sound(item->locked ? "lockedLevelTap" : "unlockedLevelTap");
            if (!item->locked) co_return Choice{item->levelIdx, item->TapsSmallLetter(at)};
            Reach("BlockedLevelTap");
        }
    }
}

// True means that the press is used up, so Choose does not also look for a letter or a portal
// there.
bool MapController::GreetAt(Vector at) {
    if (const Ref<Wand> spirit = shared::Nearest(spirits, at, friendReach)) {
        spirit->Gesture("forest_Correct");
        Sound("ghostHappy");
        return true;
    }
    if (Distance(at, gravik->object->position + Vector{0, 1.1f}) > friendReach) return false;
    gravik->object->Get<Gravik>().Cheer();
    return true;
}

void MapController::Hint() {
    if (Game().progress->maxLevelIdx == 0) hand->Tap(*items.front()->object);
}

int MapController::PageCount() const {
    return (int(Game().config.levels.size()) + mostOnPage - 1) / mostOnPage;
}

// The levels are shared out evenly, so that no page is left with a single letter.
int MapController::FirstIdx(int ofPage) const {
    // Rounds up ofPage * levels / pages. 26 levels on 6 pages start at 0, 5, 9, 13, 18 and 22, and
    // FirstIdx(6) is 26, so the difference of two neighbours is a page's size even for the last
    // one.
    return (ofPage * int(Game().config.levels.size()) + PageCount() - 1) / PageCount();
}

// The level must be below the number of levels; the number itself would give a page past the last.
int MapController::PageOf(int level) const {
    int found = 0;
    while (FirstIdx(found + 1) <= level) ++found;
    return found;
}

void MapController::ShowCurrentPage() {
    ShowPage(PageOf(Game().progress->NextLevelIdx(Game().config)));
}

void MapController::ShowPage(int index, bool forceChest) {
    pageIdx = index;
    background->sprite = InTurn(*this, backgrounds, index);
    // The trail's dots are children of the page too and go with the letters, so LayTrail has to
    // run again below.
    page->DestroyChildren();
    items.clear();
    const int first = FirstIdx(index), count = FirstIdx(index + 1) - first;
    // With 3 columns the letters stand at 0, a half and the full width; columns must be at least
    // 2, as columns - 1 divides.
    for (int i = 0; i < count; ++i) {
        // The lower row leaves its last place free, next to the chest.
        const float x = Between(area.min.x, area.max.x, float(i % columns) / float(columns - 1));
        items.push_back(page->Add(itemTemplate, Vector{x, i < columns ? area.max.y : area.min.y}));
        items.back()->Configure(first + i);
    }

    const auto current = std::ranges::find_if(items, [](const Ref<MapItem>& item) { return !item->locked && !item->played; });
    const bool knowsAll = Game().progress->KnowsAll(Game().config);
    gravik->flipX = current != items.end(); // it looks at the letter, or at the chest
    gravik->SetSkins({knowsAll ? "king" : "miner"});
    gravik->object->position =
        current != items.end() ? (*current)->object->position + (*current)->gravikAnchor : end->object->position + besideChest;

    const bool allPlayed = std::ranges::all_of(items, [](const Ref<MapItem>& item) { return item->played; });
    start->SetType(index == 0 ? MapObjectType::Hidden : MapObjectType::PortalStart);
    // forceChest keeps the chest on a page that is all played, so that OpenChest has something to
    // open.
    if (!allPlayed || forceChest) end->SetType(MapObjectType::Chest);
    else if (index + 1 < PageCount()) end->SetType(MapObjectType::PortalEnd);
    else end->SetType(knowsAll ? MapObjectType::Treasure : MapObjectType::Chest);
    LayTrail();
}

void MapController::LayTrail() {
    shared::Path path;
    if (start->Type() != MapObjectType::Hidden) path.LineTo(start->object->position);
    path.LineTo({area.min.x, area.max.y});
    // The trail runs right along the upper letters, back through the middle, and from the lower
    // left corner on to the end piece; its turns swing 2 units beyond the area.
    const float between = area.Centre().y, right = area.max.x + 2, left = area.min.x - 2;
    path.LineTo(area.max);
    path.CurveTo({right, area.max.y}, {right, (area.max.y + between) / 2});
    path.CurveTo({right, between}, {area.max.x, between});
    path.LineTo({area.min.x, between});
    path.CurveTo({left, between}, {left, (area.min.y + between) / 2});
    path.CurveTo({left, area.min.y}, area.min);
    path.LineTo(end->object->position);
    for (float along = 0; along < path.Length(); along += 0.5f) page->Add(trailDot, path.At(along));
}

Task<> MapController::OpenChest() {
    const int first = FirstIdx(pageIdx + 1), count = FirstIdx(pageIdx + 2) - first;
    for (int i = 0; i < count; ++i) {
        const std::string& letter = Game().config.levels[first + i].Letter();
        const Glyph& glyph = Game().Shape(letter, Capitalization::Capital);
        const float fromMiddle = float(i) - float(count - 1) / 2;
        SpriteRenderer& picture = end->scroll->Add(scrollLetter, Vector{1.15f * fromMiddle, i % 2 ? 0 : 0.7f});
        picture.sprite = glyph.rimmed;
        picture.color = Game().ColorOf(letter);
        picture.object->scale = Vector::Both(glyph.ScaleFor({1.05f, 1.3f}, 1.1f));
    }
    // Not awaited: it takes about 4 seconds to become a portal, and the waits here add up to 4.5,
    // so the hand at the end points at a portal that already turns the page.
    end->TransformToEndPortalAnimated();
    co_await Seconds(0.5);
    Sound("scrollOpenUp");
    fade->shown = true;
    co_await fade->FadeTo(0.7f, 1, Ease::InOutQuad);
    co_await Seconds(2);
    common::TouchLock::Of(*this).Settle(1);
    co_await fade->FadeTo(0, 1, Ease::InOutQuad);
    fade->shown = false;
    hand->Tap(*end->object);
}

Task<> MapController::TurnPage(int by) {
    // ShowPage moves the mascot and destroys the letters, which would clash with a hop in
    // progress.
    co_await Until([this] { return !gravikHops; });
    Sound("whoosh");
    fade->shown = true;
    co_await fade->FadeTo(1, 0.3f, Ease::Linear);
    // No range check is made here: page 0 hides the start portal, and ShowPage sets an end portal
    // only if a page follows.
    ShowPage(pageIdx + by);
    common::TouchLock::Of(*this).Settle(0.3f);
    PlayVoiceover(false);
    co_await fade->FadeTo(0, 0.3f, Ease::Linear);
    fade->shown = false;
}

Task<> MapController::ShowAllLetters() {
    Sound("unlockedLevelTap");
    const Ref<Parade> show = object->Add(parade);
    co_await show->March(surface);
    show->object->Destroy();
    common::TouchLock::Of(*this).Settle();
    Tell(*this, {Phrase("alphabet_more")});
}

Task<> MapController::GoOnTo(int level) {
    const int place = level - FirstIdx(pageIdx);
    if (place < 1 || place >= std::ssize(items)) co_return; // none, or on the next page
    gravikHops = true;
    // ShowPage has already put the mascot at the new letter, so that place is the goal, and the
    // mascot is set back to the letter before.
    const Vector to = gravik->object->position;
    gravik->object->position = items[place - 1]->object->position + items[place - 1]->gravikAnchor;
    items[place]->Bloom();
    co_await Seconds(0.9);
    co_await gravik->object->Get<Gravik>().JumpTo(to, 2);
    gravikHops = false;
}

Task<> MapController::PresentSmallLetter(int level) {
    co_await Seconds(1);
    const auto found = std::ranges::find(items, level, &MapItem::levelIdx);
    if (found == items.end()) co_return; // the child has turned the page
    const Ref<MapItem> item = *found;
    Tell(*this, {Phrase("map_small")});
    co_await Seconds(1.2);
    // The page may have been turned during the second wait as well, which destroys the item.
    if (item) hand->Tap(*item->smallLetter->object);
}

Task<> MapController::PlayVoiceover(bool tutorial) {
    co_await Seconds(1);
    if (tutorial) Tell(*this, {Phrase("map_tutor")});
    else if (Game().language == "en") Tell(*this, {"map_new"});
}

}
