// One picture from its white start to its dance: the camera goes from part to part, and the child colours each.
#pragma once
#include "games/painting/paint/ContourCanvas.h"
#include "games/painting/paint/Stroke.h"
#include "games/painting/picture/ImageObject.h"
#include "games/painting/screen/UIPaintingScreen.h"
#include <deque>

namespace common {
class IdleTimer;
}
namespace shared {
class Hand;
}

namespace painting {

class FingerFeedback;
class InputController;

// What the loop needs of the visit, and keeps there from picture to picture.
struct Session {
    float threshold = 0.8f; // so much of each contour must be coloured
    bool tutorial = false;  // no picture was ever completed
    int colorIndex = 0;
    bool colorWasClicked = false;
};

class GameLoop : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Until its last part is complete. The session outlives the loop.
    engine::Task<> Paint(std::string imageName, Session& of);
    // It comes alive, and the child says what follows.
    engine::Task<Ending> Finish();
    // Between Finish and painting it again.
    engine::Task<> Restart();
    // Wherever it has come to.
    void Stop();

    const ImageObject& Image() const { return *image; }
    // The part that can be painted now, and its least coloured contour's share.
    std::optional<int> Part() const { return part; }
    float CompletenessAmount() const;

    bool autoComplete = false; // a full part goes on by itself, so long after the finger was lifted:
    float autoCompleteTimeout = 2;

private:
    void LayOut(const std::string& imageName);
    engine::Task<> Colour(int index);
    void EndPainting();
    void MoveCamera(engine::Vector to, float size);
    void MoveCameraToPart(int index);
    void TakeTool(std::optional<engine::Color> tool);
    void OnToolClicked(std::optional<engine::Color> tool);
    void Draw(engine::Vector finger);
    std::optional<std::size_t> LeastColoured() const;
    bool IsFull() const { return part && CompletenessAmount() >= session->threshold; }
    void OnLift();
    void RefreshButtons();
    std::vector<engine::Vector> PlacesToShow() const;
    void ShowHint();

    engine::Template<ImageObject> imageTemplate;
    engine::Ref<engine::Camera> camera;
    engine::Ref<InputController> input;
    engine::Ref<FingerFeedback> feedback;
    engine::Ref<UIPaintingScreen> screen;
    engine::Ref<shared::Hand> hand;
    engine::Ref<common::IdleTimer> idle;
    engine::Template<> confetti;
    engine::Sprite brushSprite, eraserSprite;
    float brushRadius = 0.45f, eraserRadius = 0.55f;
    Validation validation;
    float delayBeforeStart = 1, fadePartTime = 0.5f, delayBeforeNextPart = 0.7f, cameraTime = 0.5f, restartDelay = 2;
    float sizeOnCanvas = 5, firstPartHintDelay = 2, otherPartsHintDelay = 6;

    Session* session = nullptr;
    engine::Ref<ImageObject> image;
    std::deque<ContourCanvas> canvases; // one for each of the image's contours
    std::optional<int> part;
    float fittedAspect = 0;
    std::optional<engine::Color> color; // none: the eraser
    Stroke stroke;
    engine::Completion<bool> partDone; // by the button, or else by itself
    engine::Tween completingByItself;
    bool effectPlayed = false, nextExplained = false;
    int paintTaps = 0, eraserTaps = 0;
};

}
