// A child who plays a word game with a real finger, and small courses written in a line.
#pragma once
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Camera.h"
#include "games/shared/words/Crossing.h"
#include "games/shared/words/ReadingConfig.h"

namespace shared {

// "m a | ma": blanks part the platforms, bars the parts.
inline ReadingLevelConfig LevelOf(std::string_view text, int stage = 1) {
    ReadingLevelConfig level{.Stage = stage};
    for (const std::string& part : engine::SplitNonEmpty(text, "|")) {
        auto& tasks = level.LevelParts.emplace_back().PlatformInfos;
        for (const std::string& glyph : engine::SplitNonEmpty(part, " "))
            tasks.push_back(
                {.sizeConfig = ReadingSizeConfig{.Size = int(engine::CharacterCount(glyph))}, .GlyphName = glyph});
    }
    return level;
}

// The other way round.
inline std::string TextOf(const ReadingLevel& level) {
    std::vector<std::string> parts;
    for (const ReadingLevel::Part& part : level.parts) {
        std::vector<std::string> glyphs;
        for (const ReadingBubbleInfo& info : part.wanted) glyphs.push_back(info.GlyphName);
        parts.push_back(engine::Join(glyphs, " "));
    }
    return engine::Join(parts, " | ");
}

class WordsChild {
public:
    explicit WordsChild(engine::TestScene& game) : game(game) {}

    Crossing& Scene() const { return *game.Find<Crossing>(); }

    // Until there is a bubble to tap or a bridge to swipe.
    bool Wait() const {
        const auto ready = [this] {
            const engine::Ref<Crossing> crossing = game.Find<Crossing>();
            const engine::Ref<ReadingBubble> bubble = crossing ? crossing->GetRightBubble() : nullptr;
            return bubble ? !bubble->Locked() && !bubble->IsTutorialLock && Sees(*bubble)
                          : crossing && crossing->IsPartCompleted();
        };
        return game.Find<Crossing>() ? game.PlayUntil(ready, 30) : game.WaitUntil(ready);
    }

    static bool Sees(const ReadingBubble& bubble) {
        return engine::Camera::Main()->WorldBounds().Contains(bubble.object->WorldPosition());
    }

    void TapWrong() const {
        ASSERT_TRUE(Wait());
        game.Play(1);
        for (const engine::Ref<ReadingBubble>& bubble : Scene().bubbles->GetBubbles())
            if (!bubble->BubbleInfo().Matches(Scene().GetActivePlatformAnimated()->BubbleInfo()))
                return game.Tap(*bubble->object);
        FAIL() << "all bubbles are right";
    }

    // It tries again where a tap came too soon, or met a neighbour.
    void FillPart() const {
        for (int taps = 0; taps < 400; ++taps) {
            ASSERT_TRUE(Wait()) << "nothing to do in " << TextOf(Scene().Level());
            if (Scene().IsPartCompleted()) return;
            game.Tap(*Scene().GetRightBubble()->object);
        }
        FAIL() << "stuck in " << TextOf(Scene().Level());
    }

    void Swipe() const {
        game.Drag(game.screenSize * engine::Vector{0.3f, 0.2f}, game.screenSize * engine::Vector{0.8f, 0.3f}, 0.2f);
        ASSERT_FALSE(Scene().IsPartCompleted());
    }

    // To its last swipe. Gives its text.
    std::string PlayLevel() const {
        for (bool last = false; !last && !testing::Test::HasFatalFailure(); Swipe()) {
            FillPart();
            last = Scene().OnLastPart();
        }
        return TextOf(Scene().Level());
    }

private:
    engine::TestScene& game;
};

}
