#include "app/accounts/modules/FakeAuthWindow.h"
#include "engine/base/Strings.h"
#include "engine/canvas/TextField.h"
#include "engine/document/Element.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace app {

void FakeAuthWindow::Settings(SettingList& list) {
    list("idField", idField)("hint", hint)("tooLong", tooLong);
    list.Operation("Submit", [this] { Submit(); }).Operation("Cancel", [this] { Cancel(); });
}

void FakeAuthWindow::Started() {
    idField->submitted.Subscribe(*this, [this](const std::string&) { Submit(); });
}

void FakeAuthWindow::Update() {
    const bool fits = idField->text.empty() || ParseInteger(idField->text);
    hint->style.display = fits;
    tooLong->style.display = !fits;
    // There is nothing else to type into, wherever a parent has tapped.
    if (!idField->Editing() && !Engine::Current().Get<TouchRouter>().BehindShade(*idField->object)) idField->SetEditing(true);
}

void FakeAuthWindow::Submit() {
    const std::string id = idField->text;
    if (ParseInteger(id).value_or(0) < 1) { // 0 is nobody's
        idField->SetEditing(true);
        return idField->SelectAll();
    }
    object->Destroy();
    OnAuthenticated.Raise(id);
}

void FakeAuthWindow::Cancel() {
    object->Destroy();
    OnCanceled.Raise();
}

}
