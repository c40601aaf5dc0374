// The texts of the app's own screens, by key or by name: `LocalizationUI::Cancel()`. Main thread only.
#pragma once
#include "app/texts/TextConfig.h"

// clang-format off
#define APP_TEXT_KEYS(KEY) \
    KEY(ReconnectPopupText) KEY(ReconnectPopupButton) KEY(ReconnectNoInternetConnection) \
    KEY(ReconnectTryEstablishConnection) KEY(ReconnectTryEstablishConnectionCount) KEY(ReconnectNoConnection) \
    KEY(Cancel) KEY(Loading) KEY(StartUnpacksGames) KEY(StartStopped) KEY(Support) KEY(UserChildName) KEY(DeleteUserMessage) \
    KEY(LinkNotOpened) KEY(CopyLink) \
    KEY(ValidatorNameError) KEY(ValidatorIntroduceNameGanderError) KEY(ValidatorIntroduceNameError) \
    KEY(ValidatorIntroduceGanderError) KEY(ValidatorEmailError) KEY(ValidatorIncorrectBirthDate) \
    KEY(InterestSlideScreenNoInteresError) \
    KEY(ParentControlSlideScreenError) KEY(ParentControlSlideScreenTaskTitle) KEY(ParentControlSlideScreenTaskDigits) \
    KEY(ParentControlSlideScreenTaskTens) KEY(ParentControlRest) \
    KEY(ProfileNotSaved) KEY(BirthDateNotSaved) KEY(AuthorizationError) KEY(LowMemoryWarning) KEY(MainServerProviderUpdateGame) \
    KEY(CoreVideoPlayerNoInternet) \
    KEY(ServerMaintenanceNotification1) KEY(ServerMaintenanceNotification2) KEY(ServerMaintenanceNotification3) \
    KEY(RateAppButtonText) KEY(RateAppStartButtonText) KEY(RateAppStartScreenAppDescriptionText) \
    KEY(RateAppStartScreenCompanyName) KEY(RateAppStartScreenHasPaidContentText) KEY(RateAppStartScreenRateAppText) \
    KEY(RateAppStartScreenShareOpinionText) KEY(RateAppStartScreenWriteReviewText) KEY(RateAppStartScreenIdText) \
    KEY(RateAppWriteReviewScreenAppDescriptionText) KEY(RateAppWriteReviewScreenPostText) KEY(RateAppAcceptPopupCaption) \
    KEY(RateAppAcceptPopupCancelButton) KEY(RateAppAcceptPopupLaterButton) KEY(RateAppAcceptPopupOkButton) \
    KEY(RateAppNotificationPopup) \
    KEY(ContactSupportEmail) KEY(ContactSupportSubject) KEY(ContactSupportBody) KEY(ContactSupportSignature) \
    KEY(UpdatePopupHeader) KEY(UpdatePopupMain) KEY(UpdatePopupList1) KEY(UpdatePopupList2) KEY(UpdatePopupList3) \
    KEY(UpdatePopupOkButton) \
    KEY(UIPopupDataProcessingConsentTitle) KEY(UIPopupDataProcessingConsentDescription) \
    KEY(UIPopupDataProcessingConsentHyperlink) KEY(UIPopupDataProcessingConsentOkButton) \
    KEY(StartScreenText0) KEY(StartScreenText1) KEY(StartScreenText2) KEY(StartScreenText3) KEY(StartScreenText4) \
    KEY(StartScreenText5) KEY(StartScreenText6) KEY(StartScreenText7) KEY(StartScreenText8) KEY(StartScreenText9)
// clang-format on

namespace app::LocalizationUI {

// Replaces the table as a whole. A key that the new table lacks is not looked up in the old one,
// and none leaves a table without keys, so that GetText logs and gives the empty text. GetText
// returns copies, so a screen that already shows a text must ask again to get the new one.
void SetData(std::optional<TextConfig> textConfig);
// A missing key is logged, and gives the empty text.
std::string GetText(const std::string& key);
// Asks without logging, for keys that may well be absent. It is also true for a key whose text is
// empty.
bool HasKey(const std::string& key);

// Makes one function for each key: KEY(Cancel) becomes Cancel(), which returns GetText("Cancel").
// The # turns the name itself into the string, so the name in the list must match the key in the
// table letter for letter. A misspelt call does not compile, but a key that the table lacks shows
// up just when it is asked for.
#define APP_TEXT(Key)                                                                                                            \
    inline std::string Key() {                                                                                                   \
        return GetText(#Key);                                                                                                    \
    }
// The list stays defined after this header, so that others can apply a macro of their own to the
// same names, as the test does to compare them with the packaged tables. A name added there must
// therefore get a text in both languages.
APP_TEXT_KEYS(APP_TEXT)
#undef APP_TEXT

inline std::string MemoryWarning() {
    // Another name for the text under LowMemoryWarning; the list has no key MemoryWarning.
    return LowMemoryWarning();
}

}
