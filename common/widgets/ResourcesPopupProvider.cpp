/*
 * Looks a popup up by its type's name, and on the first request loads its layout, adds it below
 * the holder and hands it its services. Later requests get the same popup.
 */
#include "common/widgets/ResourcesPopupProvider.h"
#include "engine/base/Log.h"
#include "engine/scene/Scope.h"

using namespace engine;

namespace common {

ResourcesPopupProvider::ResourcesPopupProvider(std::string resourcesFolder, Object& popupHolder,
                                               std::shared_ptr<ISoundPlayer> soundPlayer,
                                               std::shared_ptr<IAnalyticsDelegate> analyticsDelegate)
    : _resourcesFolder(std::move(resourcesFolder)), _popupHolder(popupHolder), _soundPlayer(std::move(soundPlayer)),
      _analyticsDelegate(std::move(analyticsDelegate)) {}

Ref<ICommonPopup> ResourcesPopupProvider::ProvideNamed(const std::string& typeName) {
    if (const auto known = _popups.find(typeName); known != _popups.end()) return known->second;
    // The reference is empty once the holder is destroyed, and then nothing new can be made.
    if (!_popupHolder) return nullptr;

    const std::string path = _resourcesFolder + "/" + typeName;
    const Template<> layout = _popupHolder->GetScope().LoadTemplate(path);
    // The layout is searched before it is added, so that one without a popup leaves nothing in the
    // scene.
    if (!layout || !layout.original->Find<ICommonPopup>()) {
        LogError("[ResourcesPopupProvider.Provide] prefab is null. Resources path: " + path + " ");
        return nullptr;
    }
    const Ref<ICommonPopup> popup = _popupHolder->Add(layout).Find<ICommonPopup>();
    if (!popup) return nullptr;
    popup->InjectDependencies(_soundPlayer, _analyticsDelegate);
    // Only a success is remembered; a name that failed is tried again at the next request.
    _popups[typeName] = popup;
    return popup;
}

}
