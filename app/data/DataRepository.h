// Small records by id, each in a JSON file of its own, with those of this run kept in memory. For the main thread.
#pragma once
#include "app/data/DataContainers.h"
#include "app/data/LocalFileWriter.h"
#include "common/files/JsonUtilities.h"
#include <set>

namespace app {

// Those that end in "_" are prefixes.
namespace DataContainersId {
inline constexpr char IslandPlacement[] = "IslandPlacement_";
inline constexpr char UserIterationData[] = "IterationData_";
inline constexpr const char* PermissionsData = app::PermissionsData::ID;
inline constexpr char CartoonData[] = "UserCartoonData_";
inline constexpr char ActivityBlockerData[] = "ActivityBlockerData";
inline constexpr char TileCatalogPrefix[] = "TileCatalogData_";
inline constexpr const char* SawCatalog = InCatalogUserData::ID;
}

class DataRepository {
public:
    // The very object that was saved or read before. None if there is no record, a broken one, or one of another type.
    template <std::derived_from<DataContainer> T> std::shared_ptr<T> GetDataById(const std::string& id) {
        if (const auto kept = records.find(id); kept != records.end()) return std::dynamic_pointer_cast<T>(kept->second);
        if (!LocalFileWriter::FileExist(id)) return nullptr;
        const engine::Result<std::string> text = LocalFileWriter::Read(id);
        if (text) unreadable.erase(id);
        else unreadable.insert(id);
        std::optional<T> read = text ? common::JsonUtilities::ConvertFromJson<T>(*text) : std::nullopt;
        if (!read) return nullptr;
        const auto record = std::make_shared<T>(std::move(*read));
        records[id] = record;
        return record;
    }

    // False if the file was not written; the record then lasts for this run only. So does one in the place of a file that is
    // there but could not be read.
    bool SaveDataById(const std::string& id, std::shared_ptr<DataContainer> data) {
        records[id] = data;
        return !unreadable.contains(id) && LocalFileWriter::Write(id, engine::ToJsonText(data));
    }

    // Whether a file was deleted.
    bool DeleteDataById(const std::string& id) {
        records.erase(id);
        return LocalFileWriter::Delete(id);
    }

private:
    std::map<std::string, std::shared_ptr<DataContainer>> records;
    std::set<std::string> unreadable;
};

}
