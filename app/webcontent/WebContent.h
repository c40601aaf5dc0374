// All that keeps web bundles and packaged content in the persistent data. The app builds one.
#pragma once
#include "app/webcontent/LocalAssetsHandler.h"
#include "app/webcontent/WebBundlesPreFetcher.h"
#include "app/webcontent/WebComponentContentManager.h"

namespace app {

struct WebContent {
    explicit WebContent(ContentStore& content) : manager(content) {}

    LocalAssetsHandler localAssets;
    WebComponentContentManager manager;
    WebBundlesPreFetcher preFetcher{manager};
};

}
