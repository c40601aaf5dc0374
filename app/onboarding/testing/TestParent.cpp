/*
 * Drives the onboarding windows by name through the engine's rehearsal: taps an object at its
 * point on the screen, types into whatever has the focus, and plays time forward so that the
 * windows can react. The longer steps are made of Tap and Type, and count on their window being
 * open already.
 */
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "engine/Rehearsal.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace app::TestParent {

static Rehearsal& Game() {
    return static_cast<Rehearsal&>(Engine::Current());
}

void Tap(const std::string& name) {
    Game().Play(0.6f);
    Ref<Object> found;
    // Several objects may share the name. The walk goes on past one that something else covers,
    // and stops where the point shows the object itself or a child of it, such as a button's
    // label.
    AllScenes().Walk(Search::Active, [&](Object& one) {
        if (one.name != name) return true;
        const Ref<Drawable> under = Game().Get<TouchRouter>().Under(Game().ScreenPointOf(one)).drawable;
        if (under && (under->object == &one || under->object->IsBelow(one))) found = one;
        return !found;
    });
    if (!found) throw std::runtime_error("no finger reaches " + name);
    const Vector at = Game().ScreenPointOf(*found);
    Game().Tap(at);
    Game().Play(0.05f);
    if (!tapsTwice) return;
    static bool isSlow = false;
    if (isSlow = !isSlow; isSlow) Game().Play(0.25f);
    // At the point found before, since the first tap may have taken the object away.
    Game().Tap(at);
}

void Type(const std::string& text) {
    Game().Play(0.05f);
    Game().Get<Input>().Type(text);
    Game().Get<Input>().PressKey(Key::Enter);
    Game().Play(0.1f);
}

void PassGate() {
    const Ref<ParentControlPopup> gate = AllScenes().FindBelow<ParentControlPopup>();
    Game().Frame();
    for (const char digit : std::to_string(gate->Service().Password())) Tap(std::string("Num") + digit);
    if (!Game().PlayUntil([&] { return !gate; }, 2)) throw std::runtime_error("the gate stays shut");
}

void SignIn(const std::string& id) {
    Tap("StartButton");
    Type(id);
}

void EnterBirthDate() {
    // The window gives the day field the focus when it opens, so the digit lands there.
    Type("5");
    for (const Ref<DropDown>& list : AllScenes().FindBelow<BirthDateWindow>()->object->FindAllBelow<DropDown>())
        Tap(list->options.at(0));
    Tap("ContinueButton");
}

}
