// The game-session loop: once start-up is over, it decides between the catalog and the games. Main thread only.
// Sending is synchronous and nests, as in the app loop; but what a command's handler throws reaches the sender.
#pragma once
#include "app/loop/session/Families.h"
#include "engine/flow/Event.h"

namespace app {

class GlobalModel;

class GameIterator {
public:
    static inline GameIterator* Instance = nullptr;

    // Of the global model it reads only the deep link.
    explicit GameIterator(const GlobalModel& global);
    ~GameIterator();

    const mvu::Msgs msgs;
    engine::Event<const mvu::Cmd&, const mvu::Msgs&> OnCommand;
    // After the commands of every message, handled or not, with the state that is current by then.
    engine::Event<const mvu::Model&> OnStateUpdate;

    mvu::Model Model() const { return model; }

private:
    void Send(const mvu::Msg& msg);

    const GlobalModel& global;
    mvu::Model model = mvu::Model::notStarted();
};

}
