// Keeps fingers off one scope for as long as anybody holds a token. Other scopes, such as the host's popups, are not affected.
#pragma once
#include "engine/scene/Scope.h"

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
    // No token ever holds touches off this object: the back button.
    void Spare(engine::Object& object) { spared.push_back(object); }
    bool Locked() const;

private:
    bool Lets(const engine::Object& touched) const;

    std::vector<std::weak_ptr<const Objects>> tokens;
    Objects spared;
};

}
