#include "games/constructor/ColorMushroom.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/shared/fireflies/ConstuctorConfig.h"

using namespace engine;

namespace constructor {

static constexpr int spotCount = 5;

void ColorMushroom::Settings(SettingList& list) {
    list("figure", figure)("connectionPoint", connectionPoint)("centerPoint", centerPoint);
    list("connectionDistance", connectionDistance);
}

void ColorMushroom::Initialize(std::vector<std::string> cycle) {
    colors = std::move(cycle);
    object->SetActive(Active());
    for (int spot = 0; Active() && spot < spotCount; ++spot) {
        figure->Joint("spot" + std::to_string(spot + 1)).SetColor(shared::LightOf(colors[spot % colors.size()]));
    }
}

std::optional<std::string> ColorMushroom::Recolor(const std::string& colorName, Vector droppedAt) {
    const auto now = std::ranges::find(colors, colorName);
    if (!Active() || now == colors.end() || Distance(droppedAt, centerPoint->WorldPosition()) > connectionDistance)
        return std::nullopt;
    figure->PlayThenLoop("puff", "idle");
    return now + 1 == colors.end() ? colors.front() : now[1];
}

}
