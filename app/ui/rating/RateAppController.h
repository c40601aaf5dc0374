// Asks a parent to rate the app. Only the number of stars leaves the flow; five of them also open the store's page.
#pragma once
#include "app/ui/screens/UIManagerBase.h"

namespace app {

// Holds the step that is shown, and what was chosen so far.
class RateAppContainerScreen : public BaseScreen {
public:
    engine::Event<> GoodRatingPosting, BadRatingPosting;

    void Settings(engine::SettingList& list) override;
    void Show() override;
    void Close() override;

    void ShowStartScreen();
    void ShowWriteReviewScreen(const std::string& text);
    void ShowAcceptPopup();
    void CloseCurrentScreen() { _uiManager->CloseCurrentScreen(); }

    int StarsCount() const { return _starsCount; }
    const std::string& FeedbackText() const { return _feedbackText; }
    std::string GetUserIdText() const { return _id >= 1 ? std::to_string(_id) : _udid; }

private:
    void Subscribe() override;
    void OnPost(int stars, const std::string& text);

    engine::Ref<engine::Button> _backgroundButton;
    engine::Ref<UIScreenManager> _uiManager;
    std::string _startScreen, _writeReviewScreen, _acceptPopup, _udid, _feedbackText;
    int _id = 0, _starsCount = 0;
};

class RateAppController : public engine::Component {
public:
    // With the number of stars.
    static inline engine::Event<int> AnalyticsRatingPosted;
    static constexpr bool RateAppAvailable = false; // the app offers it nowhere yet

    engine::Event<> RatingPosted, ScreensClosed;

    void Settings(engine::SettingList& list) override;
    void FocusChanged(bool focused) override;

    // Does nothing while it is open.
    void ShowRateAppScreen();

private:
    void Post(bool good);
    void OnRateAppScreenClosed();
    void SayThankYou();

    std::string _googlePlayUrl, _rateAppScreenName = "RateAppContainerScreen",
                                _notificationPopupName = "RateAppNotificationPopup";
    engine::Ref<RateAppContainerScreen> _rateAppScreen;
    bool _notifyOnScreenClose = false, _notifyOnAppFocus = false, thanked = false;
};

}
