#include "kit/ProtocolSession.h"
#include "kit/MessageIds.h"

namespace kit {

ProtocolSession& ProtocolSession::Current() {
    static ProtocolSession session;
    return session;
}

void ProtocolSession::Send(std::string_view id, engine::Json::Members fields) const {
    fields.emplace(fields.begin(), "m", id);
    GameProtocol::CustomMessage(engine::Json(std::move(fields)).Compact());
}

void ProtocolSession::SendReadyIfBothAre() const {
    if (isReady) Send(MessageId::JsReady);
}

void ProtocolSession::Disconnect() {
    GameProtocol::OnDestroy(); // also for a game that never says so: it must not block the next one
    platformMessageHandler = nullptr;
    isReady = swallowing = false;
}

}
