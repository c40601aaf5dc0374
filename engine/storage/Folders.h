// Where the program's own files lie, and where it keeps the user's. Any thread may ask.
#pragma once
#include <filesystem>

namespace engine {

// The folder with the rooms and their resources, found from the program's place in build/<flavour>/bin.
std::filesystem::path PackagedRoot();

// A process keeps its data in a temporary folder that ends with it, so no test can touch what a child has played.
// The main function of a real program asks for the user's folder: SetDataFolder(UserDataFolder()).
std::filesystem::path DataFolder();
void SetDataFolder(const std::filesystem::path& folder);
// Under XDG_DATA_HOME.
std::filesystem::path UserDataFolder();

// The parts of the data folder; each exists once it has been asked for.
std::filesystem::path PrivateFolder();    // database, preferences and keys: never served
std::filesystem::path PersistentFolder(); // content that is kept; the local web server serves it
std::filesystem::path CacheFolder();      // what may be lost at any time

}
