// The row of section buttons, and the name of the section that lies under the middle of the view.
#pragma once
#include "app/catalog/scrolling/CatalogScrollRect.h"

namespace common {
class CrossfadeTextGroup;
}

namespace app::catalog {

class PaginatorButton;
class SectionContainer;

struct PaginatorSection {
    int Index = 0;
    std::string Header; // a key of the catalog's texts
    engine::Ref<SectionContainer> Body;
    engine::Ref<PaginatorButton> Button;
    float Size = 0, PriorSpace = 0; // its width, and the gap to the section before it
};

class PaginatorController : public engine::Component {
public:
    static constexpr float TILE_SIZE = 180;

    engine::Event<const PaginatorSection&> OnSectionClicked;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // False if no button's name contains this one.
    bool LinkSection(const std::string& buttonDataName, const std::string& header, SectionContainer& body);
    // When all are linked and arranged. From then on it follows the strip.
    void CacheSizes();

    void ScrollTo(int index, PositionUpdateSource source);
    engine::Task<> ResetPosition();
    void ResetSelection();
    // -1 for none. The position is that of the view's left edge on the strip.
    int PositionToIndex(float position) const;
    int NormalizedPositionToIndex(float normalized) const { return PositionToIndex(normalized * _scroll->Range().x); }

    const std::vector<PaginatorSection>& Sections() const { return _sections; }

private:
    void OnScrolled(float normalized);
    void Enter(int index, float normalized);
    void OnPress();
    void OnButton(int index);
    void SetSelected(int index, bool value);

    engine::Ref<common::CrossfadeTextGroup> _header;
    engine::Ref<CatalogScrollRect> _scroll;
    engine::Template<PaginatorButton> _anchorPrototype;
    std::string _buttonsFolder;    // of the buttons' figures
    bool _ignoreEmptySpace = true; // false: between two sections neither is the current one

    std::vector<PaginatorSection> _sections;
    int _currentIndex = -1;
    int _targetIndex = -1; // while the strip glides to a section whose button was tapped
    bool _initialized = false;
    float _lastChangeAt = 0;
};

}
