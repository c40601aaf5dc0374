// What a page or a built-in game is told about the app. The records hold the account's token: log them by ForLog only.
#pragma once
#include "app/messages/services/ServiceBase.h"

namespace app {

namespace InitializeRecord {

// The answer to "lc.w.js_ready".
LcInitializeMessage For(const IViewItem& view);
// The part of it that changes with the user and the configuration.
LcReinitializeMessage ForEverybody();
// Its id, the language and the sound levels; all else such a game asks of its provider.
engine::Json ForInAppGame(const std::string& id);

}

namespace WebViewQueryStringHelper {

// Appends the language, the store, and what the configuration adds for all pages and for the one in this folder.
std::string UpdateUrlQueryString(const std::string& url, const std::string& path, const std::string& optionalQuery = "");

}

}
