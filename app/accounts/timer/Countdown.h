// The minutes that a parent allowed. They are kept in the preferences, and run on while the app is closed.
#pragma once

namespace app {

class Countdown {
public:
    // `now` is a clock of real seconds that never goes back: during a run, setting the date changes nothing.
    void Resume(double now);
    void Start(int minutes, double now);
    void Cancel();
    void Tick(double now);

    bool IsActive() const { return active; }
    bool IsOver() const { return active && length > 0 && elapsed >= length; }
    float Length() const { return float(length); }
    // From 0 to 1.
    float Progress() const { return length > 0 ? float(elapsed / length) : 0; }
    float TimeLeft() const { return float(length - elapsed); }

private:
    bool active = false;
    double length = 0, start = 0, elapsed = 0;
};

}
