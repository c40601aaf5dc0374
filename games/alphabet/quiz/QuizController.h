// The quiz stage: words with a picture and a missing letter, and stones to fill the gap with. It ends with the trophy.
#pragma once
#include "games/alphabet/parts/Stage.h"
#include "games/alphabet/quiz/QuizRocketship.h"
#include "games/alphabet/quiz/QuizSymbol.h"

namespace alphabet {

class QuizController : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Celebrate() override;

private:
    struct Match {
        engine::Ref<QuizSymbol> stone, gap;
    };
    // Each finger holds the stone on which it came down.
    struct Hold {
        std::shared_ptr<const engine::Touch> finger;
        engine::Ref<QuizSymbol> stone;
        engine::Vector heardAt;

        bool Carries() const { return finger->Slipped(); }
        // Who lets go comes last, so the stone lies where that finger has left it.
        std::pair<bool, bool> Rank() const { return {Carries(), !finger->down}; }
    };

    engine::Task<> Play() override;
    void Hint() override;
    const QuizWordConfig& CurrentWord() const { return Game().Level().quiz_words[wordIdx]; }
    // For developers.
    engine::Task<> SkipToFlight();
    // On the empty stone: both forms, side by side.
    void ShowWonLetter();
    void RaisePicture(const std::string& wordId);
    void OnPress(engine::Vector at);
    void RevealWord();
    engine::Task<> AskForWord();
    engine::Task<Match> AwaitMatch();
    // The next stone that the child lets go. A thumb may rest on others meanwhile, or move along.
    engine::Task<engine::Ref<QuizSymbol>> NextDrop();
    void PickUp(QuizSymbol& stone);
    // Says whether that is to be heard.
    bool Carry(std::vector<Hold>& holds) const;
    // The stone that is dropped now: over a gap whoever let it go, elsewhere by a finger that has done more than any other.
    // What else is let go floats home.
    engine::Ref<QuizSymbol> LetGo(std::vector<Hold>& holds) const;
    engine::Ref<QuizSymbol> GapFor(const QuizSymbol& stone, float reach) const;
    bool OverGap(const QuizSymbol& stone) const; // right or wrong
    void Miss(engine::Ref<QuizSymbol> stone);
    engine::Task<> Fill(Match match);

    engine::Template<QuizSymbol> symbolTemplate;
    std::vector<engine::Vector> variantAnchors;
    engine::Vector anchorWord, trophyTopAnchor, trophyLowAnchor;
    float triggerDistance = 1.6f;
    engine::Ref<engine::Object> trophy;
    engine::Ref<engine::SpriteRenderer> trophyImage;
    engine::Ref<QuizRocketship> rocketship;

    int wordIdx = 0;
    std::vector<engine::Ref<QuizSymbol>> wordSymbols, stones;
    Match lastMatch;
    bool firstInput = false, ending = false;
};

}
