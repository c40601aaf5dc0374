// Which template shows which window. The app's provider is asked first, so its layouts take the place of the kit's.
#pragma once
#include "app/ui/windows/UIWindowProvider.h"

namespace app {

class LintaroWindowProvider : public UIWindowProvider {
public:
    std::string ResolveWindowPath(const std::type_info& type, bool horizontal, bool vertical) override;
};

class OnboardingWindowProvider : public UIWindowProvider {
public:
    std::string ResolveWindowPath(const std::type_info& type, bool horizontal, bool vertical) override;
};

}
