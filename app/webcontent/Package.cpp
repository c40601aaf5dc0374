/*
 * Leads from the running program, say /x/bin/app, to /x/package, through Linux's /proc.
 */
#include "app/webcontent/Package.h"

namespace app {

std::filesystem::path PackageFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package";
}

}
