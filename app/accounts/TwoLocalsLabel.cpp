#include "app/accounts/TwoLocalsLabel.h"
#include "app/loop/AppUpdater.h"
#include "engine/canvas/Label.h"
#include "engine/document/Element.h"

using namespace engine;

namespace app {

Language AppLanguage() {
    return AppUpdater::Instance ? AppUpdater::Instance->GlobalModel().Language() : Language::Rus;
}

void TwoLocalsLabel::LateUpdate() {
    Ref<Label> label = object->Find<Label>();
    if (!label) label = object->Get<Element>().GetLabel();
    label->text = text.GetLocalizedItem(AppLanguage());
}

}
