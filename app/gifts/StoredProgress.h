// A child's record of gifts, tied to the store that it was loaded from: it is never saved for another account.
#pragma once
#include "common/files/JsonUtilities.h"
#include "common/services/IProgressProviderWrapper.h"

namespace app {

template <class Record> class StoredProgress {
public:
    using Store = std::shared_ptr<common::IProgressProviderWrapper>;

    // An empty or unreadable text gives a new record.
    static engine::Task<StoredProgress> Load(Store store) {
        const std::optional<std::string> text = co_await store->LoadProgress(Record::SAVE_ID);
        StoredProgress loaded;
        loaded.store = store;
        if (!text) loaded.KeepInMemory();
        else if (!text->empty()) loaded.record = common::JsonUtilities::ConvertFromJson<Record>(*text).value_or(Record());
        co_return loaded;
    }

    // The record as it stands is only a guess, which must not replace what the silent server may hold.
    void KeepInMemory() { guess = engine::ToJsonText(record); }
    bool IsGuess() const { return guess.has_value(); }

    void Save() {
        const std::string text = engine::ToJsonText(record);
        if (text == guess) return;
        guess.reset();
        store->SaveProgress(Record::SAVE_ID, text);
    }

    Record* operator->() { return &record; }
    const Record* operator->() const { return &record; }

    Record record;

private:
    Store store;
    std::optional<std::string> guess;
};

}
