/*
 * Writes desktop entries that start the app with a given extra, and hands out the extra of the
 * current start. MakeShortcut goes from its checks to the start event, the entry's text and the
 * file. SendResult then reports success or failure through an event.
 */
#include "app/links/AndroidShortcutManager.h"
#include "app/content/HashHelper.h"
#include "app/links/DesktopEntry.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Passes its condition back, so that a check and its log line fit inside an if or an argument.
bool Complains(bool wrong, const std::string& what) {
    if (wrong) DebugTarv::LogError(DebugTag::Client, "[AndroidShortcutManager.MakeShortcut] " + what);
    return wrong;
}

}

// The first one alive becomes the Instance. A later one leaves it alone, and its end does not
// clear it.
AndroidShortcutManager::AndroidShortcutManager(std::filesystem::path folder) : folder(std::move(folder)) {
    if (!Instance) Instance = this;
}

AndroidShortcutManager::~AndroidShortcutManager() {
    if (Instance == this) Instance = nullptr;
}

std::string AndroidShortcutManager::GetExtra() {
    // The default is back before the event is raised, so a listener that asks again gets NO_EXTRA.
    const std::string given = std::exchange(extra, NO_EXTRA);
    OnExtraDataReceived.Raise(given);
    return given;
}

void AndroidShortcutManager::MakeShortcut(Text extraValue, Text iconUrl, Text shortLabel, Text essenceName) {
    if (Complains(IsBlank(extraValue), "extraValue incorrect! is null or empty string") ||
        Complains(IsBlank(iconUrl), "iconUrl incorrect! is null or empty string") ||
        Complains(IsBlank(shortLabel), "shortLabel is null or empty string") ||
        Complains(IsBlank(essenceName), "essenceName is null or empty string"))
        return;
    OnStartMakeShortcut.Raise(extraValue, iconUrl, shortLabel);

    const DesktopEntry entry{shortLabel, iconUrl, {PackagedRoot() / "play", "--data", DataFolder(), "--extra", extraValue}};
    // Named after the extra alone: the same extra writes to the same file again, whatever its
    // label or icon.
    const std::string name = "gravik-" + HashHelper::GetHashSha256(extraValue).substr(0, 16) + ".desktop";
    const Result<std::string> text = entry.Text();
    const Result<> written = text ? WriteFile(folder / name, *text) : Failure{text.Why()};
    SendResult(!Complains(!written, written.Why()), essenceName);
}

// The name is taken by value, because the caller's reference may be gone by the next frame.
Task<> AndroidShortcutManager::SendResult(bool made, std::string essenceName) {
    co_await NextFrame();
    OnMakeShortcutResultReceived.Raise(made, essenceName);
}

}
