// One account's progress, in memory.
#pragma once
#include "common/services/IProgressProviderWrapper.h"
#include <map>

namespace app {

struct TestProgressStore : common::IProgressProviderWrapper {
    engine::Task<std::optional<std::string>> LoadProgress(std::string itemId) override {
        // Goes before the silent flag and the texts, and answers for whichever item is asked.
        if (held) return *held;
        // An unknown item gives an empty text, as for a new account; no value at all stands for
        // silence.
        return engine::Ready(silent ? std::nullopt : std::optional(texts[itemId]));
    }
    std::optional<std::string> StoredProgress(const std::string& itemId) const override {
        // Looks without adding an entry, so an unknown item has no value here.
        const auto stored = texts.find(itemId);
        return stored == texts.end() ? std::nullopt : std::optional(stored->second);
    }
    void SaveProgress(const std::string& itemId, const std::string& progress) override {
        texts[itemId] = progress;
        // Counts unchanged texts too, so tests can tell that nothing was written.
        ++saves;
    }

    std::map<std::string, std::string> texts;
    int saves = 0;
    bool silent = false;                                                // the server is, and the device has no copy
    std::optional<engine::Completion<std::optional<std::string>>> held; // loads wait for this
};

}
