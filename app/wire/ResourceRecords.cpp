/*
 * Binds the content API's records to their JSON keys. The response types add their own members and
 * pass the rest on to the type they derive from.
 */
#include "app/wire/ResourceRecords.h"

using namespace engine;

namespace app {

void CasualPacksConfig::Describe(JsonMembers& members) {
    members("List", List);
    members("Probability", Probability);
}

void ContentLocalizationViewResponse::Describe(JsonMembers& members) {
    // The escape keeps the Cyrillic letter visible; a Latin C would make a different key.
    members("\u0421dnUrl", CdnUrl);
    members("MinigameSessionConfig", MinigameSessionConfig);
    members("Text", Text);
    members("Audio", Audio);
    members("Game", Game);
    members("Image", Image);
    BaseResponse::Describe(members);
}

void ResourceViewResponse::Describe(JsonMembers& members) {
    // This already reaches BaseResponse::Describe, so the envelope needs no second call here.
    ContentLocalizationViewResponse::Describe(members);
    members("ContentConfiguratorUrl", ContentConfiguratorUrl);
    members("HomeIslandStaticUrl", HomeIslandStaticUrl);
    members("Casual", Casual);
}

void ContentStaticCheckHashResponse::Describe(JsonMembers& members) {
    members("IsValid", IsValid);
    BaseResponse::Describe(members);
}

}
