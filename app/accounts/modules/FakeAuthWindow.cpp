#include "app/accounts/modules/FakeAuthWindow.h"
#include "engine/base/Strings.h"
#include "engine/canvas/TextField.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void FakeAuthWindow::Settings(SettingList& list) {
    list("idField", idField);
    list.Operation("Submit", [this] { Submit(); }).Operation("Cancel", [this] { Cancel(); });
}

void FakeAuthWindow::Started() {
    idField->submitted.Subscribe(*this, [this](const std::string&) { Submit(); });
    idField->SetEditing(true);
}

void FakeAuthWindow::Submit() {
    const std::string id = idField->text;
    if (ParseInteger(id).value_or(0) < 1) { // 0 is nobody's
        idField->SetText("");
        return idField->SetEditing(true);
    }
    object->Destroy();
    OnAuthenticated.Raise(id);
}

void FakeAuthWindow::Cancel() {
    object->Destroy();
    OnCanceled.Raise();
}

}
