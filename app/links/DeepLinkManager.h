// Turns the link or the shortcut that opened the app, and links that come later, into the app loop's deep-link data.
// A link with "run_game" restarts the flow, which then opens that game (see ForcedRun). Main thread only.
#pragma once
#include "app/loop/Msg.h"
#include "engine/flow/Event.h"

namespace app {

class AndroidShortcutManager;
class AppUpdater;

class DeepLinkManager {
public:
    static constexpr char SOURCE_KEY[] = "source", EVENT_VALUE_KEY[] = "event", TYPE_KEY[] = "type", NAME_KEY[] = "name";

    DeepLinkManager(const AppUpdater& loop, AndroidShortcutManager& shortcuts) : loop(loop), shortcuts(shortcuts) {}

    engine::Event<const std::string&> OnProcessDeeplinkAbsoluteUrl;
    engine::Event<const std::string&, const std::string&> OnProcessShortcutExtraData; // action and name
    engine::Event<const std::string&, const std::string&, bool> OnStoreEventLaunch;   // type, name, first launch

    // From the desktop, at the start or later. While nobody is subscribed, the latest waits for HandleDeepLink.
    void LinkArrived(std::string url);
    void ShortcutUsed(std::string extra);

    // Each link counts once: the next restart does not open its game again.
    void HandleDeepLink();
    void SubscribeOnDeepLink() { subscribed = true; }
    void UnsubscribeOnDeepLink() { subscribed = false; }
    void ProcessDeepLinkData(const std::string& text, bool isShortcut);

    // These two give "unknown_name" where there is no game id: of {"gameId": …}, and of a shortcut's "run_game=…".
    static std::string GetGameNameFromPayload(const std::string& data);
    static std::string TryGetEssenceName(const std::string& data);
    static bool IsHandledData(std::string_view data);

private:
    void HandleWhileRunning();
    void ReportShortcut(const std::string& key, const std::string& value) const;
    void ReportStoreEvent(const TextMap& data) const;

    const AppUpdater& loop;
    AndroidShortcutManager& shortcuts;
    std::string launchUrl;
    bool subscribed = false;
};

}
