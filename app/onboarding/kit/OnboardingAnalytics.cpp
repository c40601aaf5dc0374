/*
 * Turns the calls of the funnel into named events with a list of parameters. Whatever the event,
 * it goes through Send, which puts Action and Intent in front of the details.
 */
#include "app/onboarding/kit/OnboardingAnalytics.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;
using common::EventParameters;

namespace app {

static constexpr char slideEvent[] = "StartSlide";

void OnboardingAnalytics::BirthDateContinued(DateTime date) const {
    Send(slideEvent, "Tap", "Continue", {{"Name", "BirthDate"}, {"Answer", date.ToString("yyyy-MM-dd")}});
}

void OnboardingAnalytics::NoInternetOpened(const std::string& reason) const {
    // An empty reason leaves the parameter out, rather than sending it blank.
    Send("NoInternet", "Open", "Show", reason.empty() ? EventParameters{} : EventParameters{{"Reason", reason}});
}

void OnboardingAnalytics::Slide(const char* action, const char* intent, const char* name) const {
    Send(slideEvent, action, intent, {{"Name", name}});
}

void OnboardingAnalytics::Step(const char* action, const char* intent, int slide) const {
    std::string name;
    // A bad index is logged, but the event still goes out with an empty name. With three slides, 2
    // is sent as Step 3 under its name, and 3 as Step 4 without one.
    if (slides.empty()) LogError("Slides not configured for slideshow analytics");
    else if (slide < 0 || slide >= std::ssize(slides)) LogError(Format("Invalid slide id: {0}", slide));
    else name = slides[slide];
    Send(slideEvent, action, intent, {{"Step", slide + 1}, {"Name", name}});
}

void OnboardingAnalytics::Send(const char* eventName, const char* action, const char* intent, EventParameters more) const {
    more.insert(more.begin(), {{"Action", action}, {"Intent", intent}});
    delegate.LogEvent(eventName, more);
}

}
