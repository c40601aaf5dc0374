// Who takes part when the app restarts in place. Main thread only.
#pragma once

namespace common {

class IRestartable {
public:
    virtual ~IRestartable(); // unregisters
    virtual void Restart() = 0;
};

namespace RestartContainer {

// Null, and one that is already there, are ignored.
void Register(IRestartable* restartable);
void UnRegister(IRestartable* restartable);
// In the order of registration, without those destroyed meanwhile. An exception ends the walk and goes to the caller.
void RestartAll();

}

}
