/*
 * Makes a panel from a template, opens or closes it by a flag, and keeps its text up to date. The
 * flag lies in Lasting storage and not in the component, so a newly added panel starts as the last
 * one was left. Toggle and AddTo both go through SetDebugModeEnabled, which keeps flag and panel
 * in step.
 */
#include "games/shared/maps/QAButtons.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Settings.h"
#include "games/shared/visit/Lasting.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace shared {

static bool& DebugMode() {
    return Lasting<bool>("QAButtons");
}

static std::string ResultOf(const kit::InitializeDto& record) {
    if (!record.webgame || !record.webgame->ContainsSuccessParam()) return "<no success param>";
    return record.webgame->GetGameSuccess() ? R"({"success": True})" : R"({"success": False})";
}

QAButtons& QAButtons::AddTo(Object& parent, std::function<std::string()> state) {
    QAButtons& made = parent.Add(parent.GetScope().LoadTemplate<QAButtons>("tuning/QAButtons"));
    made.SetDebugModeEnabled(DebugMode());
    made.ShowState(std::move(state));
    return made;
}

void QAButtons::Settings(SettingList& list) {
    list("panel", panel)("row", row)("text", text)("button", button);
    list.Operation("Toggle", [this] { SetDebugModeEnabled(!DebugMode()); });
}

Label& QAButtons::Add(const std::string& title, std::function<void()> action) {
    Button& added = row->Add(button);
    added.object->name = title;
    added.clicked.Subscribe(*this, std::move(action));
    Label& label = added.object->Get<Label>();
    label.text = title;
    // Handed back so that the caller can change the title later.
    return label;
}

Task<> QAButtons::ShowState(std::function<std::string()> state) {
    // The text is written before the first wait, so the panel does not start empty. `state` is the
    // coroutine's own copy, and outlives the call that passed it.
    do text->text = ResultOf(Visit::Of(*this).Record()) + "\n" + state();
    while (co_await Seconds(1));
}

void QAButtons::SetDebugModeEnabled(bool enabled) {
    DebugMode() = enabled;
    panel->SetActive(enabled);
}

}
