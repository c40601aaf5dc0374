#include "games/music/NoteProgress.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace music {

void NoteProgress::Settings(SettingList& list) {
    list("note", note)("noteBlank", noteBlank)("noteFill", noteFill)("spacing", spacing);
}

void NoteProgress::SetCount(int count) {
    object->DestroyChildren();
    for (int i = 0; i < count; ++i)
        object->Add(note, Vector{spacing * (float(i) - float(count - 1) / 2), 0}).Get<SpriteRenderer>().sprite = noteBlank;
}

void NoteProgress::setProgress(int count) {
    for (Object* one : object->Children()) {
        const Sprite& wanted = count-- > 0 ? noteFill : noteBlank;
        if (std::exchange(one->Get<SpriteRenderer>().sprite, wanted) == wanted) continue;
        one->scale = {1.6f, 1.6f};
        one->ScaleTo({1, 1}, 0.6f, Ease::OutElastic);
    }
}

void NoteProgress::Cheer() {
    float delay = 0;
    for (Object* one : object->Children()) one->JumpTo(one->position, 0.3f, 2.5f, 5).After(delay += 0.08f);
}

}
