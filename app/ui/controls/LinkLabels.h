// Labels whose <link=…> tags open addresses, and one that sizes itself.
#pragma once
#include "engine/canvas/Label.h"

namespace app {

class HyperlinkedTextMeshPro : public engine::Label {
public:
    // With the link's id, before it is opened.
    engine::Event<const std::string&> LinkPress;

    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    bool _useExternOpenLink = false; // whoever listens opens it, or does not
};

// Opens the links of a plain label.
class OpenHyperlinks : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;

private:
    engine::Ref<engine::Label> _textMeshPro;
};

// Its rectangle is as large as its text.
class TextMeshProWithScaleParent : public engine::Label {
public:
    void Created() override;
};

}
