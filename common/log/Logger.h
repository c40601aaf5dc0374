// The small log of the games' kit and the file helpers: lines under the tag Client, which a game's start record can silence.
#pragma once
#include <string_view>

namespace common::Logger {

void SetSilent(bool silent);
bool IsSilent();

void Log(std::string_view message);
void Log(std::string_view tag, std::string_view message); // "[tag] message"
void Warning(std::string_view message);
void Error(std::string_view message, bool ignoreSilent = false);

}
