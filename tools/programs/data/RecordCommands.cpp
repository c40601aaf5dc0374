/*
 * Holds the commands that store, print, list and wipe records of the app's database. The table of
 * kinds gives each kind its name, a query for its keys and functions to write and read one value
 * as text. Put and Get look up a row by the name in their first word, List walks through all rows,
 * and Wipe needs none. A new kind takes a row in the table and a word in the help of put.
 */
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "engine/base/Strings.h"
#include "tools/programs/data/DataTool.h"
#include <ostream>

using namespace app;
using namespace app::RealmDatabase;
using namespace engine;

namespace data {

namespace {

using Text = std::optional<std::string>;

// The functions are plain pointers, so the lambdas in the table can't capture anything.
struct Kind {
    const char* name;
    // The key must be the first column, since List reads column 0.
    const char* selectKeys;
    // False if the value is not of this kind, or was not stored.
    bool (*put)(const std::string& key, const std::string& value);
    Text (*get)(const std::string& key);
};

// Goes through Json to get the value's text, so a stored false is the word "false" and not a
// missing value.
template <class T> Text TextOf(const std::optional<T>& value) {
    return value ? Text(Json(*value).Plain()) : std::nullopt;
}

// Get and List both read texts through here, so neither prints the access token. A token that
// isn't stored stays empty and is not called secret.
Text GetText(const std::string& key) {
    // A read that fails is treated like a missing record.
    const Text text = FindString(key).Or(std::nullopt);
    return text && key == ACCESS_TOKEN_KEY ? "(secret)" : text;
}

// The order of the rows is the order in which List prints. An int is parsed before anything is
// saved, so "many" never reaches SaveInt, and a flag takes exactly "true" or "false", not "1".
// Queues are selected with DISTINCT, so an id that stands in several rows is listed once.
const Kind kinds[] = {
    {"text", "SELECT _id FROM StringPersistedData ORDER BY 1", [](auto& key, auto& value) { return SaveString(key, value); },
     GetText},
    {"int", "SELECT _id FROM IntPersistedData ORDER BY 1",
     [](auto& key, auto& value) { return ParseInt(value) && SaveInt(key, *ParseInt(value)); },
     [](auto& key) { return TextOf(ReadInt(key).Or(std::nullopt)); }},
    {"flag", "SELECT _id FROM BoolPersistedData ORDER BY 1",
     [](auto& key, auto& value) { return (value == "true" || value == "false") && SaveBool(key, value == "true"); },
     [](auto& key) { return TextOf(ReadBool(key).Or(std::nullopt)); }},
    {"save", "SELECT _id FROM WebGlGamePersistedData ORDER BY 1",
     [](auto& id, auto& value) { return SaveWebGlGameData(id, value, DateTime::UtcNow().UnixSeconds()); },
     [](auto& id) { return ReadWebGlGameData(id).Or({}).value_or(WebGlGameSave{}).data; }},
    {"queue", "SELECT DISTINCT id FROM CommandQueuePersistedData ORDER BY 1",
     [](auto& id, auto& value) { return SaveCommandQueue(id, value); },
     [](auto& id) { return LoadCommandQueue(id).Or(std::nullopt); }},
};

Result<Kind> FindKind(const std::string& name) {
    for (const Kind& kind : kinds)
        if (name == kind.name) return kind;
    return Failure{"There is no kind of record called " + name + "."};
}

Result<> Put(const Words& words, std::ostream&) {
    const Result<Kind> kind = FindKind(words[0]);
    if (!kind) return Failure{kind.Why()};
    // One message for two cases, because put returns the same false for a value of the wrong form
    // and for a failed write.
    if (!kind->put(words[1], words[2])) return Failure{Format("That was not stored as {0} {1}.", kind->name, words[1])};
    return {};
}

Result<> Get(const Words& words, std::ostream& out) {
    const Result<Kind> kind = FindKind(words[0]);
    if (!kind) return Failure{kind.Why()};
    const Text value = kind->get(words[1]);
    if (!value) return Failure{Format("There is no {0} {1}.", kind->name, words[1])};
    out << *value << "\n";
    return {};
}

Result<> List(const Words&, std::ostream& out) {
    for (const Kind& kind : kinds) {
        for (const SqlRow& row : DatabaseHandle()->All(kind.selectKeys)) {
            const std::string key = row.Text(0).value_or("");
            // Reads the value again by its key through the function that Get uses, so both show
            // the same text. The name is padded to five characters, as in "flag  seen = false".
            out << Format("{0,-5} {1} = {2}\n", kind.name, key, kind.get(key));
        }
    }
    return {};
}

Result<> Wipe(const Words&, std::ostream&) {
    if (!RemoveAll()) return Failure{"Nothing was deleted."};
    return {};
}

}

std::vector<Command> RecordCommands() {
    // The two numbers are the least and the most words that Run lets through. Put reads words[2]
    // unchecked and relies on its 3.
    return {
        {"put", "KIND KEY VALUE", "stores a record; KIND is text, int, flag, save or queue", 3, 3, Put},
        {"get", "KIND KEY", "prints its value", 2, 2, Get},
        {"list", "", "prints all records of these kinds", 0, 0, List},
        {"wipe", "", "deletes every record of the database", 0, 0, Wipe},
    };
}

}
