/*
 * Registers the gallery's components with the engine, the menu first and then the types of each
 * exhibit source. The functions are declared here and not in a header, so a new source needs a
 * declaration and a call in this place.
 */
#include "tools/programs/gallery/Gallery.h"
#include "tools/programs/gallery/Menu.h"

namespace gallery {

// Each source file of exhibits has one such function.
void AddCanvasExhibits(engine::Components& components);
void AddDrawingExhibits(engine::Components& components);
void AddLessonExhibits(engine::Components& components);
void AddLivelyExhibits(engine::Components& components);
void AddLoadingExhibit(engine::Components& components);
void AddMotionExhibits(engine::Components& components);
void AddScreenExhibits(engine::Components& components);
void AddScreenPartExhibits(engine::Components& components);
void AddSoundSystemExhibits(engine::Components& components);
void AddWidgetExhibits(engine::Components& components);
void AddWindowExhibits(engine::Components& components);

// Has to run before a scene that uses these types is added, as Open does it. A forgotten call
// still compiles, but leaves the types of that source unregistered.
void AddComponents(engine::Components& components) {
    components.Add<Menu>();
    AddCanvasExhibits(components);
    AddDrawingExhibits(components);
    AddLessonExhibits(components);
    AddLivelyExhibits(components);
    AddLoadingExhibit(components);
    AddMotionExhibits(components);
    AddScreenExhibits(components);
    AddScreenPartExhibits(components);
    AddSoundSystemExhibits(components);
    AddWidgetExhibits(components);
    AddWindowExhibits(components);
}

}
