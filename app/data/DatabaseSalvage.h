// A database whose file is damaged: what can still be read of it goes into a new file.
#pragma once
#include <filesystem>

namespace app {

// Leaves the damaged file as it is. Throws if the new one could not be written; then there is none.
void SalvageDatabase(const std::filesystem::path& damaged, const std::filesystem::path& into);

}
