// A comic: three speakers take turns, each with a bubble that shows what it is talking about.
#pragma once
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"

namespace tindrels {

NAMED_ENUM(CutsceneSpeaker, Left, Middle, Right);

struct CutsceneAction {
    void Settings(engine::SettingList& list);

    float Time = 0; // 0: as long as its phrase, and a breath
    CutsceneSpeaker Speaker{};
    engine::Sprite Sprite; // none: the bubble keeps its picture
    std::string Phrase;
    std::string Gesture; // an animation of the speaker's figure
};

// The resource "Tindrels/Cutscenes/<id>".
struct CutsceneAct {
    void Settings(engine::SettingList& list);

    std::vector<CutsceneAction> Actions;
};

class CutsceneController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    engine::Task<> Play(std::string id);
    // Ends every wait of Play.
    void Skip();

private:
    struct Slot {
        void Settings(engine::SettingList& list);

        engine::Ref<engine::Object> panel, bubble;
        engine::Ref<engine::SpriteRenderer> picture;
        engine::Ref<engine::Figure> figure;
    };

    void Setup(const CutsceneAct& act);
    void GiveTheWord(const CutsceneAction& action);

    engine::Ref<engine::Object> page;
    std::vector<Slot> slots; // by speaker
};

}
