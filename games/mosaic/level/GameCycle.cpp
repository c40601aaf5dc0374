/*
 * Runs one level from the first piece to the tapped photo. Play waits for its stages in turn:
 * Assemble hands out the pieces, Place repeats drops until a slot takes the piece, Photograph
 * swaps the pieces for a living figure, and the victory screen gives the stars. Celebrate belongs
 * after Play, since it needs the living figure. The stages share handedOut, which counts up from 0
 * and is not set back, so a level wants a fresh component.
 */
#include "games/mosaic/level/GameCycle.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/mosaic/level/GravikPhoto.h"
#include "games/mosaic/level/LivingFigure.h"
#include "games/mosaic/level/TutorialController.h"
#include "games/mosaic/level/VictoryScreen.h"
#include "games/shared/report/Report.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace mosaic {

void GameCycle::Settings(SettingList& list) {
    list("figureRoot", figureRoot)("spawn", spawn)("piece", pieceTemplate)("gravik", gravik)("hints", hints)("victory", victory);
    list("Colors", colors)("scrollFrom", scrollFrom)("ScrollTime", scrollTime)("ScrollDelayAfterInsertion", scrollDelay);
    list("ContourFadeTime", contourFadeTime);
}

Task<int> GameCycle::Play(Level level) {
    figureName = level.figure;
    figure = figureRoot->Add(GetScope().LoadTemplate<MosaicFigure>(Database::FIGURES_PATH + figureName));
    gravik->PlayStart();
    Voice::Of(*this).Say(level.tutorial ? "intro_tutorial" : "intro");
    hints->BeginLevel(level.tutorial);
    co_await Assemble(level.tutorial);
    co_await Photograph();
    Voice::Of(*this).Say("choose_photo");
    co_return co_await victory->ShowPhotos(level.photos, figureName);
}

Task<> GameCycle::Assemble(bool tutorial) {
    Shuffle(colors);
    for (const int slot : HandOutOrder(int(figure->slots.size()), tutorial)) {
        // The first piece lies in the tray at once; the later ones wait a moment and slide in.
        const bool first = handedOut++ == 0;
        if (!first) co_await Seconds(scrollDelay);
        const Ref<Piece> piece = spawn->Add(pieceTemplate);
        piece->Init(*figure, figure->slots[slot].shape, InTurn(*this, colors, slot));
        if (!first) co_await piece->SlideIn(scrollFrom, scrollTime);
        co_await Place(piece);
        ReportPlaced();
        gravik->PlayYes();
    }
}

Task<> GameCycle::Place(Ref<Piece> piece) {
    const PieceShape& shape = piece->GetShape();
    // Asked before the first drop, while a fitting slot is sure to be free.
    hints->Offered(spawn->WorldPosition(), figure->GetSlotForPiece(shape).WorldPosition(), shape.type == PieceType::Triangle);
    piece->grabbed.Subscribe(*hints, &TutorialController::Stop);
    // The piece in hand is already counted, so 1 means the first.
    if (handedOut == 1) piece->moved.Subscribe(*this, [&report = Report::Of(*this)] { report.Reach("FirstPieceDrag"); });
    while (!co_await piece->NextDrop()) {
        // A mere tap is no mistake: the mascot keeps quiet, and the child is shown how to drag
        // instead.
        if (!piece->OnlyTapped()) gravik->PlayNo();
        co_await piece->FlyBack();
        if (piece->OnlyTapped()) hints->TeachDragging();
        else hints->ReturnedToSpawn();
    }
    co_await piece->GlideIntoSlot();
}

// Each of these counts only after the one before, and so once.
void GameCycle::ReportPlaced() {
    Report& report = Report::Of(*this);
    // Called once the latest piece lies in its slot, so the number handed out is also the number
    // placed.
    const int placed = handedOut, total = int(figure->slots.size());
    report.Reach("FirstPiecePlaced");
    // With 5 pieces this holds from the third on: 2 * 2 = 4 falls short of 5, 3 * 2 = 6 does not.
    if (placed * 2 >= total) report.Reach("HalfPiecesPlaced");
    if (placed + 1 == total) report.Reach("PreLastPiecePlaced");
    if (placed == total) report.Reach("MosaicCompleted");
}

Task<> GameCycle::Photograph() {
    figure->HideContour(contourFadeTime);
    // HideContour only starts the fade, so the wait for its end is here.
    co_await Seconds(contourFadeTime);
    life = figure->object->Add<LivingFigure>();
    // Wake reads the piece of each slot, so it has to come after Assemble has filled them all.
    life->Wake(figure->slots, figureName);
    ShineFigure();
    co_await Seconds(0.2);
    co_await gravik->TakePhoto();
    // Not waited for: the tray shrinks while the mascot moves down.
    spawn->ScaleTo({0, 0}, 0.3f, Ease::InBack); // the photos take the tray's place
    co_await gravik->MoveDown();
}

void GameCycle::ShineFigure() {
    Sounds::Of(*this).Play("figureShine");
    life->Shine();
}

// An ordinary function that returns the screen's task: all before the return happens at the call
// itself.
Task<> GameCycle::Celebrate() {
    const std::string name = "items/" + ToLower(figureName);
    // Without a recording of the figure's name in the child's language, the praise that leads up
    // to it is left out too.
    if (GetScope().resources.Find("voice/" + Visit::Of(*this).Language() + "/" + name, {".ogg"})) {
        Voice::Of(*this).Say("correct_photo");
        Voice::Of(*this).Say(name, Busy::Wait);
    }
    Sounds::Of(*this).Play("slotClick");
    // Subscribed before the screen begins, so that no shine of the photo is missed.
    victory->photoIsShining.Subscribe(*this, &GameCycle::ShineFigure);
    life->Rejoice();
    return victory->Celebrate();
}

void GameCycle::Stop() {
    EndWaitingTasks();
    victory->EndWaitingTasks();
    gravik->EndWaitingTasks();
    hints->Stop();
    // A piece may be in the child's hand just now, and its drop would come too late to end this
    // sound.
    Sounds::Of(*this).Stop("drag");
}

}
