// Many small short-lived sprites: sparks, confetti, smoke. Lengths are in its object's units, times in scaled seconds.
#pragma once
#include "engine/drawing/Drawable.h"

namespace engine {

// Each particle takes a number between the two. In a file: [least, most], or one number.
struct Range {
    float least = 0, most = 0;
    float Any() const;
};
void Read(Range& range, const Node& from);

// Where particles are born. Disc and Ring are as wide and high as the area.
NAMED_ENUM(EmitterShape, Point, Box, Disc, Ring);

class ParticleSystem : public Drawable {
public:
    struct Burst {
        void Settings(SettingList& list);

        float at = 0; // seconds into each round
        int count = 10;
    };

    // When it emits no more and the last particle has gone, also of the systems below it.
    Event<> finished;

    void Settings(SettingList& list) override;
    void Enabled() override;
    void Disabled() override;
    void LateUpdate() override;
    void Draw(Painter& painter) const override;
    Box Bounds() const override;

    // These three also act on the systems below it, so that an effect can be made of several.
    // Play begins a round anew, unless it is in a loop already. After Stop, particles live to their end.
    void Play();
    void Stop();
    void Clear();
    void Emit(int count = 1);
    void EmitAt(Vector worldPoint, int count = 1);
    // On top of the frame's own step, unless `byHand`.
    void Advance(float seconds);

    bool Emitting() const { return emitting; }
    bool Playing() const { return emitting || !particles.empty(); }
    int Count() const { return int(particles.size()); }

    float duration = 1; // of a round
    bool loop = true;
    float rate = 10; // particles a second
    std::vector<Burst> bursts;
    int limit = 1000;
    bool playsAtOnce = true; // whenever it is enabled
    bool prewarm = false;    // a loop begins as if it had been running for long
    bool randomAge = false;  // it begins anywhere in its round, so that many do not pulse as one
    bool destroyWhenDone = false;
    bool byHand = false;
    float timeScale = 1;     // 0 pauses it
    bool worldSpace = false; // particles stay behind when the object moves

    EmitterShape shape = EmitterShape::Point;
    Vector area{1, 1};
    float direction = 90, spread = 360; // degrees; the spread is the whole fan's
    bool outwards = false;              // away from the middle of the shape, in place of `direction`

    std::vector<Sprite> sprites; // each particle takes one
    std::vector<Color> colors;   // likewise
    Range lifetime{1, 1}, speed{1, 1};
    Range size{0.3f, 0.3f}; // the width
    Range turn, spin;       // degrees, and degrees a second
    bool facesTravel = false;
    Vector gravity;
    float drag = 0;                   // at 1, a particle keeps about a third of its speed each second
    Curve sizeOverLife;               // a factor, over 0..1
    Curve alphaOverLife;              // likewise
    std::vector<Color> colorOverLife; // factors, evenly spread

    Ref<Object> magnet; // while it is active, it draws the particles to itself
    float pull = 10;    // units a second, each second
    Ref<Drawable> sink; // a collider or a touch area: particles die inside it

private:
    struct Particle {
        Vector at, velocity;
        float age = 0, lifetime = 0;
        float size = 0, turn = 0, spin = 0;
        float scale = 1; // in world space, that of the object when it was born
        Color color;
        std::uint32_t sprite = 0;
    };

    void Begin();
    void Step(float seconds);
    void EmitDue(float seconds);
    bool HasRoom() const;
    void Add(Vector origin, float age);
    Vector PointInShape() const;
    void Move(Particle& particle, float seconds) const;
    void Attract(float seconds);
    bool IsOver(const Particle& particle) const;
    Color ColorAt(float lived) const;
    void FinishIfDone();

    std::vector<Particle> particles;
    bool emitting = false, unfinished = false;
    float time = 0;      // in the round
    float owed = 0;      // the fraction of a particle that the rate has earned
    float headStart = 0; // taken with the next step, when the object stands in its place
};

}
