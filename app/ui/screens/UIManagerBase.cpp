/*
 * Makes screens from the templates named in a database and hears from them when they close.
 * SpawnScreen looks up the entry, adds the template to its parent, enters the screen in the
 * manager's own records and stores it as the open instance. Closing returns through the delegate
 * to the virtual OnCloseScreen, where each manager brings its records up to date.
 */
#include "app/ui/screens/UIManagerBase.h"
#include "common/log/DebugTag.h"
#include "common/log/DebugTarv.h"
#include "engine/scene/Scope.h"
#include "engine/scene/Settings.h"

using namespace engine;
using namespace common;

namespace app {

template <class... Values> static void LogSpawnError(const Object& manager, std::string_view format, const Values&... values) {
    DebugTarv::LogError(DebugTag::Critical, "[" + manager.name + ".UIManagerBase.SpawnScreen] " + Format(format, values...));
}

void UIManagerBase::Settings(SettingList& list) {
    list("_database", _database)("Container", Container);
}

Ref<BaseScreen> UIManagerBase::SpawnScreen(const std::string& screenName) {
    ScreenInfo* info = _database.GetScreenInfoByName(screenName);
    const Template<> layout = info ? GetScope().LoadTemplate(info->Path) : Template<>{};
    if (info && !layout)
        DebugTarv::LogErrorFormat(DebugTag::UI, "Error on try spawn screen = {0}. Null when read resource from path = {1}",
                                  info->Name, info->Path);
    // An unknown name, a path that gives no template and a template without a BaseScreen all end
    // here.
    if (!layout || !layout.original->Find<BaseScreen>()) {
        LogSpawnError(*object,
                      layout ? "prefab = {0} don't have BaseScreen component." : "Try to instantiante prefab = {0}, but fail.",
                      screenName);
        return nullptr;
    }
    BaseScreen& screen = GetParent(info->ScreenLayer).Add(layout).Get<BaseScreen>();
    screen.Initialize(info->Name, info->ScreenLayer);
    screen.SetCloseDel([self = Ref(this)](const std::string& closed) { self->OnCloseScreen(closed); });
    AddScreenToSystem(screen);
    // Stored last: AddScreenToSystem may close an older screen of the same name, and that resets
    // this very field.
    return info->Screen = screen;
}

Object& UIManagerBase::GetParent(ScreenLayer) {
    if (Container) return *Container;
    LogSpawnError(*object, "Container is null == True");
    return *object;
}

// The database holds one instance per name, so of two with the same name only the later can be
// closed this way.
bool UIManagerBase::CloseScreen(const std::string& screenName) {
    const Ref<BaseScreen> screen = IsScreenInSystem(screenName) ? _database.GetScreenByName(screenName) : nullptr;
    if (!screen) return false;
    screen->Close();
    return true;
}

void UIManagerBase::OnCloseScreen(const std::string& screenName) {
    if (IsScreenInSystem(screenName)) _database.ResetScreenInstance(screenName);
    else DebugTarv::LogErrorFormat(DebugTag::UI, "Error {0} on Close - no screen in Stack", screenName);
}

Ref<BaseScreen> UIMultiScreenManager::GetOpenedScreen(const std::string& screenName) const {
    // Closed screens are not taken off the list, so empty references are skipped. Of several with
    // one name, the oldest that is left is found.
    for (const Ref<BaseScreen>& screen : _screens)
        if (screen && screen->ScreenName == screenName) return screen;
    return nullptr;
}

void UIScreenManager::CloseCurrentScreen() {
    // A copy, because OnCloseScreen clears `_currentScreen` while the name is still in use.
    CloseScreen(std::string(_currentScreen));
    _currentScreen.clear();
}

void UIScreenManager::OnCloseScreen(const std::string& screenName) {
    UIManagerBase::OnCloseScreen(screenName);
    _currentScreen.clear();
}

void UISpawnSlotManager::OnCloseScreen(const std::string& screenName) {
    // Must come before the removal: the base resets the instance only while the name is still on
    // the stack, and logs an error otherwise.
    UIManagerBase::OnCloseScreen(screenName);
    _slotNamesStack.Remove(screenName);
}

}
