// Serves one folder, such as a web game's, under its name: "/garden/index.html" is "garden/index.html" in the root.
#pragma once
#include "app/webserver/Response.h"
#include "engine/base/Names.h"

namespace app {

class IWebResource {
public:
    virtual ~IWebResource() = default;
    // On a connection's thread.
    virtual Response HandleRequest(const Request& request) const = 0;
    // On the main thread: the server has started, maybe on another port than before.
    virtual void Restart() const {}
};

NAMED_ENUM(FileServerRootType, Persistent, StreamingAssets);

class FileServer : public IWebResource {
public:
    explicit FileServer(FileServerRootType root = FileServerRootType::Persistent, std::function<void()> restartWebView = {});

    Response HandleRequest(const Request& request) const override;
    void Restart() const override;

private:
    const std::filesystem::path root;
    const std::function<void()> restartWebView;
};

// "/garden" of "/garden/js/app.js", and "/" of "/index.html".
std::string GetFolderRoot(const std::string& path);

}
