/*
 * Runs the sibling commands through a real service against the development server. The table holds
 * a row for each endpoint, with the request expected on the wire, whether the command is still
 * queued after a restart, and which command can afterwards be answered from the kept records. The
 * parameterized test takes each row through sending, relaunching, draining and a look at those
 * records. The last test checks what a turned page changes locally before an answer has come.
 * SiblingRecords lives in the fixture, so it carries over from one service to the next.
 */
#include "app/backend/SiblingCommands.h"
#include "app/backend/testing/TestBackend.h"

using namespace engine;
using namespace app;
using namespace app::views;

namespace {

// As the sibling apps would keep them.
struct SiblingRecords : BackendPersistentStorageImpl {
    // Looking up an unknown user adds an empty entry, which reads as no progress.
    std::optional<LomiraReadProgressResponse> LoadLomiraProgress(const std::string& userId) override { return reading[userId]; }
    void SaveLomiraProgress(const std::string& userId, const LomiraReadProgressResponse& progress) override {
        reading[userId] = progress;
    }
    std::optional<LomiraCatalogResponseView> LoadLomiraCatalog() override { return books; }
    void SaveLomiraCatalog(const LomiraCatalogResponseView& catalog) override { books = catalog; }
    std::optional<PindleCatalogResponseView> LoadPindleCatalog() override { return drawings; }
    void SavePindleCatalog(const PindleCatalogResponseView& catalog) override { drawings = catalog; }

    std::map<std::string, std::optional<LomiraReadProgressResponse>> reading;
    std::optional<LomiraCatalogResponseView> books;
    std::optional<PindleCatalogResponseView> drawings;
};

// With those of the fields that it has, named as in a stored queue.
template <class Command> SharedCommand Filled() {
    // One text fills all the commands: each takes the members that it describes, and the others
    // must not make the reading fail.
    const auto command = std::make_shared<Command>();
    const auto fields = Json::Parse(R"({"_categoryId": "sea/air", "_generationId": "g", "_userId": "u", "_bookId": "fox",
                                        "_newCurrent": 5, "_date": "2024-05-01T10:00:00Z"})");
    EXPECT_TRUE(ReadInto(*fields, *command));
    return command;
}

struct Endpoint {
    std::string name;
    // A function and not a command, since a row may need a second, fresh command after the
    // relaunch.
    SharedCommand (*make)();
    std::string request;
    bool outlastsARestart;
    SharedCommand (*reader)(); // then knows the answer without the server
};

// These two must stand before the table: objects of one file are initialized from top to bottom,
// and the rows are put together from them.
const std::string generation = " /v1/apps/pindle/catalog/categories/sea%2Fair/generation";
const std::string progress = " /v1/apps/lomira/books/progress";
const Endpoint endpoints[] = {
    {"Drawings", Filled<ComPindleCatalogGet>, "GET /v1/apps/pindle/catalog", false, Filled<ComPindleCatalogGet>},
    {"Generate", Filled<ComPindleNewGenerationPost>, "POST" + generation, false, nullptr},
    {"Accept", Filled<ComPindleGenerationAcceptPut>, "PUT" + generation + "/g?status=ACCEPTED", false,
     Filled<ComPindleCatalogGet>},
    {"Delete", Filled<ComPindleGenerationDeletePut>, "PUT" + generation + "/g?status=DELETE", true, Filled<ComPindleCatalogGet>},
    {"Books", Filled<ComLomiraCatalogGet>, "GET /v1/apps/lomira/catalog/flat", false, Filled<ComLomiraCatalogGet>},
    {"Progress", Filled<ComLomiraProgressGet>, "GET" + progress, false, Filled<ComLomiraProgressGet>},
    {"TurnPage", Filled<ComLomiraProgressPost>, "POST" + progress, true, Filled<ComLomiraProgressGet>},
};

struct Siblings : TestBackend, testing::WithParamInterface<Endpoint> {
    Siblings() { LaunchAsSibling(); }
    // The service belongs to the base class and would otherwise be destroyed after the records it
    // was given.
    ~Siblings() { service.reset(); }

    void LaunchAsSibling() {
        service.reset();
        service.emplace(options, services, *this, kept);
        SignIn(7);
    }

    std::string LocalAnswer(const SharedCommand& command) {
        // Asks the records directly, with neither service nor server; no answer becomes an empty
        // text.
        return BackendPersistentStorage(kept).LoadResponse(*command).localResponse.value_or("");
    }

    SiblingRecords kept;
};

TEST_P(Siblings, CommandsArriveAndTheirAnswersAreKept) {
    const Endpoint& endpoint = GetParam();
    server.Serve("/v1/apps/*", R"({"filters":[{"id":"told"}], "tiles":[{"id":"told"}], "progresses":[{"bookId":"told"}]})");
    endpoint.make()->SendAsync();
    // Relaunched before the queue is drained, so whatever is queued now has come from the storage.
    LaunchAsSibling();
    ASSERT_EQ(Queued(), endpoint.outlastsARestart ? 1u : 0u);

    // A command that was not stored went with the old service and is sent anew. Either way just
    // one request may reach the server.
    if (!endpoint.outlastsARestart) endpoint.make()->SendAsync();
    ASSERT_TRUE(Drain());
    ASSERT_EQ(server.Count(), 1);
    const devserver::Request sent = server.Requests()[0];
    EXPECT_EQ(sent.method + " " + sent.url.path + (sent.url.query ? "?" + *sent.url.query : ""), endpoint.request);
    // Even the POST commands send nothing here: the described members are for the stored queue,
    // not for the body.
    EXPECT_EQ(sent.body, "");
    // "told" occurs only in the server's answer, so finding it shows that the answer was recorded.
    // A generated level is no catalog and must leave the drawings empty.
    if (endpoint.reader) EXPECT_THAT(LocalAnswer(endpoint.reader()), testing::HasSubstr("told"));
    else EXPECT_FALSE(kept.drawings);
}

INSTANTIATE_TEST_SUITE_P(Backend, Siblings, testing::ValuesIn(endpoints), [](const auto& row) { return row.param.name; });

TEST_F(Siblings, ATurnedPageIsKeptAtOnceForThatBookAlone) {
    kept.reading["u"] = *FromJsonText<LomiraReadProgressResponse>(R"({"progresses": [
        {"bookId": "owl", "progress": {"current": 1}}, {"bookId": "fox", "progress": {"current": 2, "total": 9}}]})");
    // Nothing is drained afterwards, so what follows is the local change and not the server's
    // answer.
    Filled<ComLomiraProgressPost>()->SendAsync();
    const auto& books = kept.reading["u"]->Progresses.value();
    EXPECT_EQ(books[0].Progress->Current, 1);
    // Current goes from 2 to 5, while the total of 9, which the command does not carry, has to
    // survive.
    EXPECT_EQ(books[1].Progress->ToJson(), R"({"current":5,"total":9})");
    EXPECT_EQ(books[1].SavedAt, At(10));
}

}
