// The components of this room that scene files may name.
#pragma once

namespace engine {
class Components;
}

namespace common {

void AddCommonComponents(engine::Components& components);

}
