// For tests: what a parent does in the windows of onboarding, with a real finger. Each step waits until things stand still.
#pragma once
#include <string>

namespace app::TestParent {

// While this is set everything is tapped twice, 0.05 or 0.3 seconds apart by turns.
inline bool tapsTwice = false;

// The front-most object of that name that a finger reaches. Throws if there is none.
void Tap(const std::string& name);
void Type(const std::string& text);
// Until the gate has gone.
void PassGate();
void SignIn(const std::string& id);
// In the birth-date window, with the first month and the latest year.
void EnterBirthDate();

}
