#include "app/catalog/testing/TestCatalog.h"
#include "app/catalog/CatalogComponents.h"
#include "app/webcontent/Package.h"
#include "common/CommonComponents.h"
#include "common/widgets/ResourcesPopupProvider.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;

namespace app::catalog {

using Text = const std::string&;

float TestListener::PlaySoundById(Text id, Text, bool) {
    sounds.push_back(id);
    return -1;
}

void TestListener::LogEvent(Text, const common::EventParameters& parameters) {
    events.emplace_back(parameters);
}

kit::BytesTask TestListener::Download(Text url) {
    // Noted before the outcome is known, so failed attempts are listed as well.
    downloads.push_back(url);
    const auto bytes = ReadFile(PackageFolder() / Replace(url, "main-cdn://", "main-cdn/"));
    // With failingDownloads at 2, the first two calls yield nothing and the third returns the
    // file. A file that cannot be read counts as a failure too. The counter goes on below 0, which
    // changes nothing.
    return Ready(failingDownloads-- > 0 || !bytes ? std::nullopt : std::optional(*bytes));
}

std::vector<Json> TestListener::Events(Text what) const {
    std::vector<Json> found;
    for (const Json& event : events)
        if (event["Intent"].AsText() == what || event["Action"].AsText() == what) found.push_back(event);
    return found;
}

std::string TestCatalog::PackagedConfig() {
    return *ReadFile(PackageFolder() / "squidex-object/58507d07-0d32-4815-8264-75fa327363d2");
}

TestCatalog::TestCatalog() : TestScene("app/resources") {
    common::AddCommonComponents(components);
    AddCatalogComponents(components);
}

void TestCatalog::Show(std::string config) {
    // The old scene goes before the new one is added, so that lookups such as Strip() do not meet
    // two catalogs.
    top->Destroy();
    top = scope->AddScene("Scenes/CindralTileCatalog");
    manager = top->FindBelow<TileCatalogManager>();
    manager->InjectDependencies(
        {.downloader = std::make_shared<kit::WebDownloader>(heard),
         .storage = storage,
         .sounds = heard,
         .progressProvider = progress,
         .memory = memory,
         .analytics = heard,
         .popups = std::make_shared<common::ResourcesPopupProvider>("CommonPopups", manager->PopupCanvas(), heard, heard),
         .featureFlags = [this](std::string_view name) { return flags.contains(name); }});
    Await(manager->Startup({
        .Language = language,
        .ConfigJson = std::move(config),
        .LaunchAfterUpdate = !updatedFrom.empty(),
        .LastLaunchedVersion = updatedFrom,
        .OnLaunchAction =
            [this](Text gameId, Text, const Json& gameParams) {
                launches.push_back({gameId, gameParams});
                return Ready(true);
            },
        .OnDownloadAction = [this](Text gameId) { requests.push_back("download " + gameId); },
        .OnOpenExternalLink = [this](Text url, auto, Text) { requests.push_back("link " + url); },
        .SendPromoInteraction = [this](Text promoId) { requests.push_back("promo " + promoId); },
        .OnClickParentButtonAction = [this] { requests.push_back("parents"); },
    }));
    Play(0.65f);
}

ICellItem& TestCatalog::CellNamed(Text name) const {
    for (const Ref<ICellItem>& item : manager->VisualItems())
        if (item->object->name == name) return *item;
    // A misspelt name ends the test here, with the name in the message.
    throw std::runtime_error("no cell '" + name + "'");
}

void TestCatalog::TapCell(Text name) {
    Object& cell = *CellNamed(name).object;
    if (!Strip().IsPositionInView(cell.WorldPosition())) {
        Strip().GoToTransform(cell);
        // The strip follows a marker for 0.7 seconds by default. The tap must wait for that, as
        // the cell is still moving until then.
        Play(1);
    }
    Tap(cell);
    Play(0.6f);
}

}
