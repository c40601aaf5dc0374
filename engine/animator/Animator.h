// Moves objects by clips, and goes from state to state as its parameters say. See docs/physics-sound-animator.md.
#pragma once
#include "engine/scene/Object.h"

namespace engine {

class Components;
struct AnimatorGraph;
struct JsonFile;

// In a file: the path of a resource, or the same content in place.
struct AnimatorFile {
    std::shared_ptr<const JsonFile> content;
};
void Read(AnimatorFile& file, const Node& from);

// Disabled, it waits. When its object goes inactive it forgets its state and parameters, and later begins anew.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    AnimatorFile graph; // read at its first use
    float speed = 1;
    bool unscaled = false;
    // After the state's own calls.
    Event<const std::string&> stateEntered, stateExited;

    void Settings(SettingList& list) override;
    void Started() override;
    void Update() override;
    void LateUpdate() override;
    void Disabled() override;

    // A name that the file lacks is a fault, here and below.
    void SetBool(std::string_view name, bool value);
    void SetFloat(std::string_view name, float value);
    void SetInt(std::string_view name, int value);
    float GetFloat(std::string_view name);
    // It stays set until a transition uses it.
    void SetTrigger(std::string_view name);
    void ResetTrigger(std::string_view name);

    // At once, from this share of the clip; also if it is in that state already. While it is off: when it is next on.
    void Play(std::string_view state, float share = 0);
    // Blends from the values as they stand. Nothing happens if it is in that state already.
    void CrossFade(std::string_view state, float seconds);

    bool HasState(std::string_view name);
    // Both are empty if there is none.
    std::string State() const;
    std::string ClipName() const;
    // How many lengths of its clip the state has lasted; it counts on beyond 1.
    float StateShare() const;
    // In seconds, at speed 1. None if there is no such clip.
    std::optional<float> ClipLength(std::string_view clip);
    float StateLength() const;

private:
    class Player;
    Player& GetPlayer();

    std::unique_ptr<Player> player;
};

void AddAnimatorComponents(Components& components);

}
