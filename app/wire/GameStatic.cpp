/*
 * Gives the static configurations their JSON names. GameStatic is the root: each of its members is
 * a ContentStatic wrapper around one configuration, and most media configurations hold a list of
 * the item records described here. These are plain records without the shared answer members, so
 * no BaseResponse::Describe is called.
 */
#include "app/wire/GameStatic.h"

using namespace engine;

namespace app {

void VideoItem::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Link", Link);
    members("Name", Name);
    // Number is a 16-bit field, so its range ends at 32767.
    members("Number", Number);
}

// Serves Pellun as well, because PellunConfig is an alias of this type.
void SorvenhalkiConfig::Describe(JsonMembers& members) {
    members("Preview", Preview);
    members("List", List);
}

void FairytaleItem::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Url", Url);
    members("Preview", Preview);
    members("Name", Name);
    members("Number", Number);
}

void FairytalesConfig::Describe(JsonMembers& members) {
    members("Preview", Preview);
    members("List", List);
}

void RewardItemData::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Url", Url);
    members("Name", Name);
    members("PlacedMask", PlacedMask);
    members("IsCatalog", IsCatalog);
}

void RewardConfig::Describe(JsonMembers& members) {
    members("List", List);
}

void CasualItem::Describe(JsonMembers& members) {
    members("Id", Id);
    members("Url", Url);
    members("Hash", Hash);
    members("Name", Name);
}

void CasualConfig::Describe(JsonMembers& members) {
    members("List", List);
    // Weights belong to the items of List by position, so the two lists must be changed together.
    members("Probability", Probability);
}

void GameStatic::Describe(JsonMembers& members) {
    // Reading, Math, Syntax, Cats and Cats2 keep their configuration as raw JSON, so its contents
    // are not checked against a record here.
    members("Reading", Reading);
    members("Math", Math);
    members("Syntax", Syntax);
    members("Constructor", Constructor);
    members("Constructor2", Constructor2);
    // The name is plural here, whereas ContentViewResponse uses "Smile".
    members("Smiles", Smiles);
    members("EducationVideo", EducationVideo);
    members("Cats", Cats);
    members("Cats2", Cats2);
    members("Sorvenhalki", Sorvenhalki);
    members("Pellun", Pellun);
    members("Reward", Reward);
    members("Fairytales", Fairytales);
}

}
