// A figure that hides: a hero, or the spider. Its object has the name of its kind. How it hides depends on the tool that finds
// it: seen only through the loupe; peeking out when the light comes near; or not seen at all, but heard.
#pragma once
#include "engine/drawing/Material.h"
#include "games/seek/LevelData.h"
#include "games/seek/level/Hideout.h"

namespace engine {
class Drawable;
class Figure;
class ParticleSystem;
}

namespace seek {

enum class SearchState { Hidden, Inspected, Found };

class Character : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // It must be a child of the hideout.
    void Hide(Hideout& in, SearchType foundBy);

    void Inspect();
    void InspectSecondary();
    // At most twice a second, unless it is urgent.
    void SetPeekState(bool out, bool urgent = false);
    bool Peeks() const { return peeks; }

    void SetFoundState() { state = SearchState::Found; }
    engine::Task<> PlayHideAnimation();
    engine::Task<> PlayFindAnimation();

    bool IsSpider() const { return object->name == spider; }
    SearchState CurrentState() const { return state; }
    SearchType Tool() const { return tool; }
    const engine::Object& SearchPoint() const { return *searchPoint; }

    engine::Sprite icon;

private:
    engine::Task<> Peek();
    void ShowSign(engine::ParticleSystem& sign);

    engine::Ref<engine::Figure> figure;
    engine::Ref<engine::Object> searchPoint;
    engine::Ref<engine::Drawable> touchArea; // part of the hideout, once the figure is seen
    engine::Ref<engine::ParticleSystem> sonarParticles, inspectParticles;
    std::shared_ptr<engine::Material> stencilMaterial;
    std::string inspectionClip, secondaryInspectionClip, foundClip, hideClip;
    bool canHideOnLeft = true, canHideOnRight = true, needRotateOnPeek = false;
    float hideSoundDelay = 2;

    engine::Ref<Hideout> hideout;
    SearchType tool = SearchType::None;
    SearchState state = SearchState::Hidden;
    bool peeks = false;
    double lastPeekChange = 0;
    engine::Task<> peeking;
};

}
