// What games and pages can ask of the gifts, in whichever mode they are given.
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace app {

class IMetaGameController {
public:
    virtual ~IMetaGameController() = default;

    virtual void GameLaunched(const std::string& game) = 0;
    // Both are -1 where points do not count.
    virtual int GetPoints() const = 0;
    virtual int GetMaxPoints() const = 0;
    virtual std::optional<std::string> AvailableGift() const = 0;
    virtual void TakeGift() = 0;
    virtual std::vector<std::string> GetCollectedGifts() const = 0;
    virtual void ResetAvailableGift() = 0;
    virtual void UnlockNextGift() = 0;

    // For developers' menus. No mode acts on them.
    virtual void Cheat_UnlockNextGift() {}
    virtual void Cheat_UnlockAllGifts() {}
    virtual void Cheat_ClearProgress() {}
};

}
