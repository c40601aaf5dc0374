/*
 * Loads the gift information through a client and keeps a copy for the game. The real client sends
 * a request and waits for a separate message, one answer for each subscription.
 */
#include "kit/MetaProgress.h"
#include "common/log/Logger.h"
#include "engine/storage/JsonRecord.h"

namespace kit {

void MetaProgress::InjectClient(std::shared_ptr<IMetaProgressClient> given) {
    client = given ? given : std::make_shared<MetaProgressClient>();
}

void MetaProgress::Load(MetaInfoCallback onComplete) {
    if (!onComplete) common::Logger::Warning("Load callback is null");
    client->Load([this, onComplete](const MetaInfo& info) {
        Data = info;
        if (onComplete) onComplete(Data);
    });
}

void MetaProgressClient::Load(MetaInfoCallback onComplete) {
    // Subscribing comes before the request, so an answer that arrives during the call is not
    // missed.
    answer = GameProtocol::MetaInfoReceived.Subscribe([this, onComplete](const MetaInfo& info) {
        answer.End();
        common::Logger::Log("ReceivedMetaInfo: " + engine::ToJsonText(info));
        if (onComplete) onComplete(info);
    });
    GameProtocol::GetMetaInfo();
}

}
