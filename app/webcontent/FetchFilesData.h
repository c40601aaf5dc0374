// The difference between the installed manifest and the latest one.
#pragma once
#include "app/webcontent/ZipDataManifest.h"

namespace app {

struct FetchFilesData {
    FetchFilesData(const ZipDataManifest& installed, const ZipDataManifest& latest);

    int DownloadingFilesCount() const { return int(NewFiles.size() + ToReplaceFiles.size()); }
    // When more than nine tenths of the bundle's bytes have changed.
    bool BetterUpdateWithArchive() const;

    FileList NewFiles, ToReplaceFiles;
    std::vector<std::string> ToDeleteFiles;
    std::uint64_t RequiredDiskSpaceBytes = 0; // the largest number, if the sum has no room in it
    double commonFilesSize;
};

}
