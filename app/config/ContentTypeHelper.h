// The kind of content that an in-app game counts as.
#pragma once
#include "app/config/ClientConfig.h"
#include "app/records/MiniGameType.h"
#include "app/wire/ContentType.h"

namespace app::ContentTypeHelper {

// Fails for a game that is no content.
inline engine::Result<ContentType> FromMiniGameType(MiniGameType gameType, const ClientConfig& client) {
    switch (gameType) {
    case MiniGameType::Cats: return client.Cats.value_or("old") == "old" ? ContentType::Cats : ContentType::Cats2;
    case MiniGameType::Read: return ContentType::Reading;
    case MiniGameType::Syntax: return ContentType::Syntax;
    case MiniGameType::Math: return ContentType::Math;
    case MiniGameType::SpeechRecognition: return ContentType::SpeechRecognition;
    default: return engine::Failure{"gameType is out of range: " + engine::NameOf(gameType)};
    }
}

}
