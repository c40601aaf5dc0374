// The kinds of shape that houses are built of: the resource "ruzirirurevo/shapes". Two shapes match if they are of one kind.
#pragma once
#include "engine/scene/Scope.h"
#include "games/shared/motion/Path.h"

namespace shapes {

struct ShapeKind {
    void Settings(engine::SettingList& list);
    // Closed. Its corners are as round at every size.
    shared::Path OutlineAt(float size) const;

    float sizeOnRope = 1;
    std::vector<std::vector<float>> outline; // corners and arcs
};

class ShapeKinds : public engine::System {
public:
    explicit ShapeKinds(engine::Scope& scope);
    static ShapeKinds& Of(const engine::Owner& owner) { return owner.GetScope().Get<ShapeKinds>(); }

    // Throws if there is none of this name.
    const ShapeKind& Named(const std::string& name) const;
    std::vector<std::string> Names() const;

private:
    std::map<std::string, ShapeKind> kinds;
};

}
