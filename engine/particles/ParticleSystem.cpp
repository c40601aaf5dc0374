/*
 * Runs a particle effect from birth to the last particle's end. LateUpdate, or a caller by hand,
 * gives time to Advance, which cuts it into short steps; each Step pulls, moves and removes the
 * particles that exist, then emits new ones. `emitting` tells whether more are to come,
 * `unfinished` whether Advance still has work. Particles are kept in the object's space or, with
 * `worldSpace`, in the world, and the methods that relate them to other objects convert
 * accordingly.
 */
#include "engine/particles/ParticleSystem.h"
#include "engine/base/Random.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

static constexpr float longestStep = 0.05f;
// A round of no length would use up no time, and the loop in Step would never end.
static constexpr float shortestRound = 0.01f;
// Whatever a file says, a frame ends.
static constexpr float longestAdvance = 60;
static constexpr int mostParticles = 20'000;

static float FactorAt(const Curve& curve, float lived) {
    return curve.keys.empty() ? 1 : curve.At(lived);
}

float Range::Any() const {
    return least == most ? least : Between(least, most, Random(0, 1));
}

void Read(Range& range, const Node& from) {
    Vector ends{range.least, range.most};
    Read(ends, from);
    range = {ends.x, ends.y};
}

void ParticleSystem::Burst::Settings(SettingList& list) {
    list("at", at);
    list("count", count);
}

void ParticleSystem::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("duration", duration)("loop", loop)("rate", rate)("bursts", bursts)("limit", limit);
    list("playsAtOnce", playsAtOnce)("prewarm", prewarm)("randomAge", randomAge)("destroyWhenDone", destroyWhenDone);
    list("byHand", byHand)("timeScale", timeScale)("worldSpace", worldSpace);
    list("shape", shape)("area", area)("direction", direction)("spread", spread)("outwards", outwards);
    list("sprites", sprites)("colors", colors);
    list("lifetime", lifetime)("speed", speed)("size", size)("turn", turn)("spin", spin)("facesTravel", facesTravel);
    list("gravity", gravity)("drag", drag);
    list("sizeOverLife", sizeOverLife)("alphaOverLife", alphaOverLife)("colorOverLife", colorOverLife);
    list("magnet", magnet)("pull", pull)("sink", sink);
    list.Operation("Play", [this] { Play(); });
    list.Operation("Stop", [this] { Stop(); });
}

void ParticleSystem::Enabled() {
    if (playsAtOnce) Begin();
}

void ParticleSystem::Disabled() {
    // With `unfinished` cleared too, Advance does nothing, so switching the system off does not
    // raise `finished`.
    emitting = unfinished = false;
    particles.clear();
}

void ParticleSystem::LateUpdate() {
    if (!byHand) Advance(FrameTime() * timeScale);
}

void ParticleSystem::Play() {
    for (const auto& system : object->FindAllBelow<ParticleSystem>()) system->Begin();
}

void ParticleSystem::Stop() {
    for (const auto& system : object->FindAllBelow<ParticleSystem>()) system->emitting = false;
}

void ParticleSystem::Clear() {
    for (const auto& system : object->FindAllBelow<ParticleSystem>()) system->particles.clear();
}

void ParticleSystem::Begin() {
    if (emitting && loop) return;
    emitting = unfinished = true;
    time = owed = headStart = 0;
    const float round = std::max(duration, shortestRound);
    // Whole rounds that cover the longest life, so that the loop is full and still at a round's
    // start: a duration of 2 and a lifetime of 5 give 3 rounds, 6 seconds.
    if (prewarm && loop) headStart += round * std::ceil(lifetime.most / round);
    if (randomAge) headStart += Random(0, round);
}

void ParticleSystem::Emit(int count) {
    for (int i = 0; i < count && HasRoom(); ++i) Add({}, 0);
}

void ParticleSystem::EmitAt(Vector worldPoint, int count) {
    const Vector origin = object->ToLocal(worldPoint);
    // A position that is not a number would stay so through every Move.
    if (std::isnan(origin.x)) return;
    for (int i = 0; i < count && HasRoom(); ++i) Add(origin, 0);
}

void ParticleSystem::Advance(float seconds) {
    if (!unfinished) return;
    seconds = std::min(longestAdvance, seconds + std::exchange(headStart, 0));
    // 0.12 seconds become 3 steps of 0.04. With no time, or less than none, there are no steps and
    // the division below is not reached.
    const int steps = int(std::ceil(std::max(seconds, 0.f) / longestStep));
    for (int step = 0; step < steps; ++step) Step(seconds / float(steps));
    FinishIfDone();
}

void ParticleSystem::Step(float seconds) {
    if (magnet && magnet->Active()) Attract(seconds);
    for (Particle& particle : particles) Move(particle, seconds);
    std::erase_if(particles, [this](const Particle& particle) { return IsOver(particle); });

    const float round = std::max(duration, shortestRound);
    // A step may cross the end of a round. At 0.97 of a 1 second round, a step of 0.05 emits for
    // 0.03, then for 0.02 of the next round, or stops there without `loop`.
    while (emitting && time + seconds >= round) {
        // The time can be past the end if the duration was shortened meanwhile.
        const float rest = std::max(round - time, 0.f);
        EmitDue(rest);
        seconds -= rest;
        time = 0;
        emitting = loop;
    }
    // Emission comes after moving, because Add already moves a newborn by its age; Move above
    // would age it twice.
    if (emitting) EmitDue(seconds);
}

// Each particle is born as old as it would be by now, so that a stream has no lumps.
void ParticleSystem::EmitDue(float seconds) {
    const float until = time + seconds;
    for (const Burst& burst : bursts)
        if (burst.at >= time && burst.at < until) Emit(burst.count);
    owed += std::max(rate, 0.f) * seconds;
    while (owed >= 1 && HasRoom()) {
        owed -= 1;
        // What is still owed tells how long ago this one was due: at a rate of 100, a step of 0.05
        // bears particles aged 0.04, 0.03, 0.02, 0.01 and 0.
        Add({}, owed / rate);
    }
    // Keeps the fraction only. Whole particles that found no room are dropped, or they would all
    // burst out once there is some.
    owed = std::isfinite(owed) ? std::fmod(owed, 1.f) : 0;
    time = until;
}

bool ParticleSystem::HasRoom() const {
    return Count() < std::min(limit, mostParticles);
}

void ParticleSystem::Add(Vector origin, float age) {
    const Vector offset = PointInShape();
    // An offset of zero has no angle, so there `direction` holds even with `outwards`.
    const float heading = (outwards && offset != Vector{} ? offset.Angle() : direction) + spread * Random(-0.5f, 0.5f);
    Particle particle{.at = origin + offset,
                      .velocity = Vector::Towards(heading) * speed.Any(),
                      .lifetime = std::max(lifetime.Any(), 0.001f),
                      .size = size.Any(),
                      .turn = turn.Any(),
                      .spin = spin.Any()};
    if (!colors.empty()) particle.color = Random(colors);
    if (sprites.size() > 1) particle.sprite = RandomInteger(0, int(sprites.size()));
    if (worldSpace) {
        const Placement world = object->World();
        particle.at = world(particle.at);
        // Taking away where the origin lands leaves turn and scale without the object's position.
        particle.velocity = world(particle.velocity) - world(Vector{});
        particle.scale = std::sqrt(std::abs(world.Determinant()));
    }
    Move(particle, age);
    particles.push_back(particle);
    unfinished = true;
}

Vector ParticleSystem::PointInShape() const {
    if (shape == EmitterShape::Point) return {};
    if (shape == EmitterShape::Box) return area * Vector{Random(-0.5f, 0.5f), Random(-0.5f, 0.5f)};
    const Vector onRim = area / 2 * Vector::Towards(Random(0, 360));
    // The root spreads points evenly: a quarter of them fall within half the radius, which is a
    // quarter of the area.
    return shape == EmitterShape::Ring ? onRim : onRim * std::sqrt(Random(0, 1));
}

void ParticleSystem::Move(Particle& particle, float seconds) const {
    particle.age += seconds;
    // Dividing keeps a strong drag from reversing the motion: at 30 and a step of 0.05,
    // multiplying by 1 - 1.5 would. At 1, twenty such steps leave 1 / 1.05^20, about 0.38.
    particle.velocity = (particle.velocity + gravity * (particle.scale * seconds)) / (1 + drag * seconds);
    particle.at += particle.velocity * seconds;
    particle.turn += particle.spin * seconds;
}

void ParticleSystem::Attract(float seconds) {
    const Vector goal = worldSpace ? magnet->WorldPosition() : object->ToLocal(magnet->WorldPosition());
    for (Particle& particle : particles) particle.velocity += (goal - particle.at).Direction() * (pull * seconds);
}

bool ParticleSystem::IsOver(const Particle& particle) const {
    if (particle.age >= particle.lifetime) return true;
    return sink && sink->Running() &&
           sink->Contains(sink->object->ToLocal(worldSpace ? particle.at : object->ToWorld(particle.at)));
}

void ParticleSystem::FinishIfDone() {
    if (Playing()) return;
    for (const auto& system : object->FindAllBelow<ParticleSystem>())
        if (system->Running() && system->Playing()) return;
    // Cleared before the event, so that a listener may call Play or Emit, which set it again. If
    // one does, the check below spares the object.
    unfinished = false;
    finished.Raise();
    if (destroyWhenDone && !Playing()) object->Destroy();
}

Color ParticleSystem::ColorAt(float lived) const {
    const Color faded = Color{}.WithAlpha(FactorAt(alphaOverLife, lived));
    if (colorOverLife.empty()) return faded;
    const std::size_t last = colorOverLife.size() - 1;
    const float place = lived * float(last);
    const auto from = std::size_t(place);
    // Four colors at half of life give place 1.5, midway between the second and the third. At the
    // very end there is no next color, hence the min.
    return faded * Between(colorOverLife[from], colorOverLife[std::min(from + 1, last)], place - float(from));
}

void ParticleSystem::Draw(Painter& painter) const {
    const Placement space = worldSpace ? Placement{.z = painter.Placed().z} : painter.Placed();
    painter.Scatter();
    for (const Particle& particle : particles) {
        const Sprite& sprite = particle.sprite < sprites.size() ? sprites[particle.sprite] : Sprite::White();
        if (!sprite) continue;
        // A particle can be born older than its lifetime and is removed only in the next step;
        // without the min, ColorAt would read past its colors.
        const float lived = std::min(particle.age / particle.lifetime, 1.f);
        const float width = particle.size * particle.scale * FactorAt(sizeOverLife, lived);
        const float degrees = facesTravel ? particle.turn + particle.velocity.Angle() : particle.turn;
        const Vector right = Vector::Towards(degrees) * (width / sprite.Size().x);
        const Placement placement{right.x, right.y, -right.y, right.x, particle.at.x, particle.at.y};
        painter.Quad(sprite, space * placement, sprite.Bounds(), particle.color * ColorAt(lived));
    }
}

Box ParticleSystem::Bounds() const {
    const Placement space = worldSpace ? object->World() : Placement{};
    std::optional<Box> bounds;
    for (const Particle& particle : particles) {
        const Box box = Box::Around(space.Inside(particle.at), Vector::Both(particle.size));
        bounds = bounds.value_or(box).With(box.min).With(box.max);
    }
    return bounds.value_or(Box{});
}

}
