// The two ways in which gifts are earned, and the stand-in that answers until one of them is loaded.
#pragma once
#include "app/gifts/IMetaGameController.h"
#include "app/gifts/MetaGameRecords.h"
#include "app/gifts/StoredProgress.h"

namespace app {

// Every launched game adds points, and enough points make the next gift available.
class MetaGameControllerCatalogImpl : public IMetaGameController {
public:
    // Both are taken by value and moved in, so the mode works on its own copies.
    MetaGameControllerCatalogImpl(kit::MetaGameConfig config, StoredProgress<MetaGameCatalogProgress> progress)
        : _config(std::move(config)), _progress(std::move(progress)) {}

    void GameLaunched(const std::string& game) override;
    // Counts towards the next gift and not over the whole time, as TakeGift sets it back to 0.
    int GetPoints() const override { return _progress->Points; }
    int GetMaxPoints() const override;
    // Worked out at each call from the points and the config, so there is no second value to keep
    // in step.
    std::optional<std::string> AvailableGift() const override;
    void TakeGift() override;
    // A copy, in the order in which the gifts were first collected.
    std::vector<std::string> GetCollectedGifts() const override { return _progress->CollectedGifts; }
    void ResetAvailableGift() override;
    void UnlockNextGift() override;

private:
    kit::MetaGameConfig _config;
    // Changes stay in memory until its Save is called, so a method that changes the record has to
    // end with that.
    StoredProgress<MetaGameCatalogProgress> _progress;
};

// The game map says when a gift is unlocked.
class MetaGameControllerMapImpl : public IMetaGameController {
public:
    MetaGameControllerMapImpl(kit::MetaGameConfig config, StoredProgress<MetaGameMapProgress> progress)
        : _config(std::move(config)), _progress(std::move(progress)) {}

    void GameLaunched(const std::string&) override {}
    // Differs from the mock's 0, so a caller can tell this mode from one that is not loaded yet.
    int GetPoints() const override { return -1; }
    int GetMaxPoints() const override { return -1; }
    // Part of the stored record, unlike in catalog mode, so a gift that was unlocked but not taken
    // is still there after the next load.
    std::optional<std::string> AvailableGift() const override { return _progress->AvailableGift; }
    void TakeGift() override;
    std::vector<std::string> GetCollectedGifts() const override { return _progress->CollectedGifts; }
    void ResetAvailableGift() override;
    void UnlockNextGift() override;

private:
    // Needed just to find the next gift; the points in it play no part here.
    kit::MetaGameConfig _config;
    StoredProgress<MetaGameMapProgress> _progress;
};

// Only logs that it was asked.
class MetaGameControllerMockImpl : public IMetaGameController {
public:
    // The space keeps the name apart from the end of the message: "memory MOCK!".
    void GameLaunched(const std::string& game) override { Note("GameLaunched", game + " "); }
    int GetPoints() const override { return Noted("GetPoints", 0); }
    int GetMaxPoints() const override { return Noted("GetMaxPoints", 0); }
    // T becomes the type of std::nullopt here, and the return turns it into an empty optional.
    std::optional<std::string> AvailableGift() const override { return Noted("AvailableGift", std::nullopt); }
    void TakeGift() override { Note("TakeGift"); }
    std::vector<std::string> GetCollectedGifts() const override { return Noted("GetCollectedGifts", std::vector<std::string>()); }
    void ResetAvailableGift() override { Note("ResetAvailableGift"); }
    void UnlockNextGift() override { Note("UnlockNextGift"); }
    // The interface's own versions do nothing silently; these overrides make the calls show up in
    // the log.
    void Cheat_UnlockNextGift() override { Note("Cheat_UnlockNextGift"); }
    void Cheat_UnlockAllGifts() override { Note("Cheat_UnlockAllGifts"); }
    void Cheat_ClearProgress() override { Note("Cheat_ClearProgress"); }

private:
    static void Note(const std::string& operation, const std::string& argument = "");
    // Logs first and hands the answer through, so that a getter stays one expression. T follows
    // from the answer, which is why the empty vector above is written out with its type.
    template <class T> static T Noted(const std::string& operation, T answer) {
        Note(operation);
        return answer;
    }
};

}
