// Spawns screens by name from a database. UIManager does it for the app; the three small ones here do it inside a screen.
#pragma once
#include "app/ui/screens/UIDatabase.h"
#include "app/ui/screens/UnidirStack.h"

namespace app {

class UIManagerBase : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Not shown yet. A failure is logged, and gives none.
    engine::Ref<BaseScreen> SpawnScreen(const std::string& screenName);
    // The same, and none as well if it is no T.
    template <class T> engine::Ref<T> Spawn(const std::string& screenName) {
        return dynamic_cast<T*>(SpawnScreen(screenName).Get());
    }
    // False if it is not open.
    bool CloseScreen(const std::string& screenName);
    UIDatabase& Database() { return _database; }

protected:
    virtual engine::Object& GetParent(ScreenLayer layer);
    virtual bool IsScreenInSystem(const std::string& screenName) const = 0;
    virtual void AddScreenToSystem(BaseScreen& screen) = 0;
    // When a screen begins to close, before it hides.
    virtual void OnCloseScreen(const std::string& screenName);

    UIDatabase _database;

private:
    engine::Ref<engine::Object> Container;
};

// Any number of screens, also of one name.
class UIMultiScreenManager : public UIManagerBase {
public:
    const std::vector<engine::Ref<BaseScreen>>& Screens() const { return _screens; }
    engine::Ref<BaseScreen> GetOpenedScreen(const std::string& screenName) const;

private:
    bool IsScreenInSystem(const std::string& screenName) const override { return bool(GetOpenedScreen(screenName)); }
    void AddScreenToSystem(BaseScreen& screen) override { _screens.push_back(screen); }

    std::vector<engine::Ref<BaseScreen>> _screens;
};

// One current screen; its owner closes it before the next is spawned.
class UIScreenManager : public UIManagerBase {
public:
    bool HaveScreen() const { return !_currentScreen.empty(); }
    void CloseCurrentScreen();

private:
    bool IsScreenInSystem(const std::string& screenName) const override { return screenName == _currentScreen; }
    void AddScreenToSystem(BaseScreen& screen) override { _currentScreen = screen.ScreenName; }
    void OnCloseScreen(const std::string& screenName) override;

    std::string _currentScreen;
};

// A plain stack of screens.
class UISpawnSlotManager : public UIManagerBase {
    bool IsScreenInSystem(const std::string& screenName) const override { return _slotNamesStack.Contains(screenName); }
    void AddScreenToSystem(BaseScreen& screen) override { _slotNamesStack.Push(screen.ScreenName); }
    void OnCloseScreen(const std::string& screenName) override;

    UnidirStack<std::string> _slotNamesStack;
};

}
