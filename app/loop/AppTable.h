// The transition table of the app loop. Its rules change the global model and nothing else.
#pragma once
#include "app/loop/AppModel.h"
#include "app/loop/Cmd.h"
#include "app/loop/ILocalAssets.h"
#include "app/loop/Updater.h"

namespace app {

using AppTable = Updater<AppModel, Msg, Cmd, GlobalModel&, const ILocalAssets&>;

// Filled at the first call.
const AppTable& AppRules();

// Its chapter on the messages that every state handles alike.
void AddGlobalMessages(AppTable& table);

}
