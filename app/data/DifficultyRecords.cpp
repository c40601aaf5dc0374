// RealmDatabase: each user's document of game difficulties.
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "common/Exception.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"

using namespace common;
using namespace engine;

namespace app::RealmDatabase {

namespace {

using Document = std::optional<GamesDifficultyResponse>;

// No row means that nothing was saved for this user, which callers tell apart from a row whose
// text holds no document.
std::optional<SqlRow> FindDocument(Sqlite& database, std::int64_t uid) {
    return database.First("SELECT data FROM DifficultyOfGamesPersistedDataUid WHERE uid = ?", {uid});
}

// An empty text and "null" hold no document; any other text that is none throws.
Document Parse(const SqlRow& row) {
    const std::string json = row.Text(0).value_or("");
    if (IsBlank(json)) return std::nullopt;
    // There are two layers here: the result says whether the text could be parsed, the optional
    // inside whether it held a document.
    const Result<Document> document = FromJsonText<Document>(json);
    if (!document) throw Exception(document.Why());
    return *document;
}

// Logs why there is no document to start from, and returns the empty value so that the caller can
// pass it on in the same statement.
template <class Value> std::nullopt_t NoStart(std::string_view format, const Value& value) {
    DebugTarv::LogError(DebugTag::Client, "[RealmDatabase.SaveDifficultyOfGame] " + Format(format, value));
    return std::nullopt;
}

// The stored child decides the age category, and the caller's is used only if there is no such
// child. A child whose category cannot be parsed ends the search, even if the caller knows an age.
// A failed read ends it too, without a line from here.
Document BuiltInDocument(std::int64_t uid, Language language, std::optional<AgeCategoryV2_0> category) {
    const auto read = GetUserChildSave(uid);
    if (!read) return std::nullopt;
    if (const std::optional<UserChildSave>& child = *read) {
        category = FromName<AgeCategoryV2_0>(child->ageCategory.value_or(""));
        if (!category) return NoStart("fail parse {0} to enum AgeCategoryV2_0", child->ageCategory);
    }
    if (!category) return NoStart("method GetUserChildSave return null for childId = {0}", uid);
    if (Document builtIn = GamesDifficultyManager::TryGetDefaultGamesDifficulty(*category, language)) return builtIn;
    return NoStart("method GamesDifficultyManager.TryGetDefaultGamesDifficulty return null for ageCategory = {0}", *category);
}

}

// Also called by SaveDifficultyOfGame inside its transaction. Failures come back as false, not as
// an exception, so that caller has to look at the answer before it commits.
bool SaveDifficultyOfGames(std::int64_t uid, std::string_view data) {
    LeaveBreadcrumb({"[SvDG1] START childId: ", ToText(uid)});
    try {
        const DatabaseHandle database;
        auto transaction = database.BeginWrite();
        // Asked before the REPLACE, after which there would be a row in either case. Only the
        // breadcrumb uses it.
        const bool isNew = !FindDocument(*database, uid);
        database->Run("REPLACE INTO DifficultyOfGamesPersistedDataUid (uid, data) VALUES (?, ?)", {uid, data});
        transaction.Commit();
        LeaveBreadcrumb({"[SvDG1] END ", isNew ? "-1-" : "-0-", " childId: ", ToText(uid)});
        return true;
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.SaveDifficultyOfGames] Exception. id = {0}; data = {1}; ", uid, data));
        return false;
    }
}

Result<Document> GetDifficultyOfGames(std::int64_t uid) {
    LeaveBreadcrumb({"[GtDG1] START childId:", ToText(uid)});
    bool found = false;
    try {
        const std::optional<SqlRow> row = FindDocument(*DatabaseHandle(), uid);
        // From here on the database has answered, so what still throws is the parsing. A broken
        // text then counts as no document, while a failure before this line is returned as one.
        found = true;
        LeaveBreadcrumb({"[GtDG1] END childId:", ToText(uid)});
        return row ? Parse(*row) : std::nullopt;
    } catch (const std::exception& failure) {
        ReportDatabaseFailure(Format("[RealmDatabase.GetDifficultyOfGames] Exception on read. Uid={0}, ", uid));
        if (found) return Document(); // a text that is no document
        return Failure{failure.what()};
    }
}

// Changes one game in the user's document and writes the whole document back. A user without one
// starts from the built-in document for the age and language; if there is none, nothing is saved.
void SaveDifficultyOfGame(std::int64_t uid, const std::string& gameId, const std::string& difficulty, Language language,
                          std::optional<AgeCategoryV2_0> knownAge) {
    if (CheckWarning(gameId.empty(), "gameId is null or empty string")) return;
    if (CheckWarning(difficulty.empty(), "difficulty is null or empty string")) return;
    LeaveBreadcrumb({"[SvDG2] START uid:", ToText(uid)});
    try {
        const DatabaseHandle database;
        Document document;
        // Outside the transaction: this may log, and what a listener of the log saves must not be rolled back with it.
        if (!FindDocument(*database, uid)) {
            document = BuiltInDocument(uid, language, knownAge);
            if (!document) return;
        }
        auto transaction = database.BeginWrite(); // before the read, or a change to another game could get lost
        // Read again, as another thread may have stored a document since the first look; that one
        // then takes the place of the built-in one. A text that cannot be parsed throws here, and
        // stays as it was.
        if (const std::optional<SqlRow> stored = FindDocument(*database, uid)) document = Parse(*stored);
        if (document) {
            document->GamesDifficulty[gameId] = difficulty;
            // Without the commit, the transaction ends with nothing changed.
            if (SaveDifficultyOfGames(uid, ToJsonText(*document))) transaction.Commit();
        }
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.SaveDifficultyOfGame] Exception on read. ChildId={0}, ", uid));
    }
    LeaveBreadcrumb({"[SvDG2] END childId:", ToText(uid)});
}

}
