/*
 * Ties the section buttons to the strip in both directions. Sections are linked first, then
 * CacheSizes measures them and lets scroll events through. From there OnScrolled finds the section
 * under the middle and Enter makes it current, while a tapped button goes through ScrollTo, which
 * selects its section before the strip arrives. _targetIndex tells the two cases apart: while it
 * is set, Enter changes the header but leaves the highlight alone.
 */
#include "app/catalog/scrolling/PaginatorController.h"
#include "app/catalog/scrolling/PaginatorButton.h"
#include "app/catalog/scrolling/SectionContainer.h"
#include "common/services/LocalizationProvider.h"
#include "common/widgets/FadableText.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

void PaginatorController::Settings(SettingList& list) {
    list("_header", _header)("_scroll", _scroll)("_anchorPrototype", _anchorPrototype)("_buttonsFolder", _buttonsFolder);
    list("_ignoreEmptySpace", _ignoreEmptySpace);
}

void PaginatorController::Created() {
    _scroll->scrolled.Subscribe(*this, [this](Vector position) { OnScrolled(position.x); });
    _scroll->OnClick.Subscribe(*this, &PaginatorController::OnPress);
}

// All buttons stay on the screen, also when its window is made narrower.
void PaginatorController::Update() {
    const float row = object->Get<Rect>().Size().x, view = _scroll->CanvasSize();
    object->scale = Vector::Both(row > view ? view / row : 1);
}

bool PaginatorController::LinkSection(const std::string& buttonDataName, const std::string& header, SectionContainer& body) {
    Resources& resources = GetScope().resources;
    const std::vector<std::string> figures = resources.List(_buttonsFolder, {".json"});
    // The folder and its slash are cut off, so that only the file's own name is searched. The
    // first match in the list wins.
    const auto figure = std::ranges::find_if(
        figures, [&](const std::string& path) { return Contains(path.substr(_buttonsFolder.size() + 1), buttonDataName); });
    if (figure == figures.end()) {
        LogWarning("[PaginatorController.LinkSection] paginatorButtonData is null. buttonDataName: " + buttonDataName +
                   "; header: " + header);
        return false;
    }
    // The index is the place in _sections and is captured by the click handler, so sections may
    // only be appended, not removed or reordered.
    const int index = int(_sections.size());
    PaginatorButton& button = object->Add(_anchorPrototype);
    button.Setup(resources.Load<FigureFile>(*figure));
    button.OnClick.Subscribe(*this, [this, index] { OnButton(index); });
    _sections.push_back({index, header, body, button});
    return true;
}

void PaginatorController::CacheSizes() {
    float edge = 0;
    for (PaginatorSection& section : _sections) {
        // Sections starting at 100 and 450 with widths 300 and 200 get gaps of 100 and 50, and the
        // edge ends at 650. PositionToIndex adds these up again in the same order.
        section.PriorSpace = section.Body->Left() - edge;
        section.Size = section.Body->Width();
        edge += section.PriorSpace + section.Size;
    }
    // This also releases a ResetPosition that is waiting.
    _initialized = true;
    Enter(NormalizedPositionToIndex(_scroll->NormalizedPosition()), _scroll->NormalizedPosition());
}

int PaginatorController::PositionToIndex(float position) const {
    // If the second section starts at 450 and empty space is ignored, a middle of 500 still
    // belongs to the first, since 500 < 450 + 90. The first section has no such test, so all that
    // lies before it counts as its own. With no sections the result is -1.
    const float middle = position + _scroll->CanvasSize() / 2;
    float edge = 0;
    for (const PaginatorSection& section : _sections) {
        edge += section.PriorSpace;
        // A section takes over once half a tile of it has passed the middle.
        if (_ignoreEmptySpace && section.Index > 0 && middle < edge + TILE_SIZE / 2) return section.Index - 1;
        if (!_ignoreEmptySpace && middle < edge + section.Size) return middle < edge ? -1 : section.Index;
        edge += section.Size;
    }
    return int(_sections.size()) - 1;
}

void PaginatorController::OnScrolled(float normalized) {
    if (!_initialized) return;
    // In a content 3000 wide this is 0.03, the least distance from the last change before another
    // is accepted.
    const float grace = TILE_SIZE / 2 / _scroll->content->Size().x; // so that the header does not flicker at a border
    if (std::abs(normalized - _lastChangeAt) >= grace) Enter(NormalizedPositionToIndex(normalized), normalized);
}

void PaginatorController::Enter(int index, float normalized) {
    if (index == _currentIndex) return;
    if (_targetIndex < 0) {
        // The old section has to be released before _currentIndex is overwritten below.
        SetSelected(_currentIndex, false);
        SetSelected(index, true);
    } else if (index == _targetIndex) {
        _targetIndex = -1;
    }
    _header->SetText(index < 0 ? "" : common::LocalizationProvider::Localize(_sections[index].Header));
    _lastChangeAt = normalized;
    _currentIndex = index;
}

void PaginatorController::SetSelected(int index, bool value) {
    // Both indices use -1 for none, so callers can pass them unchecked.
    if (index < 0) return;
    _sections[index].Body->SetSelected(value);
    _sections[index].Button->SetSelected(value);
}

// The finger stops the strip, so the section that it was gliding to will not be reached.
void PaginatorController::OnPress() {
    const int target = std::exchange(_targetIndex, -1);
    if (target != _currentIndex) SetSelected(target, false);
    SetSelected(_currentIndex, true);
}

void PaginatorController::OnButton(int index) {
    // ScrollTo overwrites _targetIndex, so a section still being glided to must be deselected
    // first or it would stay lit.
    ResetSelection();
    ScrollTo(index, PositionUpdateSource::PaginatorClick);
    OnSectionClicked.Raise(_sections[index]);
}

void PaginatorController::ScrollTo(int index, PositionUpdateSource source) {
    // The current section cannot be a target: Enter returns early for it and would not clear
    // _targetIndex on arrival.
    _targetIndex = index == _currentIndex ? -1 : index;
    SetSelected(index, true);
    // This brings a point one tile inside the section to the middle. With Left at 1000 and a view
    // of 800 it is 780, which over a range of 2000 becomes 0.39. The lower bound of 1 below avoids
    // dividing by zero when nothing scrolls.
    const float position = _sections[index].Body->Left() + TILE_SIZE - _scroll->CanvasSize() / 2;
    _scroll->GoToNormalized(position / std::max(_scroll->Range().x, 1.f), source);
}

Task<> PaginatorController::ResetPosition() {
    co_await Until([this] { return _initialized; });
    if (_sections.empty()) _scroll->GoToNormalized(0, PositionUpdateSource::Reset);
    else ScrollTo(0, PositionUpdateSource::Reset);
}

void PaginatorController::ResetSelection() {
    SetSelected(_targetIndex, false);
    SetSelected(_currentIndex, false);
}

}
