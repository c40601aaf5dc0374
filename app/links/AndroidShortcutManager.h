// Shortcuts that open the app with an "extra": a query such as "run_game=…". Here they are entries in the desktop's menu.
// Main thread only.
#pragma once
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"
#include <filesystem>

namespace app {

class AndroidShortcutManager : public engine::Owner {
public:
    using Text = const std::string&;
    static constexpr char NO_EXTRA[] = "EMPTY_PARAMS";
    static inline AndroidShortcutManager* Instance = nullptr;

    // The folder is that of the desktop's entries.
    explicit AndroidShortcutManager(std::filesystem::path folder);
    ~AndroidShortcutManager();

    engine::Event<Text, Text, Text> OnStartMakeShortcut;    // extra, icon and label
    engine::Event<bool, Text> OnMakeShortcutResultReceived; // whether it was made, and its essence
    engine::Event<Text> OnExtraDataReceived;

    // Of the shortcut that opened the app. It is given out once.
    void SetExtra(std::string given) { extra = std::move(given); }
    std::string GetExtra();

    // The icon is a file, and the essence the game's id. The result comes in a later frame; none if an argument is blank.
    void MakeShortcut(Text extraValue, Text iconUrl, Text shortLabel, Text essenceName);

private:
    engine::Task<> SendResult(bool made, std::string essenceName);

    const std::filesystem::path folder;
    std::string extra = NO_EXTRA;
};

}
