// Makes each popup once, from the layout of its type's name in a resource folder such as "CommonPopups".
#pragma once
#include "common/widgets/ICommonPopup.h"
#include <map>

namespace engine {
class Object;
}

namespace common {

class ResourcesPopupProvider : public ICommonPopupProvider {
public:
    // The holder is a canvas, or lies on one; the popups live as long as it does.
    ResourcesPopupProvider(std::string resourcesFolder, engine::Object& popupHolder, std::shared_ptr<ISoundPlayer> soundPlayer,
                           std::shared_ptr<IAnalyticsDelegate> analyticsDelegate);

    engine::Ref<ICommonPopup> ProvideNamed(const std::string& typeName) override;

private:
    std::string _resourcesFolder;
    engine::Ref<engine::Object> _popupHolder;
    std::shared_ptr<ISoundPlayer> _soundPlayer;
    std::shared_ptr<IAnalyticsDelegate> _analyticsDelegate;
    std::map<std::string, engine::Ref<ICommonPopup>> _popups;
};

}
