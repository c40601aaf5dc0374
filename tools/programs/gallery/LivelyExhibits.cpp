// What the exhibits of text, figures and particles do when they are touched.
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "engine/touch/Input.h"

using namespace engine;

namespace gallery {

// Hears every finger, in the world's terms.
class FingerWatcher : public Component {
public:
    void Created() override {
        Engine::Current().Get<Input>().fingerChanged.Subscribe(
            *this, [this](const Finger& finger) { Touched(finger, Camera::Main()->ScreenToWorld(finger.at)); });
    }
    virtual void Touched(const Finger& finger, Vector at) = 0;
};

// A card with a text. A finger on it sets its width; a tapped link is answered.
class TextCard : public FingerWatcher {
public:
    void Settings(SettingList& list) override {
        list("text", text);
        list("answer", answer);
    }

    void Touched(const Finger& finger, Vector at) override {
        auto& card = object->Get<SpriteRenderer>();
        if (finger.phase == FingerPhase::Began) {
            held = card.WorldBounds().Contains(at);
            if (const auto link = text->LinkAt(at)) Answer(*link);
        }
        if (!held || finger.phase != FingerPhase::Moved) return;
        card.size.x = std::clamp(2 * std::abs(object->ToLocal(at).x), 2.5f, 7.8f);
        text->boxSize.x = card.size.x - 0.7f;
    }

private:
    void Answer(const std::string& link) {
        answer->text = link;
        answer->object->StopTweens();
        answer->object->scale = {};
        answer->object->ScaleTo({1, 1}, 0.6f, Ease::OutElastic);
    }

    Ref<Text> text, answer;
    bool held = false;
};

// Goes through a figure's animations and names them. A tap on the figure skips to the next.
class Repertoire : public FingerWatcher {
public:
    void Settings(SettingList& list) override {
        list("animations", animations);
        list("caption", caption);
    }

    void Started() override { Perform(); }

    void Touched(const Finger& finger, Vector at) override {
        auto& figure = object->Get<Figure>();
        if (finger.phase == FingerPhase::Began && figure.WorldBounds().Contains(at)) figure.Stop();
    }

private:
    Task<> Perform() {
        for (std::size_t turn = 0; !animations.empty(); ++turn) {
            const std::string& animation = animations[turn % animations.size()];
            caption->text = animation;
            co_await object->Get<Figure>().Play(animation);
            if (!object->Get<Figure>().Has(animation)) co_return;
        }
    }

    std::vector<std::string> animations;
    Ref<Text> caption;
};

// A tap on the figure makes it wave on a higher track, and changes its skin.
class Greeter : public FingerWatcher {
public:
    void Touched(const Finger& finger, Vector at) override {
        auto& figure = object->Get<Figure>();
        if (finger.phase != FingerPhase::Began || !figure.WorldBounds().Contains(at)) return;
        figure.SetSkins({figure.Skins().front() == "miner" ? "plain" : "miner"});
        figure.Play("wave", {.track = 1});
    }
};

// A press throws confetti, and a trail of sparks follows the finger.
class MagicWand : public FingerWatcher {
public:
    void Settings(SettingList& list) override { list("burst", burst); }

    void Touched(const Finger& finger, Vector at) override {
        object->position = at;
        if (finger.phase == FingerPhase::Began) {
            object->Parent()->Add(burst, at);
            object->Get<ParticleSystem>().Play();
        }
        if (!finger.Down()) object->Get<ParticleSystem>().Stop();
    }

private:
    Template<> burst;
};

// Copies of a template, in rows that fill an area.
class Crowd : public Component {
public:
    void Settings(SettingList& list) override {
        list("of", of);
        list("columns", columns);
        list("rows", rows);
        list("area", area);
    }

    void Started() override {
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column) {
                const Vector share{(float(column) + 0.5f) / float(columns), (float(row) + 0.5f) / float(rows)};
                object->Add(of, area.min + area.Size() * share);
            }
    }

private:
    Template<> of;
    int columns = 1, rows = 1;
    Box area;
};

void AddLivelyExhibits(Components& components) {
    components.Add<TextCard, Repertoire, Greeter, MagicWand, Crowd>();
}

}
