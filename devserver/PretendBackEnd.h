// The game back end in small: users, their progress, experiments and version support. Any thread may use it.
//
// Every token that is not empty is somebody's. One that begins with a number ("7", "7_lintaro") is that user's.
#pragma once
#include "devserver/DevServer.h"
#include "engine/storage/JsonRecord.h"
#include <set>

namespace devserver {

class PretendBackEnd {
public:
    // It must outlast the server. What it knows survives the server's Stop and Start.
    void ServeOn(DevServer& server);

    // From now on each account lies in a file of this folder; those that are there are read. Without it they lie in memory.
    void KeepIn(const std::filesystem::path& accountsFolder);

    // All versions are supported at first.
    void SetVersionSupported(const std::string& version, bool supported);
    // By default the last save of a game's progress wins, whatever its date. Otherwise an older one changes nothing.
    void RefuseOlderSaves(bool refuse);
    // The texts to answer with, whatever they hold.
    void SetExperiments(std::string text);
    void SetCatalog(std::string text);

    // {"progress": …, "savedAt": …}, or null.
    engine::Json ProgressOf(std::int64_t puid, const std::string& gameId) const;
    // Null until the user is created.
    engine::Json UserOf(std::int64_t puid) const;

private:
    struct Account {
        engine::Json user;
        std::map<std::string, engine::Json> progress;
        void Describe(engine::JsonMembers& members);
    };

    Answer Receive(const Request& request);
    Answer Stored(std::int64_t puid, Answer answer) const;
    Answer AboutUser(const Request& request, std::int64_t puid);
    Answer AboutProgress(const Request& request, Account& account, const std::string& gameId);

    mutable std::mutex lock;
    std::map<std::int64_t, Account> accounts;
    std::filesystem::path folder;
    std::set<std::string> unsupportedVersions;
    bool refusesOlderSaves = false;
    std::string experiments = R"({"client":{},"tests":{"pretend-back-end":"on"}})";
    std::string catalog = R"({"name":"pretend","v":"1","sections":[]})";
};

}
