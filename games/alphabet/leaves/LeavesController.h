// The first stage: the child rubs a heap of leaves off a stone door, and picks the key that bears the letter of its lock.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "games/alphabet/parts/Gravik.h"
#include "games/alphabet/parts/LetterInk.h"
#include "games/alphabet/parts/Stage.h"
#include "games/alphabet/parts/Wand.h"

namespace alphabet {

class LeavesController : public Stage {
public:
    void Settings(engine::SettingList& list) override;
    engine::Task<> Celebrate() override;

private:
    struct Key {
        std::string letter;
        engine::Ref<Wand> wand;
        engine::Ref<engine::Object> object;
    };

    engine::Task<> Play() override;
    void Hint() override;
    void MakeLockAndKeys();
    void PileLeaves();
    engine::Task<> Introduce();
    engine::Task<> Rub();
    // Something moves under the leaves.
    engine::Task<> Stir();
    void BlowAway(engine::Object& leaf, engine::Vector from);
    engine::Task<> PickKey();
    engine::Task<> Refuse(Key key);

    engine::Template<engine::SpriteRenderer> leafTemplate;
    engine::Template<> keyTemplate;
    std::vector<engine::Sprite> leafPictures;
    engine::Box bounds; // a leaf lies on each whole unit
    engine::Ref<engine::Object> leavesContainer, door;
    engine::Ref<engine::SpriteRenderer> heap, lock;
    engine::Ref<LetterInk> lockInk;
    engine::Ref<engine::ParticleSystem> particles;
    std::vector<engine::Ref<Wand>> wands;
    engine::Ref<Gravik> gravik;

    std::vector<engine::Ref<engine::Object>> leaves;
    std::vector<Key> keys; // those not tried yet; the first is the right one
};

}
