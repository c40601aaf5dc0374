#include "app/accounts/AccountsComponents.h"
#include "app/accounts/TwoLocalsLabel.h"
#include "app/accounts/modules/FakeAuthWindow.h"
#include "app/accounts/timer/MinutesScroller.h"
#include "app/accounts/timer/TimerStandalone.h"
#include "app/accounts/timer/TimerViews.h"
#include "engine/scene/Components.h"

namespace app {

void AddAccountsComponents(engine::Components& components) {
    components.Add<FakeAuthWindow, TwoLocalsLabel>();
    components.Add<TimerController, TimerPlateView, TimerSettingsPanel, TimeIsOverPanel, MinutesScroller, TimerStandalone>();
}

}
