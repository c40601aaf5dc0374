/*
 * Fills the labels of the error popups with localized texts. Each Settings and Setup calls its
 * parent's first, so the button and its label are dealt with in the base classes and a subclass
 * adds just its own labels.
 */
#include "common/widgets/ErrorPopup.h"
#include "common/services/LocalizationProvider.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"

using namespace engine;

namespace common {

using LocalizationProvider::Localize;

void ErrorPopup::Settings(SettingList& list) {
    BlockingPopup::Settings(list);
    list("_buttonLabel", _buttonLabel);
}

void ErrorPopup::Setup() {
    BlockingPopup::Setup();
    // A layout may do without this label. The subclasses use theirs without a check, so their
    // layouts must set them.
    if (_buttonLabel) _buttonLabel->text = Localize("understand_label");
}

void OfflinePopup::Settings(SettingList& list) {
    ErrorPopup::Settings(list);
    list("_popupLabel", _popupLabel);
}

void OfflinePopup::Setup() {
    ErrorPopup::Setup();
    _popupLabel->text = Localize("need_internet_message");
}

void IssuePopup::Settings(SettingList& list) {
    ErrorPopup::Settings(list);
    list("_popupTitleLabel", _popupTitleLabel);
    list("_popupTextLabel", _popupTextLabel);
}

void IssuePopup::Setup() {
    ErrorPopup::Setup();
    _popupTitleLabel->text = Localize("some_issue_title");
    // The concrete popup chooses this key, while the title is the same for all of them.
    _popupTextLabel->text = Localize(TextKey());
}

}
