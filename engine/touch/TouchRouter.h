// Brings fingers and the wheel to what the eye sees under them, on canvases and in the world alike.
#pragma once
#include "engine/touch/Input.h"
#include "engine/touch/Touch.h"

namespace engine {

// `Engine::Current().Get<TouchRouter>()`
class TouchRouter : public System {
public:
    struct Hit {
        Ref<Drawable> drawable;
        View view;
    };
    // Touches are blocked for as long as anybody keeps one.
    using Blocking = std::shared_ptr<const void>;

    explicit TouchRouter(Scope& scope);

    // Every press that is not blocked, also on nothing, before anyone is asked. A handler may say that it is `unseen`.
    Event<Touch&> pressing;

    // What takes touches at this point of the screen: the front-most, and all from front to back.
    Hit Under(Vector point) const;
    std::vector<Hit> AllUnder(Vector point) const;
    // A point of the screen where a finger meets this object or something below it; if there is none, its middle.
    Vector ScreenPointOf(const Object& object) const;
    // Something that fills the screen lies over it, as a popup's shade does. What no finger reaches should not hear keys.
    bool BehindShade(const Object& object) const;

    // Of this scope's objects only those in these layers can be touched; others let the finger through.
    void SetLayers(Scope& of, LayerMask layers);
    LayerMask LayersOf(const Scope& of) const;
    // The same by a question, which is asked only while the scope lives. common::TouchLock sets it.
    void SetGate(Scope& of, std::function<bool(const Object&)> lets);
    // No press, click or drag begins meanwhile. Fingers that are down are still heard to end.
    [[nodiscard]] Blocking Block() const { return blockings; }
    bool Blocked() const { return blockings.use_count() > 1; }

    void DeliverInput() override;

private:
    using Listeners = std::vector<Ref<Touchable>>;
    struct Track : Touch {
        Listeners pressListeners, dragListeners, entered;
        bool dragOffered = false, movedInFrame = false, onApp = false;
        double liftedAt = 0;
    };

    void OnFinger(const Finger& finger);
    void OnWheel(Vector at, Vector notches) const;
    void Press(const Finger& finger);
    bool MeantForWhatWasThere(Vector at);
    void Move(Track& track, Vector to) const;
    void OfferDrag(Track& track) const;
    void Lift(Track& track, bool cancelled) const;
    void Drop(Track& track) const;
    static void Hover(Track& track, Object* over);
    std::vector<Hit> Search(Vector point, std::size_t most) const;
    bool Reachable(const Object& object, const View& view) const;

    std::map<int, std::shared_ptr<Track>> tracks;
    std::vector<std::shared_ptr<const Track>> recentTaps;
    double lastPress = -INFINITY;
    std::vector<std::pair<Ref<Scope>, LayerMask>> scopeLayers;
    std::vector<std::pair<Ref<Scope>, std::function<bool(const Object&)>>> gates;
    Blocking blockings = std::make_shared<int>();
};

}
