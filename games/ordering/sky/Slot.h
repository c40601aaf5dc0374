// A star's place in the constellation, and the line from one place to the next.
#pragma once
#include "games/ordering/rules/SyntaxStarInfo.h"
#include "games/shared/lessons/hints/InPlaceVisuals.h"

namespace engine {
class LineRenderer;
}

namespace ordering {

class Star;

class Slot : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Update() override;
    bool FilledCorrect() const;

    SyntaxStarInfo info;    // of the star that belongs here
    engine::Ref<Star> star; // the one that is pinned here; it says so itself
    engine::Ref<shared::TutorialVisualHighlight> highlight;

private:
    engine::Ref<engine::Drawable> ring;
};

class Link : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Join(Slot& from, Slot& to);
    // It shines if both ends hold their own stars.
    void Check();
    // It shines if neither of them is to fly out.
    void CheckInitially();

private:
    void SetLit(bool lit);

    engine::Ref<Slot> from, to;
    engine::Color activeColor, inactiveColor;
    float activeWidth = 0.2f, inactiveWidth = 0.08f, fadeTime = 0.4f;
};

}
