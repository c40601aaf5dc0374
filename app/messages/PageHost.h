// What pages need of the rooms above this one, and of the services that root holds. Root builds one and fills it in;
// what nobody fills in answers as an app without that part. Main thread only.
#pragma once
#include "app/messages/MessageBase.h"

namespace app {

class BackendService;
class ConfigService;
class ConnectionStatusManager;
class ContentStore;
class IViewItem;

struct PageHost {
    template <class Signature> using Slot = std::function<Signature>;
    using Text = const std::string&;

    // The one that was made last and still lives; without one, an empty one.
    static const PageHost& Current();
    PageHost();
    PageHost(const PageHost&) = delete;
    ~PageHost();

    // None until start-up has made them.
    Slot<BackendService*()> backend = [] { return nullptr; };
    ConfigService* config = nullptr;
    const ConnectionStatusManager* connection = nullptr;
    ContentStore* content = nullptr;
    bool IsOffline() const;
    // After a sign-out, whoever asked for it: the account's experiments go, and all pages are told.
    void ForgetExperiments() const;

    struct Games {
        Slot<bool(Text id)> IsWebGlGame = [](Text) { return false; };
        Slot<bool(Text id)> IsBuildInGame = [](Text) { return false; };
        Slot<bool(Text id)> IsMapGame = [](Text) { return false; };
        // For analytics, once the game is chosen.
        Slot<void(Text id, const engine::Json& gameParams)> MinigameTapped = [](Text, const engine::Json&) {};
        // The id, which is also its folder's name.
        Slot<std::optional<std::string>()> RunningWebGame = [] { return std::nullopt; };
        // Of the game in the view that asks. They reply with SavedProgressMessage and LoadedProgressMessage.
        Slot<void(IViewItem& from, Text progress, Reply)> SaveProgress = [](IViewItem&, Text, Reply) {};
        Slot<void(IViewItem& from, Reply)> LoadProgress = [](IViewItem&, Reply) {};
    } games;

    Slot<void()> InitCloudMessaging = [] {};

private:
    const PageHost* before;
};

}
