// A developer's switches: KEY=VALUE lines in the file ".env" of the data folder.
// Only its test uses it today.
#pragma once
#include <map>
#include <string>

namespace app::LintaroDotenv {

using Values = std::map<std::string, std::string>;

// Nothing is trimmed. Lines without "=" are skipped, and the last of a repeated key counts.
Values ReadDotenv();
// Read once a process.
const Values& Env();

// The empty text for an absent key.
std::string Get(const std::string& key);
bool IsSet(const std::string& key, bool otherwise);
bool IsSet(const Values& values, const std::string& key, bool otherwise);
// All but blank, "0" and "false" is true.
bool AsBool(std::string_view text);

}
