/*
 * Finds the command that the third word names and runs it on the folder given by the second. Words
 * that fit no command end in the help, which is itself a Failure, and exceptions become one as
 * well, so a caller has a single kind of error to handle.
 */
#include "tools/programs/data/DataTool.h"
#include "engine/base/Strings.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace data {

namespace {

Failure Help() {
    std::string help = "Usage: tools/data --data FOLDER COMMAND\nThe app's own folder is " + UserDataFolder().string();
    for (const Command& command : RecordCommands())
        help += Format("\n  {0,-22} {1}", command.name + " " + command.arguments, command.purpose);
    return {help};
}

}

Result<> Run(const Words& words, std::ostream& out) {
    if (words.size() < 3 || words[0] != "--data") return Help();
    const Words arguments(words.begin() + 3, words.end());
    for (const Command& command : RecordCommands()) {
        // A wrong number of words counts like an unknown name, so the commands may index their
        // words unchecked.
        if (command.name != words[2] || arguments.size() < command.leastWords || arguments.size() > command.mostWords) continue;
        try {
            SetDataFolder(words[1]);
            return command.run(arguments, out);
        } catch (const std::exception& failure) {
            return Failure{failure.what()};
        }
    }
    return Help();
}

}
