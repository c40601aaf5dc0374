// The components of canvases and touches that scene files may name.
#pragma once

namespace engine {

class Components;

void AddCanvasComponents(Components& components);

}
