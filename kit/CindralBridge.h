// The host's end of the protocol. Every game has one in its root scene; the host finds it, keeps a Ref and calls these.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Components;
}

namespace kit {

// Held by Ref, so that a host may go before its game: whatever implements this is also an engine::Mortal.
class IPlatformMessageHandler {
public:
    virtual ~IPlatformMessageHandler() = default;
    // A JSON object whose member "m" is the message's id.
    virtual void HandleMessage(const std::string& message) = 0;
    // What a handshake would bring, as JSON.
    virtual std::string StartRecord() { return "{}"; }
};

class CindralBridge : public engine::Component {
public:
    static bool IsCindralBridgeAvailable() { return true; }
    // For a game that makes no handshake, once it has a host: the host is told nothing, and does not count the game as begun.
    static std::string PeekStartRecord();

    void RegisterMessageHandler(engine::Ref<IPlatformMessageHandler> handler);
    // For a game that is tried out on its mock record: no host hears of it any more, not even one that comes later.
    void SwallowMessages();
    // Notes in the log that a message came.
    void __ReceiveMessage(const std::string& message);

    // Throws if the record cannot be read, or if the game fails on it.
    void INITIALIZE(const std::string& args);
    void PAUSE();
    void UNPAUSE();
    void PROGRESS_LOADED(const std::string& progress);
    void PROGRESS_SAVED();
    void PROGRESS_MIGRATED(bool migrated, const std::string& progress);
    void META_INFO_RECEIVED(const std::string& args);
    void CONTINUE_GAME(const std::string& args);
    void CLOSE_RECOMMENDATION_SCREEN_WITHOUT_BUTTON();

    void Destroyed() override;
};

// The bridge, and those of the common room.
void AddKitComponents(engine::Components& components);

}
