/*
 * Turns commands into JSON elements and back by way of one table of classes. Write finds the row
 * by the command's type and puts the row's name before the described members; Read finds it by
 * that name, makes an empty command and fills it. A class without a row fails in both directions.
 * The sender is not a described member, so both handle it separately.
 */
#include "app/backend/StoredCommands.h"
#include "app/backend/Commands.h"
#include "app/backend/SiblingCommands.h"

using namespace engine;

namespace app::StoredCommands {

namespace {

struct StoredClass {
    std::string name;
    const std::type_info& type;
    SharedCommand (*make)();
};

// "ComAppCreate" is stored as "Services.Network.Backend.Commands.ComAppCreate". The lambda
// captures nothing, which lets it become a plain function pointer.
template <class Command> StoredClass Stored(const std::string& name) {
    const auto make = []() -> SharedCommand { return std::make_shared<Command>(); };
    return {"Services.Network.Backend.Commands." + name, typeid(Command), make};
}

// These names lie on children's devices: they stay, whatever becomes of the classes.
const StoredClass classes[] = {
    Stored<ComUserCreateV2>("ComUserCreateV2"),
    Stored<ComUserUpdate>("ComUserUpdate"),
    Stored<ComAppCreate>("ComAppCreate"),
    Stored<ComExperimentGenerate>("ComExperimentGenerate"),
    Stored<ComSaveGameData>("ComSaveGameData"),
    Stored<ComSendDailyEvent>("ComSendDailyEvent"),
    Stored<ComSendPromoInteraction>("ComSendPromoInteraction"),
    Stored<ComPindleNewGenerationPost>("ComPindleNewGenerationPost"),
    Stored<ComPindleGenerationAcceptPut>("ComPindleGenerationAcceptPut"),
    Stored<ComPindleGenerationDeletePut>("ComPindleGenerationDeletePut"),
    Stored<ComLomiraProgressPost>("ComLomiraProgressPost"),
};

}

Result<Json> Write(const IWebCommand& command) {
    for (const StoredClass& stored : classes) {
        // Compares the exact dynamic type: a class derived from a listed one needs a row of its
        // own.
        if (stored.type != typeid(command)) continue;
        Json::Members members = ToJson(command).Entries();
        members.emplace(members.begin(), "$type", stored.name + ", Backend");
        members.emplace_back("$sender", command.Sender);
        return Json(std::move(members));
    }
    return Failure{command.TypeName() + " is not among the stored commands"};
}

Result<SharedCommand> Read(const Json& element) {
    // Drops what Write put after the comma: "X, Backend" is looked up as "X".
    const std::string name = Split(element["$type"].AsText(), ",").front();
    const auto stored = std::ranges::find(classes, name, &StoredClass::name);
    if (stored == std::end(classes)) return Failure{"'" + name + "' is not among the stored commands"};
    const SharedCommand command = stored->make();
    if (const Result<> read = ReadInto(element, *command); !read) return Failure{command->TypeName() + ": " + read.Why()};
    command->Sender = element["$sender"].AsInteger();
    return command;
}

}
