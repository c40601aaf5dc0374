// The components of this folder that scene files may name.
#pragma once

namespace engine {

class Components;

void AddDrawingComponents(Components& components);

}
