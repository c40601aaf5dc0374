/*
 * Makes bundles as maps from name to content, packs them and publishes them on the local server.
 * TestBundle writes the manifest, and Publish reads name and version back from it to choose the
 * addresses. The fixture's Restart builds the services anew while the data folder and the server
 * stay, so a test can see what outlives a run.
 */
#include "app/webcontent/testing/TestWebContent.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/content/testing/TestArchive.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

TestFiles TestBundle(const std::string& name, const std::string& version, TestFiles files, std::optional<Dependencies> needs) {
    ZipDataManifest manifest{.Dependencies = needs, .Version = version, .Name = name};
    for (const auto& [file, content] : files) manifest.Files.emplace_back(file, FileDescriptor::Of(content));
    // Added after the loop, so that the manifest does not list itself.
    files[ManifestFileName] = ToJsonText(manifest);
    return files;
}

std::string TestArchiveOf(const TestFiles& files) {
    std::vector<TestEntry> entries;
    for (const auto& [name, content] : files) entries.push_back({name, content});
    const TemporaryFolder folder;
    PackTestArchive(folder / "a.zip", entries);
    // The bytes are read before the temporary folder goes at the end of the function.
    return *ReadFile(folder / "a.zip");
}

TestFiles FilesIn(const fs::path& folder) {
    TestFiles files;
    // With an error code, a missing folder gives an empty map instead of an exception.
    std::error_code absent;
    for (const auto& entry : fs::recursive_directory_iterator(folder, absent))
        if (const auto content = ReadFile(entry); entry.is_regular_file() && content)
            files[entry.path().lexically_relative(folder)] = *content;
    return files;
}

void PutFiles(const fs::path& folder, const TestFiles& files) {
    for (const auto& [name, content] : files) EXPECT_TRUE(WriteFile(folder / name, content));
}

TestWebContent::TestWebContent() {
    ApplicationUtils::SetStreamingAssetsPath(package.Path());
    Restart();
}

TestWebContent::~TestWebContent() {
    // The config is static and would otherwise reach the next test.
    StreamingAssetsGamesLatestData::Config = nullptr;
}

void TestWebContent::Restart() {
    // It was built on the content store, so it has to go before the store is replaced.
    web.reset();
    content.emplace();
    content->InjectDependencies(network.ConnectionStatusManager());
    content->downloader.inactivityTimeout = 600; // a busy machine is no silent server
    web.emplace(*content);
}

WebBundleInfo TestWebContent::Publish(const TestFiles& bundle) {
    const ZipDataManifest manifest = *FromJsonText<ZipDataManifest>(bundle.at(ManifestFileName));
    // Name "garden" and version "1.2" give "/garden/1.2.zip" for the archive and
    // "/garden/1.2/index.js" for a single file.
    const std::string place = "/" + manifest.Name + "/" + manifest.Version, archive = TestArchiveOf(bundle);
    server.Serve(place + ".zip", archive);
    for (const auto& [name, file] : bundle) server.Serve(place + "/" + name, file);
    return {manifest.Name, manifest.Version, server.Url(place + ".zip"), std::int64_t(archive.size()), false};
}

}
