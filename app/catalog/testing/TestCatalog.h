// The catalog's real scene without the app: stores in memory, the packaged pictures, and a host that notes what it is asked.
#pragma once
#include "app/catalog/TileCatalogManager.h"
#include "app/gifts/testing/TestProgressStore.h"
#include "engine/TestScene.h"
#include "kit/WebDownloader.h"

namespace app::catalog {

struct TestStorage : common::IStorageManager {
    std::string ReadString(const std::string& key) override { return texts[key]; }
    void SaveString(const std::string& key, const std::string& data) override { texts[key] = data; }
    void SaveInt(const std::string& key, int data) override { numbers[key] = data; }
    std::optional<int> ReadInt(const std::string& key) override { return numbers[key]; }
    bool RemoveInt(const std::string& key) override { return numbers.erase(key); }
    void SaveBool(const std::string& key, bool value) override { numbers[key] = value; }
    std::optional<bool> ReadBool(const std::string& key) override {
        return numbers[key] ? std::optional(numbers[key] == 1) : std::nullopt;
    }

    std::map<std::string, std::string> texts;
    std::map<std::string, std::optional<int>> numbers;
};

// Hears all that the catalog tells the app.
struct TestListener : common::ISoundPlayer, common::IAnalyticsDelegate, kit::IWebDownloadClient {
    float PlaySoundById(const std::string& id, const std::string&, bool) override;
    void AddModuleSounds(const std::string&) override {}
    engine::Task<> PreloadModuleSounds(std::string) override { return engine::Ready(); }
    void LogEvent(const std::string& name, const common::EventParameters& parameters) override;
    void ConfigureProtocols(const kit::Protocols&) override {}
    kit::BytesTask Download(const std::string& url) override;

    // Those whose "Intent" or "Action" is this.
    std::vector<engine::Json> Events(const std::string& what) const;

    std::vector<std::string> sounds, downloads;
    std::vector<engine::Json> events;
    int failingDownloads = 0; // the next so many
};

class TestCatalog : public engine::TestScene {
public:
    struct Launched {
        std::string gameId;
        engine::Json gameParams;
    };

    static std::string PackagedConfig();

    TestCatalog();
    // In place of the one before, as on the way back from a game. Plays until the iris is open.
    void Show(std::string config);
    // What a new run of the app forgets.
    void RestartApp() { memory = std::make_shared<CatalogMemory>(); }

    // A tile or an island, by its tech name.
    template <class T = ICellItem> T& Cell(const std::string& name) const { return dynamic_cast<T&>(CellNamed(name)); }
    // Brings it into view, taps it with a finger, and plays until the iris would be closed.
    void TapCell(const std::string& name);
    CatalogScrollRect& Strip() const { return *Find<CatalogScrollRect>(); }

    engine::Ref<TileCatalogManager> manager;
    std::shared_ptr<TestStorage> storage = std::make_shared<TestStorage>();
    std::shared_ptr<TestProgressStore> progress = std::make_shared<TestProgressStore>();
    std::shared_ptr<TestListener> heard = std::make_shared<TestListener>();
    std::shared_ptr<CatalogMemory> memory = std::make_shared<CatalogMemory>();
    std::set<std::string, std::less<>> flags;
    std::string language = "Eng";
    std::string updatedFrom; // the version of the run before, if it was another

    std::vector<Launched> launches;
    std::vector<std::string> requests; // "download ID", "promo ID", "link URL", "parents"

private:
    ICellItem& CellNamed(const std::string& name) const;
};

}
