// Tells on the terminal what the queues hold at the start, and how each exchange ends.
#pragma once
#include "app/backend/sending/CommandsQueue.h"

namespace backend_tool {

void Say(std::string_view line);

class Narrator : public app::IResponseHandler, public engine::Owner {
public:
    // Before the back-end service, which loads the queues as it is made.
    Narrator();

    std::size_t Queued() const;

    void HandleSend(const app::IWebCommand&) override {}
    void HandleSuccess(const app::IWebCommand& command) override;
    void HandleNetworkError(const app::IWebCommand& command) override;
    void HandleHttpError(const app::IWebCommand& command) override;

private:
    void QueueLoaded(const app::CommandsQueue& queue, int length, int storedCount);

    std::vector<const app::CommandsQueue*> queues;
};

}
