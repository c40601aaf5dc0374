#include "games/island/ChoiceWindow.h"
#include "engine/canvas/Button.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "games/island/Building.h"
#include "games/island/BuildingPoint.h"

using namespace engine;

namespace island {

void ChoiceWindow::Settings(SettingList& list) {
    list("paper", paper)("button", button)("target", target)("frame", frame)("variant", variant)("type", type);
}

void ChoiceWindow::Initialize(const BuildingPoint& point, bool afterBuild) {
    offer = afterBuild ? Restyled(point.GetStyle(), point.MaxStages(), type)
                       : NextStage(point.GetStyle(), point.MaxStages(), variant);
    target->DestroyChildren();
    if (const Template<Building> building = point.TemplateOf(offer)) target->Add(building).FitInto(frame);
}

void ChoiceWindow::Open() {
    object->SetActive(true);
    paper->PlayThenLoop("1-Start", "2-Idle");
}

void ChoiceWindow::Close(bool chosen) {
    paper->Play(chosen ? "4-Choice" : "3-Down");
}

}
