// A row of notes, one for each open hole; as many are filled as monsters sing.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace music {

class NoteProgress : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // All blank.
    void SetCount(int count);
    void setProgress(int count);
    // They hop, one after the other.
    void Cheer();

private:
    engine::Template<> note;
    engine::Sprite noteBlank, noteFill;
    float spacing = 1;
};

}
