/*
 * Answers a request with a file from the folder that the first segment of its path names, under a
 * root fixed at construction.
 */
#include "app/webserver/FileServer.h"
#include "common/runtime/ApplicationUtils.h"

using namespace common;

namespace app {

FileServer::FileServer(FileServerRootType type, std::function<void()> restartWebView)
    : root(type == FileServerRootType::Persistent ? ApplicationUtils::PersistentDataPath()
                                                  : ApplicationUtils::StreamingAssetsPath()),
      restartWebView(std::move(restartWebView)) {}

Response FileServer::HandleRequest(const Request& request) const {
    const std::string prefix = GetFolderRoot(request.path);
    if (prefix == "/") return ResponseHelper::Respond404(); // a view without a folder must not open the whole storage
    // "/garden/js/app.js" has the prefix "/garden", so "js/app.js" is looked up in root/garden.
    // The + 1 skips the slash that GetFolderRoot has found.
    const auto file = PageFileIn(root / prefix.substr(1), request.path.substr(prefix.size() + 1));
    return file ? ResponseHelper::RespondFile(request, *file) : ResponseHelper::Respond404();
}

void FileServer::Restart() const {
    if (restartWebView) restartWebView();
}

std::string GetFolderRoot(const std::string& path) {
    const auto end = path.find('/', 1);
    // "//x" gives "/" too, as its second slash ends an empty name.
    return end == path.npos ? "/" : path.substr(0, end);
}

}
