/*
 * Fills a panel with copies of two prototypes, one per life and one per tour, and switches their
 * sprites as the counts change. Init has to come before the counts, because they are checked
 * against its numbers and applied to the items it made. Show only uncovers the canvas.
 */
#include "common/widgets/InfoPanelView.h"
#include "common/log/DebugTarv.h"
#include "common/scene/Placing.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/scene/Settings.h"
#include <ranges>

using namespace engine;

namespace common {

// Returns nothing, so that a void method can log and leave in one statement.
static void Complain(const std::string& text) {
    DebugTarv::LogError(DebugTag::Client, text);
}

void StatItemView::Settings(SettingList& list) {
    list("_image", _image);
    list("_activeSprite", _activeSprite);
    list("_inactiveSprite", _inactiveSprite);
}

void StatItemView::Active() {
    _image->sprite = _activeSprite;
}

void StatItemView::Inactive() {
    _image->sprite = _inactiveSprite;
}

void InfoPanelView::Settings(SettingList& list) {
    list("_heartPrototype", _heartPrototype);
    list("_progressItemPrototype", _progressItemPrototype);
}

void InfoPanelView::Created() {
    // The panel must lie below a canvas, which is used right away.
    _canvas = object->FindAbove<Canvas>();
    _canvas->SetEnabled(false);
}

void InfoPanelView::Show() {
    _canvas->SetEnabled(true);
}

void InfoPanelView::Init(int numberOfLives, int numberOfTours) {
    _maxNumberOfLives = numberOfLives;
    _maxNumberOfTours = numberOfTours;
    // Hearts start lit and markers unlit, as at the start of a game with nothing lost or won.
    for (int life = 0; life < numberOfLives; ++life) _heartsViews.emplace_back(Clone(*_heartPrototype))->Active();
    for (int tour = 0; tour < numberOfTours; ++tour) _progressItemsViews.emplace_back(Clone(*_progressItemPrototype))->Inactive();
}

void InfoPanelView::OnCountLivesChanged(int count) {
    // Also keeps a negative number from std::views::drop, which does not allow one.
    if (count < 0) return Complain("[InfoPanelView.OnCountLivesChanged] new count of lives < 0!");
    if (count > _maxNumberOfLives)
        return Complain(Format("[InfoPanelView.OnCountLivesChanged] new count of lives >  _maxNumberOfLives! {0} > {1}", count,
                               _maxNumberOfLives));
    // Of 3 hearts, a count of 1 leaves the first as it is and darkens the other two.
    for (const Ref<StatItemView>& heart : _heartsViews | std::views::drop(count)) heart->Inactive();
}

void InfoPanelView::OnProgressChanged(int progress) {
    if (progress < 0) return Complain("[InfoPanelView.OnProgressChanged] new progress < 0!");
    if (progress > _maxNumberOfTours)
        return Complain(
            Format("[InfoPanelView.OnProgressChanged] new progress > _maxNumberOfTours! {0} > {1}", progress, _maxNumberOfTours));
    // All go out first, so that progress can also fall: from 4 to 2, the third and fourth marker
    // end up dark.
    for (const Ref<StatItemView>& marker : _progressItemsViews) marker->Inactive();
    for (const Ref<StatItemView>& marker : _progressItemsViews | std::views::take(progress)) marker->Active();
}

}
