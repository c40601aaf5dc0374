// What the swimmer is glad to meet, or does not notice: stars, corals, keys, guides, checkpoints, and the fish to free.
#pragma once
#include "games/maze/level/Contact.h"

namespace engine {
class AudioSource;
class Figure;
}

namespace maze {

// A contact that shows the figure on its object.
class FigureContact : public Contact {
protected:
    engine::Figure& View() const;
};

class StarController : public FigureContact {
public:
    void Settings(engine::SettingList& list) override;
    void Meet(PlayerCharacter& player) override;

private:
    engine::Task<> Hide();

    engine::Template<> effect;
};

class CoralController : public FigureContact {
public:
    void Meet(PlayerCharacter& player) override;
};

// What ties a key to its door.
struct Key {
    int compatibilityIndex = 0;
    engine::Color color;
};

class KeyController : public FigureContact {
public:
    void Startup(Key which);
    void Meet(PlayerCharacter& player) override;

private:
    engine::Task<> Vanish();

    Key key;
};

// Points the way, and darts off along it.
class FishHelpController : public FigureContact {
public:
    void Startup(engine::Vector secondPoint);
    void Meet(PlayerCharacter&) override { Hide(); }

private:
    engine::Task<> Hide();
};

// Unseen; tells the analytics how far the child has come.
class CheckPointController : public Contact {
public:
    void Meet(PlayerCharacter& player) override;

    float type = 0;
};

class TargetObjectController : public FigureContact {
public:
    void Startup(const std::string& skin);
    void EnableSound();
    void Meet(PlayerCharacter& player) override;
    // The cage bursts. Gives the seconds that this takes.
    float Hide();

private:
    engine::Task<> Wait();
};

// The AudioSource on its object is heard only while the object is on the screen.
class VisibleTrigger : public engine::Component {
public:
    void Created() override { LateUpdate(); }
    void LateUpdate() override;
};

}
