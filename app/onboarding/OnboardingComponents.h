// The components that the templates in Windows/ name.
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddOnboardingComponents(engine::Components& components);

}
