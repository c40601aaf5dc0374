// Packaged files by path, without their ending. The first folder that has one wins; a missing file gives none.
#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

namespace engine {

class Json;

class Resources {
public:
    using Endings = std::initializer_list<std::string_view>;

    // Relative folders lie in the packaged root.
    explicit Resources(const std::vector<std::filesystem::path>& folders = {});
    void SearchFirst(const std::filesystem::path& folder);

    // Backslashes count as slashes. A path never leads out of the folders.
    std::optional<std::filesystem::path> Find(std::string_view path, Endings endings) const;
    // The paths of all such files right in this folder, sorted.
    std::vector<std::string> List(std::string_view folder, Endings endings) const;
    // A file that ends in .txt or .json.
    std::optional<std::string> Text(std::string_view path) const;

    // Loaded once and shared, by `static std::shared_ptr<T> T::Load(Resources&, const std::string& path)`.
    template <class T> std::shared_ptr<const T> Load(std::string_view path) {
        const std::string plain = Plain(path);
        auto& kept = loaded[{typeid(T), plain}];
        if (!kept) kept = T::Load(*this, plain);
        return std::static_pointer_cast<const T>(kept);
    }

private:
    static std::string Plain(std::string_view path);

    std::vector<std::filesystem::path> folders;
    std::map<std::pair<std::type_index, std::string>, std::shared_ptr<const void>> loaded;
};

// A parsed resource file. One that is no JSON is reported, and gives none.
struct JsonFile {
    static std::shared_ptr<JsonFile> Load(Resources& resources, const std::string& path);
    static std::shared_ptr<JsonFile> Parse(std::string name, std::string_view text);

    std::string name; // as errors tell it
    std::shared_ptr<const Json> json;
};

}
