/*
 * Lines up the docks of the tools that a level uses and decides when one may be taken. Two flags
 * steer it: offered says where the panel rests, blocked whether tools answer. Which tool is held
 * is asked of the tools, so their finger must be set or cleared before OnSelected or OnDeselected
 * calls Slide.
 */
#include "games/seek/tools/SearchToolPanel.h"
#include "common/widgets/IRaycastBlocker.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"
#include "games/seek/Sound.h"

using namespace engine;

namespace seek {

void SearchToolPanel::Settings(SettingList& list) {
    list("tools", tools)("board", board)("shownDock", shownDock)("hiddenDock", hiddenDock)("spacing", spacing);
}

void SearchToolPanel::Initialize(const std::vector<SearchType>& kinds) {
    std::vector<Ref<Object>> docks;
    for (const Ref<SearchTool>& tool : tools) {
        tool->Dock().SetActive(std::ranges::count(kinds, tool->Kind()) > 0);
        if (tool->Dock().ActiveSelf()) docks.push_back(tool->Dock());
    }
    // Starts one spacing above the top dock, since the loop subtracts first: three docks 1.4 apart
    // start at 2.8 and land on 1.4, 0 and -1.4.
    float y = spacing * float(docks.size() + 1) / 2;
    for (const Ref<Object>& dock : docks) dock->position.y = y -= spacing;
    board->size.y = spacing * float(docks.size()) + 0.3f;
}

void SearchToolPanel::Offer() {
    offered = true;
    blocked = false;
    Slide();
}

void SearchToolPanel::Withdraw() {
    offered = false;
    blocked = true;
    // offered is already false, so the Slide that PutBack sets off heads for the hidden dock too.
    if (const Ref<SearchTool> tool = HeldTool()) tool->PutBack();
    Slide();
}

void SearchToolPanel::Slide() {
    sliding.Stop();
    sliding = object->MoveTo(offered && !HeldTool() ? shownDock : hiddenDock, 0.35f, Ease::OutCubic);
}

Ref<SearchTool> SearchToolPanel::HeldTool() const {
    const auto held = std::ranges::find_if(tools, [](const Ref<SearchTool>& tool) { return tool->Held(); });
    return held != tools.end() ? *held : nullptr;
}

bool SearchToolPanel::Selectable(const SearchTool& tool) const {
    // The held tool passes the last test itself; without that its next drag would put it back.
    return !blocked && !common::IRaycastBlocker::Any() && (tool.Held() || !HeldTool());
}

Vector SearchToolPanel::PlaceOf(SearchType kind) const {
    const auto tool = std::ranges::find_if(tools, [kind](const Ref<SearchTool>& one) { return one->Kind() == kind; });
    // Reckoned from shownDock, so it holds during a slide too; a kind without a tool gives the
    // panel's own place.
    return DragParent().ToWorld(shownDock + (tool != tools.end() ? (*tool)->Dock().position : Vector{}));
}

void SearchToolPanel::OnSelected(SearchTool& tool) {
    PlaySound(*this, "kovinks_location_gravik_sidebar_take");
    Slide();
    selected.Raise(tool);
}

void SearchToolPanel::OnDeselected(SearchTool& tool) {
    PlaySound(*this, "kovinks_location_gravik_sidebar_put");
    Slide();
    deselected.Raise(tool);
}

}
