/*
 * Checks that interface texts follow the chosen language and that a restart clears open screens
 * away without calling their owners back.
 */
#include "app/data/RealmDatabase.h"
#include "app/loop/DeveloperInfoSetting.h"
#include "app/root/testing/TestApp.h"
#include "app/texts/LocalizationUI.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/screens/UIManager.h"
#include "app/ui/win/ContentCommonUI.h"

using namespace app;

TEST(Screens, SpeakTheAppsLanguageAndAreSweptAwayByARestart) {
    TestApp app;
    app.options.language = Language::Rus;
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_EQ(LocalizationUI::Cancel(), "Отмена");
    EXPECT_EQ(app.root().global().RunCount, 1);

    bool calledBack = false;
    const auto popup = UIManager::Instance->SpawnScreen(ScreenNames::Update);
    GlobalSettingsProvider::Instance->UiManager()->Congratulate({}, [&] { calledBack = true; });
    app.root().StartRestartGame();
    ASSERT_TRUE(app.ReachesCatalog());
    // popup turns false once its screen is destroyed, and calledBack stays false because the
    // congratulation was dropped, not closed by a tap.
    EXPECT_FALSE(popup || calledBack);
    EXPECT_EQ(engine::Split(RealmDatabase::ReadString(DeveloperInfoSetting::DeviceIdKey).Or(""), ";").size(), 2u);
}
