// The components of lessons/, hero/ and scenery/. AddSharedComponents lists them too.
#pragma once

namespace engine {
class Components;
}

namespace shared {

void AddLessonComponents(engine::Components& components);

}
