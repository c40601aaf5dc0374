#include "tools/programs/gallery/Gallery.h"

namespace gallery {

// Each source file of exhibits has one such function.
void AddDrawingExhibits(engine::Components& components);
void AddLivelyExhibits(engine::Components& components);

void AddComponents(engine::Components& components) {
    AddDrawingExhibits(components);
    AddLivelyExhibits(components);
}

}
