/*
 * Connects clicks on links in labels to ApplicationHelper::OpenUrl, taking the link's id as the
 * address, and makes one kind of label fit its rectangle to its text.
 */
#include "app/ui/controls/LinkLabels.h"
#include "app/device/ApplicationHelper.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app {

void HyperlinkedTextMeshPro::Settings(SettingList& list) {
    Label::Settings(list);
    list("_useExternOpenLink", _useExternOpenLink);
}

void HyperlinkedTextMeshPro::Created() {
    Label::Created();
    linkClicked.Subscribe(*this, [this](const std::string& id) {
        // Raised in both modes; with _useExternOpenLink set, this event is all that a click does
        // here.
        LinkPress.Raise(id);
        if (!_useExternOpenLink) ApplicationHelper::OpenUrl(id);
    });
}

void OpenHyperlinks::Settings(SettingList& list) {
    list("_textMeshPro", _textMeshPro);
}

void OpenHyperlinks::Created() {
    _textMeshPro->linkClicked.Subscribe(*this, ApplicationHelper::OpenUrl);
}

void TextMeshProWithScaleParent::Created() {
    Label::Created();
    Rect& own = Rect::Of(*object);
    own.fitsWidth = own.fitsHeight = true;
}

}
