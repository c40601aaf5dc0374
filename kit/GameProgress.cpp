/*
 * Moves a game's progress between its record and the place where it is stored, as JSON text.
 * IGameProgress does the part that is the same for every record type and leaves reading and
 * writing to its template subclass; the clients below decide where the text lives. InjectClient
 * has to come before Load and Save.
 */
#include "kit/GameProgress.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/storage/Preferences.h"

using namespace engine;
namespace Logger = common::Logger;

namespace kit {

void IGameProgress::InjectClient(std::shared_ptr<IGameProgressClient> given) {
    client = given ? given : std::make_shared<GameProgressClient>();
}

void IGameProgress::Load(Callback onComplete) {
    if (!onComplete) Logger::Warning("Load callback is null");
    client->Load([this, onComplete](const std::string& json) {
        // Reset first, because Read replaces the data only when it succeeds: empty or unreadable
        // text thus leaves a new record, not the values from before. The callback runs in all of
        // these cases.
        ResetData();
        if (json.empty()) Logger::Log("T progress is empty");
        else if (!Read(json)) Logger::Error("T failed to deserialize progress. Using deafult");
        if (onComplete) onComplete();
    });
}

void IGameProgress::Save(Callback onComplete) {
    try {
        // The try covers both the writing of the record and the client's Save.
        // PlayerPrefsProgressClient and MockProgressClient call back before they return, so an
        // exception from the callback ends up here too.
        client->Save(Written(), std::move(onComplete));
    } catch (const std::exception& error) {
        Logger::Error(Format("Error trying to serialize {0}: {1}", FullNameOf(RecordType()), error.what()));
    }
}

MigrationProgressClient::MigrationProgressClient(std::string id) : oldGameId(std::move(id)) {
    // Tests the member, since the parameter has already been moved from.
    if (oldGameId.empty()) throw common::ArgumentNullException("oldGameId");
}

void MigrationProgressClient::Load(TextCallback onComplete) {
    // The flag that tells whether anything was moved is ignored: the text is loaded either way.
    // Save is inherited, so later saves go the usual way, without the old id.
    GameProtocol::MigrateProgress(oldGameId, [onComplete](bool, const std::string& progress) {
        if (onComplete) onComplete(progress);
    });
}

PlayerPrefsProgressClient::PlayerPrefsProgressClient(std::string playerPrefsKey) : key(std::move(playerPrefsKey)) {
    if (key.empty()) throw common::ArgumentNullException("playerPrefsKey");
}

void PlayerPrefsProgressClient::Save(const std::string& json, Callback onComplete) {
    Preferences::SetString(key, json);
    if (onComplete) onComplete();
}

void PlayerPrefsProgressClient::Load(TextCallback onComplete) {
    if (onComplete) onComplete(Preferences::GetString(key));
}

void MockProgressClient::Save(const std::string& json, Callback onComplete) {
    // Static, so it is shared by all mock clients and outlives each of them.
    mockSave = json;
    Logger::Log(Format("{0} has saved progress to a static variable: {1}", FullNameOf(typeid(*this)), json));
    if (onComplete) onComplete();
}

void MockProgressClient::Load(TextCallback onComplete) {
    // A saved empty text still counts as a save and hides the mock's own text. This is a copy, so
    // a callback that saves at once does not change the text it was given.
    const std::string json = mockSave ? *mockSave : progress.Get("progress");
    if (onComplete) onComplete(json);
}

}
