// For tests: an empty device with the web content services, a package, and a local host on which bundles are published.
#pragma once
#include "app/content/ContentStore.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/network/BaseNetworkingService.h"
#include "app/webcontent/WebContent.h"
#include "common/log/ILogger.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"

namespace app {

using TestFiles = std::map<std::string, std::string>; // from name to content

// Adds the manifest.
TestFiles TestBundle(const std::string& name, const std::string& version, TestFiles files,
                     std::optional<Dependencies> needs = {});
std::string TestArchiveOf(const TestFiles& files);
TestFiles FilesIn(const std::filesystem::path& folder);
void PutFiles(const std::filesystem::path& folder, const TestFiles& files);

struct TestWebContent : testing::Test {
    TestWebContent();
    ~TestWebContent() override;

    // As at the next start of the app.
    void Restart();
    // At "/NAME/VERSION.zip" and "/NAME/VERSION/…", by what its manifest says.
    WebBundleInfo Publish(const TestFiles& bundle);
    static std::filesystem::path Persistent() { return common::ApplicationUtils::PersistentDataPath(); }

    TestDataFolder data;
    engine::TemporaryFolder package;
    engine::TestScene scene;
    devserver::DevServer server;
    common::CindralLogger logger;
    BaseNetworkingService network{server.Url()};
    std::optional<ContentStore> content;
    std::optional<WebContent> web;
};

}
