// Counting and adding: one or two groups of stickers, and buttons of which one says how many they are in all.
#pragma once
#include "games/math/level/FrameController.h"
#include "games/math/level/MathGame.h"

namespace math {

class StickerGame : public MathGame {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Play() override;

protected:
    struct Group {
        int count;
        std::string sprites; // parted by commas; they take turns
    };
    using MathGame::MathGame;

    // Two groups are shown as a sum.
    void Ask(const std::vector<Group>& groups, const std::vector<int>& buttons);

private:
    engine::Task<> ShowHint() override;
    void LoadStickers(const Group& group, engine::Object& parent);
    void OnTap(FrameButton& button);

    std::vector<engine::Ref<engine::Object>> stickerBases; // one for each group
    std::string startPhrase;

    std::vector<engine::Ref<engine::Object>> stickers;
};

class CountingGame : public StickerGame {
public:
    CountingGame() : StickerGame({2, "Counting", Tutorial::Counting, "math_stage2_tutorial"}) {}

private:
    int RoundCount() const override { return int(context->Config.stage2Configs.size()); }
    void CreateRound(int round) override;
};

class AdditionGame : public StickerGame {
public:
    AdditionGame() : StickerGame({3, "Addition", Tutorial::Addition, "math_stage3_tutorial"}) {}

private:
    int RoundCount() const override { return int(context->Config.stage3Configs.size()); }
    void CreateRound(int round) override;
};

}
