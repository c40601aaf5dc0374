// Keeps fingers off one scope for as long as anybody holds a token, and lets nobody choose what has only just come.
// Other scopes, such as the host's popups, are not affected.
#pragma once
#include "engine/scene/Scope.h"

namespace engine {
struct Touch;
}

namespace common {

// `const auto lock = TouchLock::Of(*this).Take();` in a task is released however the task ends.
// No press and no click gets through meanwhile; a drag that has begun is heard to its end.
class TouchLock : public engine::System {
public:
    using Objects = std::vector<engine::Ref<engine::Object>>;
    using Token = std::shared_ptr<const Objects>;

    explicit TouchLock(engine::Scope& scope);
    static TouchLock& Of(const engine::Owner& owner) { return owner.GetScope().Get<TouchLock>(); }

    // This token lets touches through to the exceptions and all below them; other tokens may still hold them off.
    [[nodiscard]] Token Take(Objects exceptions = {});
    // Nothing here ever holds touches off this object: the back button.
    void Spare(engine::Object& object) { spared.push_back(object); }
    bool Locked() const;

    // Something new begins to come under the fingers, and stands in so many seconds. Children tap twice, and on through every
    // show: until it stands it takes no click, and then none for two seconds, unless a press after a rest has shown that the
    // child has looked; that may come a little early. Presses and drags get through.
    void Settle(float seconds = 0);
    // This is played with by clicks, as a toy is, and takes them also while it is new.
    void AnswerAtOnce(engine::Object& toy) { toys.push_back(toy); }

private:
    bool Lets(const engine::Object& touched) const;
    void OnPress(engine::Touch& touch);

    std::vector<std::weak_ptr<const Objects>> tokens;
    Objects spared, toys;
    // Of what has come last. From `seenFrom` on, a press after a rest shows that the child has looked.
    double standsAt = 0, seenFrom = 0, heardFrom = 0;
};

}
