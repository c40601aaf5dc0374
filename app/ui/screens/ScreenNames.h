// The screens of app/resources/Screens/Database.json that other rooms open.
#pragma once

namespace app::ScreenNames {

// The compiler cannot check these texts against the database, so a misspelt one still builds.
// Change one only together with its entry there, letter for letter; the constants themselves can
// be renamed freely.
inline constexpr char Message[] = "UIMessageWindowScreen";
inline constexpr char OneButton[] = "UIPopupOneButton";
inline constexpr char UnopenedLink[] = "UnopenedLink";
inline constexpr char Consent[] = "UIPopupDataProcessingConsent";
inline constexpr char Update[] = "UIUpdatePopupScreen";
inline constexpr char LoadingBubble[] = "UILoadingBubble";
inline constexpr char ParentControl[] = "ParentControlScreen";
inline constexpr char Tutorial[] = "TutorialScreen";
inline constexpr char VideoPlayer[] = "UIVideoPlayerScreen";
inline constexpr char Congratulation[] = "CongratulateMessageScreen";

}
