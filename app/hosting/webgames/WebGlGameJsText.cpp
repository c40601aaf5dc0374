/*
 * Gets the wrapper script into JsText, from where the start of a web game takes it.
 * LoadWrapperContent waits for the packaged assets, lets the pre-fetcher do its work and then
 * reads index.js. Require does this only while JsText is empty. A failed read is logged and not
 * thrown, so JsText can still be empty afterwards.
 */
#include "app/hosting/webgames/WebGlGameJsText.h"
#include "app/hosting/GameHelper.h"
#include "app/webcontent/WebContent.h"
#include "app/webcontent/WrapperContentUpdatingContext.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

Task<> WebGlGameJsText::LoadWrapperContent() {
    const std::string writer = "[WebGlGameJsText.LoadWrapperContent] ", id = LocalAssetsHandler::GameWrapperFolderName;
    if (!co_await webContent.localAssets.Handled(id)) {
        JsText.clear();
        co_return DebugTarv::LogError(DebugTag::Critical, writer + "Error handling wrapper assets folder");
    }
    co_await webContent.preFetcher.Fetch(WrapperContentUpdatingContext::Build(), id, true, false);
    const std::string folder = WrapperContentUpdatingContext::FolderName();
    // The folder name becomes part of a path, so one that is not plain gives way to the fixed
    // name.
    const std::string path = GameHelper::WebGlPersistPath(IsPlainName(folder) ? folder : id) / "index.js";
    if (const auto text = SystemUtils::TryReadFileText(path)) JsText = *text;
    else DebugTarv::LogError(DebugTag::Critical, writer + "index.js file not exist at path " + path);
}

Task<> WebGlGameJsText::Require() {
    if (!JsText.empty()) co_return;
    // LoadWrapperContent waits for these assets to be handled, so that is asked for first.
    co_await webContent.localAssets.HandleListAssets({webContent.localAssets.WebGLGameWrapperAssetInfo()});
    co_await LoadWrapperContent();
}

}
