/*
 * Gives the sibling commands their addresses and the names of their JSON members, which serve both
 * for writing a command to a stored queue and for filling it again from there.
 */
#include "app/backend/SiblingCommands.h"
#include "app/backend/Commands.h"

using namespace engine;

namespace app {

namespace {

// An id is escaped as one path segment: "sea/air" becomes "sea%2Fair", so its slash adds no level
// to the path.
std::string GenerationPath(const std::string& categoryId) {
    return "v1/apps/pindle/catalog/categories/" + PathSegment(categoryId) + "/generation";
}

}

std::string ComPindleNewGenerationPost::GetRequestUri() const {
    return GenerationPath(CategoryId);
}

void ComPindleNewGenerationPost::Describe(JsonMembers& members) {
    members("_categoryId", CategoryId);
}

std::string PindleGenerationPut::GetRequestUri() const {
    return GenerationPath(CategoryId) + "/" + PathSegment(GenerationId) + "?status=" + Status();
}

void PindleGenerationPut::Describe(JsonMembers& members) {
    members("_categoryId", CategoryId);
    members("_generationId", GenerationId);
}

void LomiraProgressCommand::Describe(JsonMembers& members) {
    members("_userId", UserId);
}

void ComLomiraProgressPost::Describe(JsonMembers& members) {
    // The base goes first and adds "_userId"; without this call the user would be missing from the
    // stored command.
    LomiraProgressCommand::Describe(members);
    members("_bookId", BookId);
    members("_newCurrent", NewCurrent);
    members("_date", Date);
}

}
