/*
 * Tells the comic page by page, each speaker in turn, and hides it afterwards. The telling is a
 * routine of its own, which Play waits for and FinishAndCleanup can stop; either way Play goes on
 * behind the wait, so its caller need not know whether the story was skipped.
 */
#include "games/velmira/IntroManager.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "games/velmira/Speaker.h"

using namespace engine;

namespace velmira {

void IntroManager::Settings(SettingList& list) {
    list("pages", pages)("delayBetweenHeroes", delayBetweenHeroes)("delayBetweenPages", delayBetweenPages);
    list("pageTransitionDuration", pageTransitionDuration);
}

Task<> IntroManager::Play() {
    object->SetActive(true);
    story = TellStory();
    co_await Task<>(story);
    object->SetActive(false);
}

void IntroManager::FinishAndCleanup() {
    StopRoutine(story);
}

// The first page lies on top, and each fades to show the next.
Task<> IntroManager::TellStory() {
    // Counts on across the pages: two pages with two speakers each use comix_1 to comix_4.
    int line = 0;
    for (const Ref<Object>& page : pages) {
        const auto speakers = page->FindAllBelow<Speaker>();
        for (const Ref<Speaker>& speaker : speakers) {
            co_await speaker->ComeAndSay("comix_" + std::to_string(++line));
            co_await Seconds(delayBetweenHeroes);
        }
        for (const Ref<Speaker>& speaker : speakers) speaker->Leave();
        co_await Seconds(delayBetweenPages);
        co_await Animate(*page, page->Get<Opacity>().alpha, 0, pageTransitionDuration);
        page->SetActive(false);
    }
}

}
