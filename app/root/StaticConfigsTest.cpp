/*
 * Starts the whole app for Russian online, Russian offline and English offline, and checks that
 * the config of three mini-games equals the packaged JSON of that language.
 */
#include "app/hosting/minigames/ProgressProviderUser.h"
#include "app/root/testing/TestApp.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace app;

TEST(StaticConfigs, AnInAppGameGetsThePackagedOneOfItsLanguageOnlineOrNot) {
    for (const auto& [language, online] : {std::pair{Language::Rus, true}, {Language::Rus, false}, {Language::Eng, false}}) {
        TestApp app;
        app.options.language = language;
        ASSERT_TRUE(app.StartsToCatalog());
        // The server stops only after the catalog is reached, so the offline runs lack it just for
        // the config fetch, not for the start.
        if (!online) app.server.Stop();
        const auto folder = PackagedRoot() / "app/package/json-storage-staticdatagamesurls" / NameOf(language);
        for (const auto& [type, file] : {std::pair{MiniGameType::Math, "math.json"},
                                         {MiniGameType::Read, "reading.json"},
                                         {MiniGameType::Syntax, "syntax.json"}}) {
            const auto config = app->Await(ProgressProviderUser(type).GetConfig());
            EXPECT_TRUE(config == *Json::Parse(*ReadFile(folder / file))) << NameOf(language) << " " << file;
        }
    }
}
