/*
 * Shows the popups in a test scene through a provider and checks their texts, sounds, analytics
 * and the block on touches. One Host object plays the sound player, the analytics and the
 * localizer. It writes sounds and events into a single list, so their order can be compared too.
 */
#include "common/widgets/ErrorPopup.h"
#include "common/services/ILocalizer.h"
#include "common/services/ISoundPlayer.h"
#include "common/services/LocalizationProvider.h"
#include "common/widgets/IRaycastBlocker.h"
#include "common/widgets/ResourcesPopupProvider.h"
#include "common/widgets/WidgetScene.h"
#include "engine/canvas/Label.h"

using namespace common;
using namespace engine;

namespace {

using Lines = std::vector<std::string>;

struct Host : ISoundPlayer, IAnalyticsDelegate, ILocalizer {
    float PlaySoundById(const std::string& id, const std::string& channel, bool) override {
        heard.push_back(channel + ": " + id);
        return 1;
    }
    void AddModuleSounds(const std::string&) override {}
    Task<> PreloadModuleSounds(std::string) override { return Ready(); }
    void LogEvent(const std::string& name, const EventParameters& parameters) override {
        heard.push_back(name);
        for (const auto& [key, value] : parameters) heard.back() += " " + key + "=" + value.Plain();
    }
    // The brackets show that a text came through the localizer, and by which key.
    std::string Localize(const std::string& key) override { return "(" + key + ")"; }

    Lines heard;
};

class Popups : public testing::Test {
protected:
    // The host exists already, as members are initialized before the constructor's body runs.
    Popups() { LocalizationProvider::Setup(host, nullptr); }

    template <class T> void Show(EventParameters context = {}) {
        PopupExtensions::Show<T>(provider, std::move(context));
        game.Play(0.5f);
    }
    // Provide hands back the popup that Show used, so the tap reaches the one on screen. The path
    // has to match the layouts.
    template <class T> void Tap() { game.Tap(*provider.Provide<T>()->object->At("Card/Button")); }

    template <class T> void ExpectOpensAndCloses(const std::string& type, const Lines& texts) {
        Show<T>();
        Lines shown;
        for (const Ref<Label>& label : game.FindAll<Label>()) shown.push_back(label->text);
        EXPECT_EQ(shown, texts);
        EXPECT_TRUE(IRaycastBlocker::Any());
        Tap<T>();
        // Just the last entry is compared, because the list keeps growing over the popups shown in
        // one test.
        EXPECT_EQ(host->heard.back(), "WV-Error Type=" + type + " Action=Tap");
        // The popup still exists but is inactive, and Find passes over it.
        EXPECT_FALSE(game.Find<T>());
        EXPECT_FALSE(IRaycastBlocker::Any());
    }

    WidgetScene game;
    Ref<Object> holder = game.Load(R"({ "Canvas": {} })");
    std::shared_ptr<Host> host = std::make_shared<Host>();
    // Declared last because it needs the holder and the host, and members are made in the order of
    // declaration. The host is passed twice, for sounds and for analytics.
    ResourcesPopupProvider provider{"CommonPopups", *holder, host, host};
};

}

TEST_F(Popups, EachShowsItsTextsAndClosesByItsButton) {
    ExpectOpensAndCloses<OfflinePopup>("no_internet", {"(need_internet_message)", "(understand_label)"});
    ExpectOpensAndCloses<SomeIssuePopup>("general_error", {"(some_issue_title)", "(some_issue_text)", "(understand_label)"});
    ExpectOpensAndCloses<IssueWithAddressablesGamePopup>(
        "issue_with_addresssable_game", {"(some_issue_title)", "(issue_with_addresssable_game_text)", "(understand_label)"});
}

TEST_F(Popups, TheOfflineOneIsMadeOnceAndSpeaksAtEveryShowing) {
    // The popup's own Type wins, so "twice" appears nowhere in the expected entries.
    Show<OfflinePopup>({{"Catalog-Name", "main"}, {"Type", "twice"}});
    Tap<OfflinePopup>();
    // Shown without a context: the last entry proves that Catalog-Name did not outlast the hiding.
    Show<OfflinePopup>();
    EXPECT_EQ(holder->Children().size(), 1u);
    EXPECT_EQ(host->heard, (Lines{"voice: need_internet_message", "WV-Error Type=no_internet Action=Start Catalog-Name=main",
                                  "WV-Error Type=no_internet Action=Tap Catalog-Name=main", "voice: need_internet_message",
                                  "WV-Error Type=no_internet Action=Start"}));
}

TEST_F(Popups, BlockGamesOnlyWhileOneIsUp) {
    Show<OfflinePopup>();
    // Already up, so it is not enabled a second time, and a single tap is enough to release its
    // block.
    Show<OfflinePopup>();
    Show<SomeIssuePopup>();
    Tap<SomeIssuePopup>();
    // The offline popup is still up, so closing the other one must not lift the block.
    EXPECT_TRUE(IRaycastBlocker::Any());
    Tap<OfflinePopup>();
    EXPECT_FALSE(IRaycastBlocker::Any());

    Show<OfflinePopup>();
    // Deactivating the parent disables the popup, and activating it again enables the popup, with
    // no Show or tap in between.
    holder->SetActive(false);
    EXPECT_FALSE(IRaycastBlocker::Any());
    holder->SetActive(true);
    EXPECT_TRUE(IRaycastBlocker::Any());
    // Destroying the parent must release the block, and a later Show must not bring it back.
    holder->Destroy();
    Show<OfflinePopup>();
    EXPECT_FALSE(IRaycastBlocker::Any());
}

TEST_F(Popups, AMissingLayoutIsReportedEveryTime) {
    Show<ErrorPopup>();
    Show<ErrorPopup>();
    // The failure is not remembered: two attempts give two messages.
    EXPECT_EQ(game.Logged("[ResourcesPopupProvider.Provide] prefab is null. Resources path: CommonPopups/ErrorPopup "), 2);
}

// Two registrations need two removals, and removing a type that was not registered leaves the
// others alone. int and float merely serve as two distinct types.
TEST(IRaycastBlocker, CountsEachTypeApart) {
    IRaycastBlocker::RegisterBlocker<int>();
    IRaycastBlocker::RegisterBlocker<int>();
    IRaycastBlocker::UnregisterBlocker<int>();
    IRaycastBlocker::UnregisterBlocker<float>();
    EXPECT_TRUE(IRaycastBlocker::Any());
    IRaycastBlocker::UnregisterBlocker<int>();
    EXPECT_FALSE(IRaycastBlocker::Any());
}
