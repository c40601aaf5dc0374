// Holds the tools of a level at the screen's side, lets one be taken at a time, and slides away while that one is held.
#pragma once
#include "engine/scene/Object.h"
#include "games/seek/tools/SearchTool.h"

namespace engine {
class SpriteRenderer;
}

namespace seek {

class SearchToolPanel : public engine::Component {
public:
    engine::Event<SearchTool&> selected, dragged, deselected;

    void Settings(engine::SettingList& list) override;

    void Initialize(const std::vector<SearchType>& kinds);
    // It comes, and its tools can be taken.
    void Offer();
    // A tool that is held is put back as soon as it moves.
    void Block() { blocked = true; }
    // It goes, with all its tools.
    void Withdraw();

    bool Selectable(const SearchTool& tool) const;
    engine::Ref<SearchTool> HeldTool() const;
    // On the screen, when the panel is shown.
    engine::Vector PlaceOf(SearchType kind) const;

    // For its tools.
    engine::Object& DragParent() const { return *object->Parent(); }
    void OnSelected(SearchTool& tool);
    void OnDeselected(SearchTool& tool);

private:
    void Slide();

    std::vector<engine::Ref<SearchTool>> tools;
    engine::Ref<engine::SpriteRenderer> board;
    engine::Vector shownDock, hiddenDock;
    float spacing = 1.4f;

    bool offered = false, blocked = true;
    engine::Tween sliding;
};

}
