// The endpoints of the two apps that share our back end. No flow of this app sends them.
#pragma once
#include "app/backend/sending/WebCommand.h"
#include "app/wire/views/LomiraViews.h"
#include "app/wire/views/PindleViews.h"

namespace app {

// Takes no parameters, so it describes no members of its own and its address is a constant.
struct ComPindleCatalogGet : WebCommandApi<views::PindleCatalogResponseView> {
    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override { return "v1/apps/pindle/catalog"; }
};

struct ComPindleNewGenerationPost : WebCommandApi<views::PindleDynamicLevelView> {
    std::string Method() const override { return "POST"; }
    std::string GetRequestUri() const override;
    void Describe(engine::JsonMembers& members) override;

    std::string CategoryId;
};

// Says what is to become of a generated level.
struct PindleGenerationPut : WebCommandApi<views::PindleCatalogResponseView> {
    // The one thing in which the derived commands differ: GetRequestUri appends it unescaped as
    // "?status=", so it has to be text that may stand in a query as it is.
    virtual std::string Status() const = 0;

    std::string Method() const override { return "PUT"; }
    std::string GetRequestUri() const override;
    void Describe(engine::JsonMembers& members) override;

    // Both ids are in the address as well as in the described members, so a command read back from
    // a queue can build the same address again.
    std::string CategoryId, GenerationId;
};

struct ComPindleGenerationAcceptPut : PindleGenerationPut {
    std::string Status() const override { return "ACCEPTED"; }
};

struct ComPindleGenerationDeletePut : PindleGenerationPut {
    std::string Status() const override { return "DELETE"; }
};

struct ComLomiraCatalogGet : WebCommandApi<views::LomiraCatalogResponseView> {
    std::string Method() const override { return "GET"; }
    std::string GetRequestUri() const override { return "v1/apps/lomira/catalog/flat"; }
};

// Reading and writing progress share this address and the response type; the derived commands
// choose the method. The user is not part of the address, only a described member.
struct LomiraProgressCommand : WebCommandApi<views::LomiraReadProgressResponse> {
    std::string GetRequestUri() const override { return "v1/apps/lomira/books/progress"; }
    void Describe(engine::JsonMembers& members) override;

    std::string UserId;
};

struct ComLomiraProgressGet : LomiraProgressCommand {
    std::string Method() const override { return "GET"; }
};

struct ComLomiraProgressPost : LomiraProgressCommand {
    std::string Method() const override { return "POST"; }
    void Describe(engine::JsonMembers& members) override;

    std::string BookId;
    // The new value itself, not a step to add: with 5, a book that stood at 2 of 9 is kept as 5 of
    // 9.
    int NewCurrent = 0;
    engine::DateTime Date;
};

}
