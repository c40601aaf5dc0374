// Small values that outlast the program, in a file of the private folder. Any thread may use them.
#pragma once
#include <string>
#include <string_view>

namespace engine::Preferences {

// A key that is absent, or holds a value of another kind, reads as `otherwise`.
std::string GetString(std::string_view key, std::string_view otherwise = "");
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
bool HasKey(std::string_view key);

// Every change is saved at once. If that fails the answer is false, and the value lasts for this run only.
bool SetString(std::string_view key, std::string_view value);
bool SetInt(std::string_view key, int value);
bool SetFloat(std::string_view key, float value);
bool DeleteKey(std::string_view key);
bool DeleteAll();

}
