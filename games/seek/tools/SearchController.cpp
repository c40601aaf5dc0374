/*
 * Follows the held tool over the level. Each drag goes through Search, which compares the tool
 * with the uninspected figures of its kind and either inspects one within reach or lets the tool
 * hint at the nearest. A figure found by sound moves to a second list, from which ListenAgain can
 * make it answer again. LateUpdate keeps the light spot and the lens matched to the tool in hand.
 */
#include "games/seek/tools/SearchController.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/level/Character.h"
#include "games/seek/level/DecorationsSwitcher.h"
#include "games/seek/level/LevelScrollController.h"

using namespace engine;

namespace seek {

static constexpr float secondaryInspectionCooldown = 3;

void SearchController::Settings(SettingList& list) {
    list("toolsPanel", toolsPanel)("scroll", scroll)("decorations", decorations)("lens", lens)("showDistance", showDistance);
}

void SearchController::Created() {
    toolsPanel->dragged.Subscribe(*this, &SearchController::Search);
    toolsPanel->deselected.Subscribe(*this, &SearchController::OnDeselected);
}

void SearchController::Initialize(std::vector<Ref<Hideout>> occupied) {
    notInspected = std::move(occupied);
    inspectedSounds.clear();
}

void SearchController::RemoveFromSearch(const Hideout& hideout) {
    std::erase_if(notInspected, [&](const Ref<Hideout>& one) { return one.Get() == &hideout; });
    std::erase_if(inspectedSounds, [&](const Heard& one) { return one.hideout.Get() == &hideout; });
}

void SearchController::LateUpdate() {
    const Ref<SearchTool> tool = toolsPanel->HeldTool();
    const SearchType held = tool ? tool->Kind() : SearchType::None;
    const bool shines = held == SearchType::Light && Brand::Of(*this).lightCutsNight;
    decorations->SetLightSpot(shines ? std::optional(tool->SearchPoint()) : std::nullopt);

    lens->SetActive(held == SearchType::Loupe);
    if (held != SearchType::Loupe) return;
    const Camera& camera = scroll->GetCamera();
    lens->z = camera.object->z + 1;
    lens->position = camera.ScreenToWorld(tool->SearchPoint(), lens->z);
    // The lens has a radius of one unit, so its scale is the glass's radius in world units: 80
    // pixels at 100 pixels a unit give 0.8.
    lens->scale =
        Vector::Both(camera.ScreenToWorld(tool->SearchPoint() + Vector{tool->LensRadius(), 0}, lens->z).x - lens->position.x);
}

Vector SearchController::FromFigure(const Hideout& hideout, const SearchTool& tool) const {
    // On a screen of 1000 by 500, 100 pixels across and 50 down both count as 0.1, so the reach is
    // an ellipse in pixels.
    return (tool.SearchPoint() - scroll->OnScreen(hideout.AssignedCharacter->SearchPoint())) / scroll->GetCamera().TargetSize();
}

void SearchController::Search(SearchTool& tool) {
    if (tool.Kind() == SearchType::Sound) ListenAgain(tool);
    std::optional<Vector> nearest;
    for (const Ref<Hideout>& hideout : notInspected) {
        Character& figure = *hideout->AssignedCharacter;
        if (figure.Tool() != tool.Kind()) continue;
        const Vector away = FromFigure(*hideout, tool);
        if (tool.Kind() == SearchType::Light) figure.SetPeekState(away.Length() < showDistance);
        // Inspect removes the hideout from the list being walked, so the loop must end here.
        if (away.Length() < tool.triggerDistance) return Inspect(tool, *hideout);
        if (!nearest || away.Length() < nearest->Length()) nearest = away;
    }
    if (nearest) tool.ShowHint(1 - nearest->Length(), nearest->Angle());
    else tool.ShowNothingLeft();
}

void SearchController::Inspect(SearchTool& tool, Hideout& hideout) {
    tool.Squash();
    // This also clears the hideout from inspectedSounds, so the new entry has to be added after
    // it.
    RemoveFromSearch(hideout);
    if (tool.Kind() == SearchType::Sound) inspectedSounds.push_back({hideout, GetClock().time + secondaryInspectionCooldown});
    hideout.AssignedCharacter->Inspect();
    correctInspection.Raise(hideout);
}

void SearchController::ListenAgain(const SearchTool& tool) {
    for (Heard& heard : inspectedSounds) {
        if (FromFigure(*heard.hideout, tool).Length() >= tool.triggerDistance) continue;
        // Inspect sets quietSince 3 seconds ahead: a figure found at 10 stays quiet until past 16,
        // and after each further answer for 3 seconds.
        if (GetClock().time - heard.quietSince <= secondaryInspectionCooldown) continue;
        heard.quietSince = GetClock().time;
        heard.hideout->AssignedCharacter->InspectSecondary();
    }
}

void SearchController::OnDeselected(const SearchTool& tool) {
    // Search makes figures peek only for the light, so only its release has to hide them.
    if (tool.Kind() != SearchType::Light) return;
    for (const Ref<Hideout>& hideout : notInspected)
        if (hideout->AssignedCharacter->Tool() == SearchType::Light) hideout->AssignedCharacter->SetPeekState(false, true);
}

}
