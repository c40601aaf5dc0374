// What the heap does with large blocks that were freed.
#pragma once

namespace engine {

// It keeps them for the next ones. Otherwise it gives them back to the system at once, also from its middle.
void KeepLargeBlocks(bool keep);

}
