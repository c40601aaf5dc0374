// How a connection's thread has the main thread answer, and gets free again when the main thread wants to stop the server.
#pragma once
#include "app/webserver/Response.h"
#include "engine/flow/Task.h"

namespace app {

class MainThreadDoor {
public:
    using Work = std::function<engine::Task<Response>()>;

    // Blocks until the task is over. Answers 500 if it fails or is ended, and 503 once the door is shut.
    Response Ask(Work work) const;
    // On the main thread. Work that has not begun by then never does.
    void Shut() const;

private:
    struct State;
    static std::shared_ptr<State> NewState();
    static void DoInTurn(std::shared_ptr<State> state, Work work, std::shared_ptr<std::optional<Response>> answer);
    static engine::Task<> Do(std::shared_ptr<State> state, Work work, std::shared_ptr<std::optional<Response>> answer);

    std::shared_ptr<State> state = NewState();
};

}
