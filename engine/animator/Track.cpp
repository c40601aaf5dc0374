/*
 * Makes tracks that write a clip's values straight into the fields of objects and components.
 * Track::Read splits a target into object, component and value, finds the field among the
 * settings, and lets the field's type decide how the keys are read and which kind of track
 * results. Floats, vectors and colors flow along curves and can be blended; everything else steps
 * from key to key. Tracks hold raw pointers into their targets, so they test a reference to the
 * holder before each access.
 */
#include "engine/animator/Track.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Settings.h"

namespace engine {
namespace {

// Types that can be taken apart into floats and blended; the others can only switch from one value
// to the next.
template <class T>
concept Flowing = std::same_as<T, float> || std::same_as<T, Vector> || std::same_as<T, Color>;

// The numbers in a value, by the letters that name them.
using Channels = std::vector<std::pair<std::string_view, float*>>;
// The pointers lead into `value`, which must outlive them. The order within each overload matters,
// because the channels of keys and target are paired by index.
Channels ChannelsOf(float& value) {
    return {{"", &value}};
}
Channels ChannelsOf(Vector& value) {
    return {{"x", &value.x}, {"y", &value.y}};
}
Channels ChannelsOf(Color& value) {
    return {{"r", &value.r}, {"g", &value.g}, {"b", &value.b}, {"a", &value.a}};
}

template <class T> struct Key {
    float time = 0;
    T value{};
    std::optional<Ease> ease; // of the way to this key
};

template <class T> std::vector<Key<T>> ReadKeys(const Node& from) {
    std::vector<Key<T>> keys;
    for (const Node& item : from.Items()) {
        const std::vector<Node> parts = item.Items();
        // An ease makes sense only between values that flow, so a third part is refused for
        // stepping types.
        if (parts.size() != 2 && (parts.size() != 3 || !Flowing<T>)) {
            item.Expected(Flowing<T> ? "[time, value] or [time, value, ease]" : "[time, value]");
            continue;
        }
        Key<T> key;
        Read(key.time, parts[0]);
        Read(key.value, parts[1]);
        if (parts.size() == 3) Read(key.ease, parts[2]);
        // Keys must not go back in time, as later searches rely on their order. Equal times are
        // allowed and make a jump, since the later of the two counts from that moment.
        if (!keys.empty() && key.time < keys.back().time) item.Complain("comes before the key before it");
        else keys.push_back(std::move(key));
    }
    return keys;
}

// Where a track's values go. It is touched only while its holder lives.
template <class T> struct Target {
    // Must own `field`, or be what `set` acts on, since its life is taken as theirs.
    Ref<Mortal> holder;
    T* field = nullptr;
    std::function<void(const T&)> set; // for what has no field
};

// Bools, whole numbers, texts and sprites: each holds until the next key.
template <class T> class SteppingTrack : public Track {
public:
    SteppingTrack(Target<T> target, std::vector<Key<T>> keys) : target(std::move(target)), keys(std::move(keys)) {}

    // Needs at least one key, which MakeTrack ensures.
    float Length() const override { return keys.back().time; }
    void Begin() override {}
    void Show(float time, float) override {
        // The search skips the first key, so `next[-1]` exists even before that key's time. The
        // small tolerance lets a summed time such as 0.49995 already reach a key at 0.5. Of keys
        // at 0 and 0.5, time 0.25 shows the first and 0.5 the second.
        const auto next = std::ranges::upper_bound(keys.begin() + 1, keys.end(), time + 1e-4f, {}, &Key<T>::time);
        if (!target.holder) return;
        if (target.field) *target.field = next[-1].value;
        else target.set(next[-1].value);
    }

private:
    Target<T> target;
    std::vector<Key<T>> keys;
};

// Splits the value into one curve per number: the keys [0, [0, 0]] and [1, [4, 2]] give x a curve
// from 0 to 4 and y one from 0 to 2. Eases belong to the keys, so the channels share them.
template <class T> class FlowingTrack : public Track {
public:
    FlowingTrack(const Target<T>& target, std::vector<Key<T>> keys) : holder(target.holder) {
        for (const auto& [name, field] : ChannelsOf(*target.field)) channels.push_back({field});
        for (Key<T>& key : keys) {
            const Channels numbers = ChannelsOf(key.value);
            for (std::size_t i = 0; i < channels.size(); ++i) channels[i].curve.keys.push_back({key.time, *numbers[i].second});
            eases.push_back(key.ease);
        }
        // Done once all the keys are in.
        for (Channel& channel : channels) channel.curve.Smooth();
    }

    // All channels have the same key times, so the first speaks for all.
    float Length() const override { return channels[0].curve.keys.back().time; }
    // Has to come before a Show with a weight below 1, which blends from what is noted here.
    void Begin() override {
        if (!holder) return;
        for (Channel& channel : channels) channel.noted = *channel.field;
    }
    void Show(float time, float weight) override {
        if (!holder) return;
        // Blends from the noted value and not from the field as it is now, so repeated frames do
        // not add up. Noted 8, curve at 0 and weight 0.25 give 6.
        for (const Channel& channel : channels) *channel.field = Between(channel.noted, At(channel.curve, time), weight);
    }

private:
    struct Channel {
        float* field;
        Curve curve;
        float noted = 0;
    };

    // `index` is the key ahead, whose ease rules the way to it. Before the first key, after the
    // last or without an ease, the smoothed curve answers. Otherwise the ease bends a straight
    // line: from 0 to 80 with InQuad, halfway in time gives 20. The divisor cannot be 0, because
    // `next` is strictly later than `time` and `from` is not.
    float At(const Curve& curve, float time) const {
        const auto next = std::ranges::upper_bound(curve.keys, time, {}, &Curve::Key::time);
        const std::size_t index = next - curve.keys.begin();
        if (index == 0 || index == eases.size() || !eases[index]) return curve.At(time);
        const Curve::Key &from = next[-1], &to = *next;
        return Between(from.value, to.value, Eased(*eases[index], (time - from.time) / (to.time - from.time)));
    }

    Ref<Mortal> holder;
    std::vector<Channel> channels;
    std::vector<std::optional<Ease>> eases;
};

template <class T> std::unique_ptr<Track> MakeTrack(Target<T> target, const Node& from) {
    std::vector<Key<T>> keys = ReadKeys<T>(from);
    if (keys.empty()) {
        from.Complain("has no keys");
        return nullptr;
    }
    if constexpr (Flowing<T>) return std::make_unique<FlowingTrack<T>>(target, std::move(keys));
    else return std::make_unique<SteppingTrack<T>>(std::move(target), std::move(keys));
}

// Finds one number within a larger setting: "color.r" looks up "color" as a T and then its channel
// "r".
template <class T> float* FindChannel(const SettingList& settings, std::string_view path) {
    const std::size_t dot = path.rfind('.');
    T* whole = dot == path.npos ? nullptr : settings.Find<T>(path.substr(0, dot));
    if (!whole) return nullptr;
    for (const auto& [name, field] : ChannelsOf(*whole))
        if (name == path.substr(dot + 1)) return field;
    return nullptr;
}

// Tries the name as a whole setting under each type before taking it as a channel. The field found
// must lie in the holder, because the callers' setting lists are gone once the track is made.
std::unique_ptr<Track> TrackOfSetting(Mortal& holder, const SettingList& settings, std::string_view name, const Node& keys) {
    if (auto* field = settings.Find<float>(name)) return MakeTrack<float>({holder, field}, keys);
    if (auto* field = settings.Find<Vector>(name)) return MakeTrack<Vector>({holder, field}, keys);
    if (auto* field = settings.Find<Color>(name)) return MakeTrack<Color>({holder, field}, keys);
    if (auto* field = settings.Find<bool>(name)) return MakeTrack<bool>({holder, field}, keys);
    if (auto* field = settings.Find<int>(name)) return MakeTrack<int>({holder, field}, keys);
    if (auto* field = settings.Find<std::string>(name)) return MakeTrack<std::string>({holder, field}, keys);
    if (auto* field = settings.Find<Sprite>(name)) return MakeTrack<Sprite>({holder, field}, keys);
    if (auto* field = FindChannel<Vector>(settings, name)) return MakeTrack<float>({holder, field}, keys);
    if (auto* field = FindChannel<Color>(settings, name)) return MakeTrack<float>({holder, field}, keys);
    keys.Complain("no value '" + std::string(name) + "' that can be animated");
    return nullptr;
}

std::unique_ptr<Track> TrackOfObject(Object& object, std::string_view name, const Node& keys) {
    // Goes through SetActive instead of a field. The lambda keeps a bare reference, which relies
    // on Show testing the holder first.
    if (name == "active") return MakeTrack<bool>({.holder = object, .set = [&object](bool on) { object.SetActive(on); }}, keys);
    SettingList values;
    values("at", object.position)("scale", object.scale)("rotation", object.rotation)("z", object.z);
    return TrackOfSetting(object, values, name, keys);
}

std::unique_ptr<Track> TrackOfComponent(Object& object, std::string_view path, const Node& keys) {
    const std::string_view type = path.substr(0, path.find('.'));
    // For a path with no dot, `min` keeps the start within the text, where substr would otherwise
    // throw; the name is then empty.
    const std::string_view name = path.substr(std::min(path.size(), type.size() + 1));
    // If several components have this type, the first one found is animated.
    for (const Ref<Component>& one : object.FindAll<Component>()) {
        if (NameOf(one->Type().info) != type) continue;
        if (name == "enabled") return MakeTrack<bool>({.holder = one, .set = [one](bool on) { one->SetEnabled(on); }}, keys);
        SettingList settings;
        one->Settings(settings);
        return TrackOfSetting(*one, settings, name, keys);
    }
    keys.Complain("no " + std::string(type) + " on '" + object.name + "'");
    return nullptr;
}

}

std::unique_ptr<Track> Track::Read(Object& top, std::string_view target, const Node& keys) {
    // Without a colon the path is empty and stands for `top` itself.
    const std::size_t colon = target.rfind(':');
    const std::string_view path = colon == target.npos ? "" : target.substr(0, colon);
    const std::string_view value = colon == target.npos ? target : target.substr(colon + 1);
    Object* object = top.At(path).Get();
    if (!object) {
        keys.Complain("no object '" + std::string(path) + "'");
        return nullptr;
    }
    // A capital first letter marks a component, as in "SpriteRenderer.color", while "scale.y" is
    // the object's own. The cast is needed because isupper is undefined for negative chars.
    const bool ofComponent = !value.empty() && std::isupper(static_cast<unsigned char>(value[0]));
    return ofComponent ? TrackOfComponent(*object, value, keys) : TrackOfObject(*object, value, keys);
}

}
