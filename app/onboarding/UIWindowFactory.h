// The windows that the catalog and the play-time timer ask for.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "common/services/IWindowManager.h"
#include "engine/flow/Event.h"

namespace app {

class UIWindowFactory : public engine::Owner {
public:
    static inline UIWindowFactory* Instance = nullptr;

    explicit UIWindowFactory(common::IWindowManager& windows) : windows(windows) { Instance = this; }
    ~UIWindowFactory();

    engine::Event<const std::string&, const common::EventParameters&> LogEvent;

    void SetOrientation(bool horizontal);
    // The actions may be left out; `where` is for analytics.
    void ShowParentControlPopup(std::function<void()> closeAction, std::function<void()> successAction, const std::string& where);
    // Says that the games could not be loaded, and offers to try again.
    void ShowStopped(std::function<void()> tryAgain);

private:
    void LogGate(const std::string& where, const char* action) const;

    common::IWindowManager& windows;
};

}
