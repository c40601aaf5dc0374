#include "app/webcontent/Package.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

namespace fs = std::filesystem;

namespace app {

namespace {

fs::path BuildFolder() {
    return fs::read_symlink("/proc/self/exe").parent_path().parent_path();
}

}

fs::path PackageFolder() {
    return BuildFolder() / "package";
}

fs::path PublishedFolder() {
    return BuildFolder() / "published";
}

std::string PackagedVersion() {
    return engine::Trim(engine::ReadFile(PackageFolder() / "VERSION").Or(""));
}

}
