// One level: the pieces come one by one, the mascot takes a photo, and the child finds it among three.
#pragma once
#include "games/mosaic/Database.h"
#include "games/mosaic/level/Piece.h"

namespace mosaic {

class GravikPhoto;
class LivingFigure;
class TutorialController;
class VictoryScreen;

struct Level {
    std::string figure;
    Names photos;
    bool tutorial = false;
};

class GameCycle : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Until the right photo is tapped; gives the stars.
    engine::Task<int> Play(Level level);
    engine::Task<> Celebrate();
    // Wherever it has come to.
    void Stop();

private:
    engine::Task<> Assemble(bool tutorial);
    engine::Task<> Place(engine::Ref<Piece> piece);
    void ReportPlaced();
    engine::Task<> Photograph();
    void ShineFigure();

    engine::Ref<engine::Object> figureRoot, spawn;
    engine::Template<Piece> pieceTemplate;
    engine::Ref<GravikPhoto> gravik;
    engine::Ref<TutorialController> hints;
    engine::Ref<VictoryScreen> victory;
    std::vector<ColorSet> colors;
    engine::Vector scrollFrom{-4, 0};
    float scrollTime = 0.4f, scrollDelay = 0.2f, contourFadeTime = 0.5f;

    std::string figureName;
    engine::Ref<MosaicFigure> figure;
    engine::Ref<LivingFigure> life; // once it is finished
    int handedOut = 0;              // pieces so far
};

}
