#pragma once

namespace engine {

// Frees the packaged pictures that no sprite shows any more. One is read again when it is asked for.
void DropUnusedPictures();

}
