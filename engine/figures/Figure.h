// Shows and plays a figure (docs/figures.md), in the world or on a canvas.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/figures/FigureFile.h"
#include "engine/figures/FigurePlayer.h"

namespace engine {

class Figure;

// One part of a figure, in the world's terms. It goes by its name, also when the figure gets another file.
class FigureJoint {
public:
    // False if there is no such part: it then stands at the figure's object, and nothing moves it.
    explicit operator bool() const { return figure && Part() >= 0; }

    Vector WorldPosition() const;
    float WorldRotation() const;
    // These two take it from the animations until LetGo; it then moves with the figure's object only.
    void SetWorldPosition(Vector at);
    void SetWorldRotation(float degrees);
    void Follow(Object& target);
    void LetGo();
    // Puts the object on the joint in every frame, wherever it is in the tree.
    void Carry(Object& rider, bool turns = true);
    void Drop(Object& rider);
    void SetColor(Color color);

private:
    friend Figure;
    FigureJoint(Figure& figure, std::string_view name);
    int Part() const;
    Placement Frame() const;
    void Change(const std::function<void(FigurePlayer::Joint&)>& change);

    Ref<Figure> figure;
    std::string name;
};

class Figure : public Drawable {
public:
    // An object and the joint that it rides on, or that follows it.
    struct Tie {
        void Settings(SettingList& list);

        std::string joint;
        Ref<Object> object;
        bool turns = true; // a rider does, with its joint
    };

    // All three are raised at the end of Advance, in order. A loop ends with every round; what is replaced does not end.
    Event<const FigureNotice&> ended, replaced, eventReached;

    void Settings(SettingList& list) override;
    void Created() override { Player(); }
    void Update() override;
    void LateUpdate() override;
    void Draw(Painter& painter) const override;
    Box Bounds() const override;

    // Replaces what the track plays, and its queue. co_await says whether it reached its end; a loop, that of its first round.
    // A missing animation is logged, ends at once and leaves the track as it was.
    Task<> Play(std::string_view name, FigurePlay how = {});
    Task<> Loop(std::string_view name, int track = 0) { return Play(name, {.track = track, .loop = true}); }
    // After what the track plays; a loop ends with its round.
    Task<> Queue(std::string_view name, FigurePlay how = {});
    // A gesture, and then a loop. co_await is the gesture's.
    Task<> PlayThenLoop(std::string_view gesture, std::string_view loop, FigurePlay how = {});
    // Lets go of the parts, softly.
    void Stop(int track = 0) { Player().Stop(track); }
    // Stops all tracks, and stands at rest at once.
    void Reset() { Player().Reset(); }
    // For its time and speed.
    FigureTrack& Track(int number = 0) { return Player().Track(number); }
    // Empty if the track plays nothing.
    std::string Playing(int track = 0);
    bool Has(std::string_view name) const { return file && file->data->FindAnimation(name); }
    // At speed 1; 0 if there is no such animation.
    float Length(std::string_view name) const;

    // Later ones win.
    void SetSkins(std::vector<std::string> names);
    const std::vector<std::string>& Skins() const { return skins; }
    FigureJoint Joint(std::string_view name);
    // Another figure in this one's place, at rest.
    void SetFile(std::shared_ptr<const FigureFile> other);
    const std::shared_ptr<const FigureFile>& File() const { return file; }

    // On top of the frame's own step, unless `byHand`. Advance(0) shows what was just set.
    void Advance(float seconds);

    float speed = 1;
    bool byHand = false;
    bool flipX = false;
    float pixelsPerUnit = usualPixelsPerUnit; // on a canvas that counts in pixels, 1

private:
    friend FigureJoint;
    // Lets those go on who wait for a figure that is destroyed.
    struct Farewell : Belonging {
        explicit Farewell(Figure& figure) : figure(figure) {}
        void End() override { figure.SetFile(nullptr); }
        Figure& figure;
    };

    FigurePlayer& Player();
    void BeginAsSet();
    void Tell(const FigureNotice& notice);
    void FollowTargets();
    void CarryRiders();
    // From the file's units to the object's, and to the world's.
    Placement Scaling() const { return {.a = (flipX ? -1 : 1) / pixelsPerUnit, .d = 1 / pixelsPerUnit}; }
    Placement ToWorld() const { return object->World() * Scaling(); }

    std::shared_ptr<const FigureFile> file;
    std::string animation; // to begin with
    bool loop = true;
    std::vector<std::string> skins;
    std::vector<Tie> riders, targets;

    std::unique_ptr<FigurePlayer> player;
    Farewell farewell{*this};
};

}
