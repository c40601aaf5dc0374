// Web pages lie over all that the engine draws. While this runs they step aside, so that its screen is seen and touched.
#pragma once
#include "engine/web/WebView.h"

namespace app {

class CoversPages : public engine::Component {
public:
    void Enabled() override { aside = engine::WebView::StepAside(); }
    void Disabled() override { aside.reset(); }

private:
    std::shared_ptr<void> aside;
};

}
