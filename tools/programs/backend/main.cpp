/*
 * Parses the command line, applies its log, data folder and version choices, then drives a session
 * inside an engine until it is turned away or finished. The exit code is 2 for unusable options, 1
 * for a session turned away and 0 otherwise.
 */
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/Rehearsal.h"
#include "engine/storage/Folders.h"
#include "tools/programs/backend/Session.h"
#include <iostream>

using namespace engine;
using namespace backend_tool;

namespace {

void SetUpLog(bool whole) {
    using namespace common;
    DebugTarv::SetMaskList(whole ? DebugTag::GetAllTags() : std::vector<std::string>{DebugTag::Critical});
    DebugTarv::Install();
}

}

int main(int count, char** words) {
    const Result<Options> options = Options::Parse({words + 1, words + count});
    if (!options) {
        std::cerr << options.Why() << "\n\n" << usage;
        return 2;
    }
    SetUpLog(options->log);
    SetDataFolder(std::filesystem::absolute(options->data));
    common::ApplicationUtils::SetVersion(options->version);

    Rehearsal engine;
    Session session(*options);
    const auto over = [&] {
        session.Update();
        return session.TurnedAway() || session.Finished();
    };
    // WaitUntil may return before the condition holds, so it is simply called again.
    while (!engine.WaitUntil(over)) {
    }
    if (session.TurnedAway()) return 1;
    Say("the queues are empty");
}
