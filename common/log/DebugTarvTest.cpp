/*
 * Checks the tagged log from the mask down to the lines that come out. The fixture swaps the
 * engine's log handler for a list and subscribes to both text events, so one written line can be
 * followed in three places: console, passed and received. A test switches tags on with Enable,
 * writes, and compares whole lists, which also catches a line that comes twice or one too many.
 */
#include "common/log/DebugTarv.h"
#include "common/Exception.h"
#include "common/log/Assert.h"
#include "common/log/Checks.h"
#include "common/log/DebugMask.h"
#include "common/log/Logger.h"
#include "common/settings/AdminData.h"
#include "engine/base/Log.h"
#include "engine/storage/Preferences.h"
#include <gmock/gmock.h>

using namespace common;
using namespace engine;
using namespace testing;

namespace {

// Members are set up in the order they are declared: the lists first, as the handler and both
// subscriptions write into them, and the handler before the constructor's body calls
// DebugMask::Init. Moving a list below its writer would let a line reach a list that does not
// exist yet.
struct TaggedLog : Test {
    using Lines = std::vector<std::string>;
    Lines console, passed, received;
    const AdminData packaged = AdminData::Instance();
    const LogHandler before =
        SetLogHandler([this](LogLevel level, auto text) { console.push_back(Format("{0} {1}", level, text)); });
    const SharedSubscription onPassed = DebugTarv::OnLogFormat().Subscribe(
        [this](LogSeverity severity, auto tag, auto text) { passed.push_back(Format("{0} {1} {2}", severity, tag, text)); });
    const SharedSubscription onReceived =
        DebugTarv::LogMessageReceived().Subscribe([this](LogSeverity, auto text) { received.emplace_back(text); });

    TaggedLog() { DebugMask::Init(); }
    // Handler, admin data, mask and preferences belong to the whole process, so they are put back
    // for the next test. The handler also captures this fixture and must not outlast it.
    ~TaggedLog() {
        SetLogHandler(before);
        AdminData::Instance() = packaged;
        DebugTarv::SetMaskList({});
        Preferences::DeleteAll();
    }

    // The lists are emptied after the switch, because SetMask logs a line of its own. False keeps
    // the mask out of the store.
    void Enable(std::vector<std::string> tags) {
        DebugMask::SetMask(std::move(tags), false);
        console = passed = received = {};
    }
};

}

// Tags are compared with their case, so "client" is dropped although "Client" is on. Dropped and
// engine lines still show up as received.
TEST_F(TaggedLog, OnlyEnabledTagsPass) {
    Enable({"Client"});
    DebugTarv::LogErrorFormat("Client", "boom {0}", 1);
    DebugTarv::Log("client", "dropped");
    LogWarning("from the engine");
    EXPECT_THAT(console, ElementsAre("Error boom 1"));
    EXPECT_THAT(passed, ElementsAre("Error Client boom 1"));
    EXPECT_THAT(received, ElementsAre("dropped", "from the engine"));
}

TEST_F(TaggedLog, EngineLinesPassOnceAsNativeAfterASecondStart) {
    DebugMask::Init();
    Enable({"Native", "UI"});
    LogWarning("from the engine");
    DebugTarv::Log("UI", "tagged");
    EXPECT_THAT(console, ElementsAre("Warning from the engine", "Note tagged"));
    EXPECT_THAT(passed, ElementsAre("Warning Native from the engine", "Info UI tagged"));
}

TEST_F(TaggedLog, FaultsPassEveryMaskAndKeepWhatWasThrown) {
    Enable({});
    // The copy has the base type, yet it must still name the thrown type and carry its details and
    // cause.
    std::optional<Exception> seen;
    const auto subscription = DebugTarv::OnLogException().Subscribe([&](const Exception& error) { seen = error; });
    ArgumentException thrown("bad");
    thrown.With("url", "here").CausedBy(std::make_exception_ptr(std::range_error("deeper")));
    LogFailure(std::make_exception_ptr(thrown), "a task");
    EXPECT_THAT(console, ElementsAre("Fault a task: bad"));
    EXPECT_THAT(received, ElementsAre(StartsWith("message:bad. stacktrace:TestBody at ")));
    ASSERT_TRUE(seen);
    EXPECT_EQ(seen->TypeName(), "ArgumentException");
    EXPECT_THAT(seen->details, ElementsAre(Pair("url", "here")));
    EXPECT_EQ(seen->InnerExceptions().at(0).ToString(), "range_error: deeper");
}

TEST_F(TaggedLog, TheMaskComesFromAdminSettingsThenFromTheStoreUnlessForced) {
    EXPECT_EQ(Preferences::GetString("debug_mask_tags"), "Native|Critical");
    // True stores the mask. The empty one from Enable is not stored, so the next Init brings back
    // UI and Server.
    DebugMask::SetMask({"UI", "Server"}, true);
    Enable({});
    DebugMask::Init();
    EXPECT_THAT(DebugTarv::MaskList(), ElementsAre("UI", "Server"));
    AdminData::Instance().debugMaskData = {.ForceRunClientMask = true, .DebugMask = 0xA28};
    DebugMask::SetMask({"UI"}, false);
    EXPECT_THAT(console, ElementsAre("Note [DebugMask.SetMask] mask: [Client, Critical]"));
}

TEST_F(TaggedLog, ASilentLoggerWritesOnlyErrorsThatInsist) {
    Enable({"Client"});
    Logger::Log("kit", "heard");
    Logger::SetSilent(true);
    Logger::Warning("no");
    Logger::Error("no");
    Logger::Error("insists", true);
    // The fixture does not reset this switch, so the test has to do it before it ends.
    Logger::SetSilent(false);
    EXPECT_THAT(console, ElementsAre("Note [kit] heard", "Error insists"));
}

TEST_F(TaggedLog, FailedAssertionsAreReportedWithTheirPlace) {
    Enable({"Critical"});
    Lines sent;
    const auto subscription = Assert::OnLogsSend().Subscribe([&](auto message, auto) { sent.emplace_back(message); });
    // Zero is a value, not a null. The message maker throws, which proves that it is not called
    // for an assertion that holds.
    EXPECT_TRUE(Assert::IsNotNull(0, []() -> std::string { throw Exception("asked for a message"); }));
    // Keep this line directly above the expectation that follows, which finds it by __LINE__ - 1.
    EXPECT_FALSE(Assert::IsNotNull(std::shared_ptr<int>()));
    EXPECT_THAT(console, ElementsAre(Format("Error Assertion failed! \nTestBody at {0}:{1}", __FILE__, __LINE__ - 1)));
    Enable({});
    EXPECT_FALSE(Assert::IsNotNullOrEmpty(std::string(), [] { return "made"; }));
    EXPECT_THAT(sent, ElementsAre("", "made"));
}

TEST_F(TaggedLog, ChecksLogBeforeTheyThrow) {
    Enable({"Client"});
    // The first argument is the trouble, not the wish: false logs nothing, true logs and is
    // returned.
    EXPECT_FALSE(CheckWarning(false, "fine"));
    EXPECT_TRUE(Check(true, "m"));
    EXPECT_THAT([] { CheckCritical(true, "n", "Client", true); }, ThrowsMessage<Exception>(StrEq("n")));
    EXPECT_THAT(console, ElementsAre(StartsWith("Note m \nTestBody at "), StartsWith("Error n \n")));
}
