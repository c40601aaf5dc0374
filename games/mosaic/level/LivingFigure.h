// The finished figure, which has come to life: its pieces are the parts of one body, and one of them has the face.
// The body's moves lie in "Mosaic/Life/". A part is named after its piece; "face" hangs on the one whose face wakes.
#pragma once
#include "engine/figures/Figure.h"

namespace mosaic {

struct FigureSlot;

class LivingFigure : public engine::Component {
public:
    // Takes the place of the pieces in these slots, which are all filled.
    void Wake(const std::vector<FigureSlot>& slots, const std::string& name);
    void Shine();
    // Each kind of figure in its own way, until it is destroyed.
    void Rejoice();

private:
    void Embody(const FigureSlot& slot, engine::FigureFile& file);

    engine::Ref<engine::Figure> body, face;
    engine::Tween shining;
};

}
