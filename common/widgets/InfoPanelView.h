// A row of hearts for the lives that are left, and a row of markers for the tours that are won. Template: "widgets/InfoPanel".
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {
class Canvas;
class Image;
}

namespace common {

// One heart or marker.
class StatItemView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void Active();
    void Inactive();

private:
    engine::Ref<engine::Image> _image;
    engine::Sprite _activeSprite, _inactiveSprite;
};

// It hides the canvas that it lies on until Show. Counts out of range are logged and change nothing.
class InfoPanelView : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

    void Show();
    // Adds to the items that are there.
    void Init(int numberOfLives, int numberOfTours);
    // Only puts hearts out: a life that is regained stays dark.
    void OnCountLivesChanged(int count);
    void OnProgressChanged(int progress);

private:
    engine::Ref<StatItemView> _heartPrototype, _progressItemPrototype;

    std::vector<engine::Ref<StatItemView>> _heartsViews, _progressItemsViews;
    int _maxNumberOfLives = 0, _maxNumberOfTours = 0;
    engine::Ref<engine::Canvas> _canvas;
};

}
