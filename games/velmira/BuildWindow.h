// Offers the buildings of a place, with a word from the zone's hero.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace velmira {

class Speaker;

class BuildWindow : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // The chosen name, and the window stays; or an empty one, and it closes.
    engine::Task<std::string> Choose(std::vector<std::string> offers, std::string zone);
    engine::Ref<engine::Object> AnyOption() const;

private:
    void Open(const std::vector<std::string>& offers, const std::string& zone);
    void Close();
    engine::Tween FadeTo(float alpha);

    std::vector<engine::Ref<engine::Object>> options; // each with a TapHandler and a "Building"
    engine::Ref<engine::Object> closeButton;
    engine::Ref<Speaker> speaker;
    engine::Sprite notFound;
    int speeches = 2; // of each hero
};

}
