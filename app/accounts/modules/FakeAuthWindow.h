// The fake module's sign-in: it asks for a number, and goes when it has raised one of its events.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Element;
class TextField;
}

namespace app {

class FakeAuthWindow : public engine::Component {
public:
    engine::Event<const std::string&> OnAuthenticated;
    engine::Event<> OnCanceled;

    void Settings(engine::SettingList& list) override;
    void Started() override;
    void Update() override;
    void Cancel();

private:
    void Submit();

    engine::Ref<engine::TextField> idField;
    engine::Ref<engine::Element> hint, tooLong;
};

}
