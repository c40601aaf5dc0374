// What a dragged tool does in the level: it points at the nearest figure that it can find, and inspects one that it reaches.
#pragma once
#include "games/seek/tools/SearchToolPanel.h"

namespace seek {

class DecorationsSwitcher;
class Hideout;
class LevelScrollController;

class SearchController : public engine::Component {
public:
    engine::Event<Hideout&> correctInspection;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void LateUpdate() override;

    void Initialize(std::vector<engine::Ref<Hideout>> occupied);
    // It has lost its figure.
    void RemoveFromSearch(const Hideout& hideout);
    const std::vector<engine::Ref<Hideout>>& NotInspectedHideouts() const { return notInspected; }

private:
    struct Heard {
        engine::Ref<Hideout> hideout;
        double quietSince = 0;
    };

    void Search(SearchTool& tool);
    void ListenAgain(const SearchTool& tool);
    void Inspect(SearchTool& tool, Hideout& hideout);
    void OnDeselected(const SearchTool& tool);
    // In shares of the screen's width and height.
    engine::Vector FromFigure(const Hideout& hideout, const SearchTool& tool) const;

    engine::Ref<SearchToolPanel> toolsPanel;
    engine::Ref<LevelScrollController> scroll;
    engine::Ref<DecorationsSwitcher> decorations;
    engine::Ref<engine::Object> lens; // the stencil in the level, one unit in radius, that is kept under the loupe's glass
    float showDistance = 0.075f;      // within which the light makes a figure peek

    std::vector<engine::Ref<Hideout>> notInspected;
    std::vector<Heard> inspectedSounds;
};

}
