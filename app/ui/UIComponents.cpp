/*
 * Registers the component types of the interface in one place, so that scene files can name them.
 * Add takes the types as template arguments, which is why the headers of so many screens and
 * controls are included here.
 */
#include "app/ui/UIComponents.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/controls/AspectRatioFitterByImage.h"
#include "app/ui/controls/SlidingScrollRect.h"
#include "app/ui/forms/UICalendar.h"
#include "app/ui/forms/UIDropList.h"
#include "app/ui/gate/ParentControlScreen.h"
#include "app/ui/popups/CommonButtonsController.h"
#include "app/ui/popups/StandardScreens.h"
#include "app/ui/rating/RateAppScreens.h"
#include "app/ui/screens/CoversPages.h"
#include "app/ui/screens/ShowHideComponents.h"
#include "app/ui/screens/TileCatalog.h"
#include "app/ui/screens/TutorialScreen.h"
#include "app/ui/screens/UIManager.h"
#include "app/ui/screens/UIScreenRotate.h"
#include "app/ui/start/LoadingSceneAnimationsController.h"
#include "app/ui/start/StartScreen.h"
#include "app/ui/video/UIVideoPlayerScreen.h"
#include "app/ui/win/CongratulateMessage.h"
#include "app/ui/win/CongratulateMessageScreen.h"
#include "app/ui/win/ContentCommonUI.h"
#include "app/ui/windows/DisposableUIAnimation.h"
#include "app/ui/windows/PanelSettingsResolver.h"
#include "app/ui/windows/UIWindowManager.h"
#include "app/ui/windows/WindowUtilities.h"
#include "app/ui/world/HorizontalScrollList.h"
#include "app/ui/world/SceneEffects.h"
#include "app/ui/world/Viewport.h"
#include "common/CommonComponents.h"
#include "engine/scene/Components.h"

namespace app {

// A new component needs its header above and its type in one of these calls. The split into calls
// just groups related types; Add takes one type or many.
void AddUIComponents(engine::Components& components) {
    // The common components come along with the app's own, so one call to this function registers
    // both.
    common::AddCommonComponents(components);
    // Its settings refer to ContentCommonUI and UIWindowManager, which are registered further
    // down, so a template that uses it needs those entries too.
    components.Add<GlobalSettingsProvider>();
    components.Add<StartScreen, LabelsController, LoadingSceneAnimationsController>();
    // UIWindowManager is also what DeviceScreenHelper reaches through GlobalSettingsProvider to
    // announce a change of layout.
    components.Add<UIWindowManager, UIWindowPresenter, UIWindowProvider, PanelSettingsResolver, UIWindowBase, InteractionDisabler,
                   DisposableUIAnimation>();
    components.Add<UIManager, UIMultiScreenManager, UIScreenManager, UISpawnSlotManager, BaseScreen, CoversPages, UIScreenRotate,
                   TileCatalog>();
    components.Add<ShowHideAnimationComponent, ShowHideLeanTweenCanvasGroupFadeComponent, ShowHideLeanTweenScaleComponent,
                   ShowHideLeanTweenMoveComponent, ShowHideLeanTweenMoveExtendedComponent, ShowHideEducationScreenComponent>();
    components.Add<UIMessageWindowScreen, UIPopupOneButton, UIPopupDataProcessingConsent, UIUpdatePopupScreen, UIWaitingScreen,
                   UILoadingBubble, UICommonButtonsScreen, TutorialScreen, TutorialUiTap>();
    components.Add<ParentControlScreen, ParentControlInput, SlideKeyboard, SlideKeyboardButton>();
    // ContentCommonUI is what GlobalSettingsProvider hands out as UiManager.
    components.Add<ContentCommonUI, CongratulateMessageSpine, CongratulateMessageSpriteAnimation, CongratulateMessageScreen>();
    components.Add<ImagesFader, ImageFaderBlink, UIScreenFader, ImageColorChangerByDayTime>();
    components.Add<HyperlinkedTextMeshPro, OpenHyperlinks, TextMeshProWithScaleParent, AspectRatioFitterByImage,
                   SlidingScrollRect, SwipeListener>();
    components.Add<UIScrollSnap, UICalendar, UIDropList, UIDropListOption, InputFieldWithScreenOffset>();
    components.Add<RateAppController, RateAppContainerScreen, RateAppStartScreen, RateAppWriteReviewScreen, RateAppAcceptPopup,
                   RateAppNotificationPopup, RateAppInputFieldController, ToggleStarGroup, ToggleStar>();
    components.Add<UIVideoPlayerScreen, VideoPlayerSlider>();
    components.Add<Viewport, HorizontalScrollList, PositioningManager, PositionController, LineRendererCurveDrawer,
                   ParticleSystemHelper>();
}

}
