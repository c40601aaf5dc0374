/*
 * Builds a picture from its description and drawing, then moves it by code. Init comes first: it
 * fills both, and from them AddContour makes a joint with two layers per contour. Dance sets
 * aliveFor, which Update advances and hands to Pose; while it is empty, Update does nothing. The
 * contours point into the drawing's cache, which the `drawing` member keeps alive.
 */
#include "games/painting/picture/ImageObject.h"
#include "engine/animator/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "games/shared/sound/Sounds.h"

using namespace engine;

namespace painting {

// A SortOrder of 3 puts the colours at 30 and the lines at 31, below the 40 of the next SortOrder.
static constexpr int ordersPerContour = 10;

void ImageObject::Settings(SettingList& list) {
    list("body", body)("backdrop", backdrop)("details", details)("face", face)("eyes", eyes);
    list("SparklesPrefab", sparkles)("SparklesScale", sparklesScale)("HiddenSpritesAplha", hiddenAlpha);
}

void ImageObject::Init(const std::string& imageName) {
    name = imageName;
    description = ImageDescription::Load(GetScope(), name);
    drawing = GetScope().resources.Load<Drawing>(ImageDescription::PathOf(name));
    for (int part = 0; part < std::ssize(Parts()); ++part)
        for (const ContourDescription& contour : Parts()[part].Contours) AddContour(part, contour);

    backdrop->sprite = description.backdrop;
    details->sprite = drawing->Details();
    details->order = face->order = description.RotvelSortOrder * ordersPerContour;
    face->object->position = description.face.at;
    face->object->scale = Vector::Both(description.face.scale);
    face->SetSkins(description.face.skins);
}

void ImageObject::AddContour(int part, const ContourDescription& contour) {
    const ContourArt& art = drawing->Contour(contour.shape);
    Object& joint = body->Add(contour.shape, contour.joint);
    const auto layer = [&](const char* layerName, int above) -> SpriteRenderer& {
        // The offset makes up for the joint's: centre (2, 1) with joint (1.5, 0) gives (0.5, 1),
        // so the art lies in place yet turns round the joint.
        SpriteRenderer& made = joint.Add(layerName, art.Bounds().Centre() - contour.joint).Add<SpriteRenderer>();
        made.order = contour.SortOrder * ordersPerContour + above;
        made.mode = SpriteMode::Stretched;
        made.size = art.Bounds().Size();
        return made;
    };
    contours.push_back({part, contour, &art, layer("target", 0), layer("lines", 1)});
    contours.back().lines->sprite = art.Lines();
}

// A part without contours leaves `all` empty, and value() throws.
Box ImageObject::BoundsOf(int part) const {
    std::optional<Box> all;
    for (const Contour& contour : contours)
        if (const Box& own = contour.art->Bounds(); contour.part == part) all = all.value_or(own).With(own.min).With(own.max);
    return all.value();
}

// With no part given, a contour's part is compared with itself, so all go to full strength.
void ImageObject::ShowOnly(std::optional<int> part, float seconds) {
    for (const Contour& contour : contours)
        for (const Ref<SpriteRenderer>& layer : {contour.target, contour.lines})
            layer->FadeTo(contour.part == part.value_or(contour.part) ? 1 : hiddenAlpha, seconds, Ease::Linear);
}

void ImageObject::PlayPartComplete(int part) {
    if (!sparkles) return;
    shared::Sounds::Of(*this).Play("partComplete");
    for (const Contour& contour : contours)
        if (contour.part == part) contour.target->object->Add(sparkles).area = contour.art->Bounds().Size() * sparklesScale;
}

void ImageObject::PlayComplete() {
    Dance(1);
    if (description.show) object->Add(description.show).Play(description.CompleteStateName);
}

void ImageObject::Dance(float speed) {
    eyes->Stop();
    face->speed = speed;
    face->PlayThenLoop("in", "complete");
    aliveFor = 0;
}

// Pose(0) puts body and limbs back at rest, since Update stops posing once aliveFor is empty.
void ImageObject::StandStill() {
    aliveFor.reset();
    face->Reset();
    face->speed = 0;
    Pose(0);
}

// The dance keeps the face's time, so it rests out of sight on the map as the face does.
void ImageObject::Update() {
    if (!aliveFor || face->byHand) return;
    *aliveFor += FrameTime() * face->speed;
    // At speed 1 the strength grows over the first third of a second, so the dance does not start
    // with a jump.
    Pose(float(std::min(*aliveFor * 3, 1.)));
}

// It hops from side to side, squashes as it lands, and its limbs swing behind.
void ImageObject::Pose(float strength) {
    constexpr float hopTime = 0.7f, hopHeight = 0.3f, squash = 0.045f, lean = 3;
    // One hop takes 0.7 seconds, a sway to both sides 1.4. At 0.35 the phase is pi/2: height 0.3,
    // 4.5% taller, leaning by 3. At 0.7 it lands, 4.5% flatter.
    const float phase = float(std::fmod(aliveFor.value_or(0) / hopTime, 2)) * pi;
    const float stretch = -std::cos(2 * phase) * squash * strength;
    body->position = {0, std::abs(std::sin(phase)) * hopHeight * strength};
    body->scale = {1 - stretch, 1 + stretch};
    body->rotation = std::sin(phase) * lean * strength;
    // Twice the phase gives one full swing per hop; the 1 holds the limbs back by a radian.
    for (const Contour& contour : contours)
        contour.target->object->Parent()->rotation = std::sin(2 * phase - 1) * contour.description.swing * strength;
}

}
