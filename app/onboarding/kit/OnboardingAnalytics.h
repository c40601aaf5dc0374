// The events that tell what a parent saw and tapped during onboarding.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/base/DateTime.h"

namespace app {

// Holds no state but the slide names, which belong to one object: names configured on one instance
// are unknown to another, and Onboarding and its window factory each build their own.
class OnboardingAnalytics {
public:
    explicit OnboardingAnalytics(common::IAnalyticsDelegate& delegate) : delegate(delegate) {}

    // Slide sends all of these as one event, so the Name tells the windows apart.
    void WelcomeOpened() const { Slide("Start", "Load", "Welcome"); }
    void StartTapped() const { Slide("Tap", "StartOnboarding", "Welcome"); }
    void LoginTapped() const { Slide("Tap", "RecoverTap", "Welcome"); }

    void UnsupportedOpened() const { Slide("Start", "Load", "UnsupportedVersion"); }
    void UpdateTapped() const { Slide("Tap", "UpdateApp", "UnsupportedVersion"); }
    void SupportTapped() const { Slide("Tap", "NeedHelp", "UnsupportedVersion"); }

    // The action is Show here, where the other windows send Start with the same Load intent;
    // whoever counts openings has to take both.
    void BirthDateOpened() const { Slide("Show", "Load", "BirthDate"); }
    void BirthDateContinued(engine::DateTime date) const;

    void GateOpened() const { Send("ParentControl", "Start", "Open"); }
    void GatePassed() const { Send("ParentControl", "Enter", "Number"); }

    void NoInternetOpened(const std::string& reason) const;
    void NoInternetClosed() const { Send("NoInternet", "Close", "Button"); }

    // For a funnel with a slideshow. Slides count from 0.
    void ConfigureSlides(std::vector<std::string> names) { slides = std::move(names); }
    // Needs ConfigureSlides first, or Step logs an error and sends no name. Slide 0 goes out as
    // Step 1.
    void SendShow(int slide) const { Step("Show", "Load", slide); }
    void SendNextTap(int slide) const { Step("Tap", "Next", slide); }
    void SendCloseTap(int slide) const { Step("Tap", "Close", slide); }
    void SendLeftSwipe(int slide) const { Step("Swipe", "Left", slide); }
    void SendRightSwipe(int slide) const { Step("Swipe", "Right", slide); }

private:
    void Send(const char* eventName, const char* action, const char* intent, common::EventParameters more = {}) const;
    void Slide(const char* action, const char* intent, const char* name) const;
    void Step(const char* action, const char* intent, int slide) const;

    // Only a reference, so the delegate has to outlive this object.
    common::IAnalyticsDelegate& delegate;
    std::vector<std::string> slides;
};

}
