// A command as an element of a stored queue: "$type", then what the command describes. Only listed classes are ever made.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "engine/storage/Json.h"

namespace app::StoredCommands {

engine::Result<engine::Json> Write(const IWebCommand& command);
engine::Result<SharedCommand> Read(const engine::Json& element);

}
