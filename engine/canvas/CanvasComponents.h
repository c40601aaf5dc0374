// The components of canvases, documents and touches that scene files may name.
#pragma once

namespace engine {

class Components;

void AddCanvasComponents(Components& components);

}
