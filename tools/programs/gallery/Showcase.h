// A page of buttons over the app's interface, with switches for the language and the orientation. See screens/Showcase.json.
#pragma once
#include "app/records/Language.h"
#include "engine/scene/Object.h"

namespace gallery {

class Showcase : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

protected:
    void Offer(const std::string& title, std::function<void()> show);

    engine::Ref<engine::Object> buttons;
    app::Language language = app::Language::Eng;

private:
    void Speak(app::Language chosen);
};

}
