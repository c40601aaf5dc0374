// The components that the catalog's scene names.
#pragma once

namespace engine {
class Components;
}

namespace app::catalog {

void AddCatalogComponents(engine::Components& components);

}
