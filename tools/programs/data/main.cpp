/*
 * Runs one data command, with its output on std::cout, the reason of a failure on std::cerr and 1
 * as the exit code then.
 */
#include "common/log/DebugTarv.h"
#include "tools/programs/data/DataTool.h"
#include <iostream>

int main(int count, char** words) {
    common::DebugTarv::SetMaskList({common::DebugTag::Critical});
    const engine::Result<> done = data::Run({words + 1, words + count}, std::cout);
    if (!done) std::cerr << done.Why() << "\n";
    return done ? 0 : 1;
}
