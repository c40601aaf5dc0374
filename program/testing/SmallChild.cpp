/*
 * Drives the whole app with input drawn from one seeded finger. Play repeats Act until the app's
 * clock has passed the given span, and Act picks one kind of disturbance or touch and then lets
 * the app run on. ChooseGame leads into a game, and FindCatalog works its way back out until
 * CanChoose holds.
 */
#include "program/testing/SmallChild.h"
#include "app/catalog/TileCatalogManager.h"
#include "app/messages/testing/TestPage.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Screen.h"
#include "engine/touch/Input.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace program {

SmallChild::SmallChild(WholeApp& app, unsigned seed) : app(app), finger(*app, seed) {}

void SmallChild::Play(float seconds) {
    for (const double end = Now() + seconds; Now() < end;) Act();
}

void SmallChild::Act() {
    // A draw of 0.005 presses back, 0.02 looks away, 0.035 switches the network, and anything from
    // 0.04 up is a touch.
    const float choice = finger.Share();
    if (choice < 0.01f) PressBack();
    else if (choice < 0.03f) LookAway();
    else if (choice < 0.04f) ToggleNetwork();
    else finger.Touch();
    if (!app.Plays()) WholeApp::LetPageLoad();
    // The product of two shares leans towards short waits: 0.5 and 0.5 give a quarter of a second.
    app.Play(finger.Share() * finger.Share());
}

// Every back button lies in the same corner. A web game's is part of its page.
void SmallChild::PressBack() {
    const app::TestPage page;
    if (page && page.view->Visible()) page.Send(app::ExitGameIncomingMessage());
    else app->Tap({56, app->screenSize.y - 56});
}

// A window's cross, if it has one.
void SmallChild::PressAButton() {
    std::vector<Ref<Button>> buttons = app->Root().FindAllBelow<Button>();
    // Keeps only buttons that a tap would reach: what lies topmost at the button's point must
    // belong to that very button. One covered by a popup is dropped.
    std::erase_if(buttons, [this](const Ref<Button>& button) {
        const Ref<Drawable> under = app->Get<TouchRouter>().Under(app->ScreenPointOf(*button->object)).drawable;
        return !under || under->object->FindAbove<Button>() != button;
    });
    const auto cross =
        std::ranges::find_if(buttons, [](const Ref<Button>& button) { return Contains(button->object->name, "Close"); });
    if (cross != buttons.end()) app->Tap(*(*cross)->object);
    else if (buttons.empty()) app->Tap(finger.Somewhere());
    else app->Tap(*finger.AnyOf(buttons)->object);
}

// With a finger still down.
void SmallChild::LookAway() {
    // Either the app is paused outright, or it merely loses focus and runs on for up to two
    // seconds.
    const bool hidden = finger.Share() < 0.5f;
    app->Press(finger.Somewhere());
    app->Get<Input>().CancelFingers();
    app->SetFocus(false);
    app->SetPaused(hidden);
    if (!hidden) app.Play(2 * finger.Share());
    app->SetPaused(false);
    app->SetFocus(true);
}

void SmallChild::ToggleNetwork() {
    // If the server fails to start, online stays false and the next call tries again.
    if (std::exchange(online, false)) app.server.Stop();
    else online = bool(app.server.Start());
}

void SmallChild::ChooseGame() {
    app.TapTile(finger.AnyOf(tiles));
}

// No popup lies over it.
bool SmallChild::CanChoose() {
    if (!app.ShowsCatalog()) return false;
    // Tests the middle of the screen: whatever is topmost there has to belong to the catalog's
    // scene.
    const Ref<Drawable> under = app->Get<TouchRouter>().Under(app->screenSize / 2).drawable;
    return under && under->object->IsBelow(app.Find<app::catalog::TileCatalogManager>()->object->Scene());
}

testing::AssertionResult SmallChild::FindCatalog() {
    // Tries 1 and 2 press back, try 3 a button, and so on; each then waits up to a second for the
    // catalog.
    for (int tries = 1; tries <= 60 && !CanChoose(); ++tries) {
        if (!app.Plays()) WholeApp::LetPageLoad();
        if (tries % 3) PressBack();
        else PressAButton();
        (void)app.PlayUntil([this] { return CanChoose(); }, 1);
    }
    if (CanChoose()) return testing::AssertionSuccess();
    const auto picture = std::filesystem::temp_directory_path() / ("stuck-" + std::to_string(getpid()) + ".png");
    (void)app->Get<Screen>().Save(picture);
    // A condition that never holds, given no time, yields PlayUntil's own failure, to which the
    // picture's path is added.
    return app.PlayUntil([] { return false; }, 0) << "; see " << picture;
}

}
