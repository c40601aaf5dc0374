// Popups that app and games share, as those see them who only open them: `PopupExtensions::Show<OfflinePopup>(provider)`.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/base/Names.h"
#include "engine/flow/Ref.h"
#include <memory>

namespace common {

class ISoundPlayer;

class ICommonPopup {
public:
    virtual ~ICommonPopup() = default;
    // Either may be null.
    virtual void InjectDependencies(std::shared_ptr<ISoundPlayer> soundPlayer,
                                    std::shared_ptr<IAnalyticsDelegate> analyticsDelegate) = 0;
    // The context goes out with every event of this showing.
    virtual void Show(EventParameters analyticContext) = 0;
};

class ICommonPopupProvider {
public:
    virtual ~ICommonPopupProvider() = default;
    // None if there is no such popup.
    template <class T> engine::Ref<T> Provide() { return dynamic_cast<T*>(ProvideNamed(engine::NameOf(typeid(T))).Get()); }
    // Public, so that one provider can pass the question on to another.
    virtual engine::Ref<ICommonPopup> ProvideNamed(const std::string& typeName) = 0;
};

namespace PopupExtensions {

template <class T> void Show(ICommonPopupProvider& popupProvider, EventParameters analyticContext = {}) {
    if (const engine::Ref<T> popup = popupProvider.Provide<T>()) popup->Show(std::move(analyticContext));
}

}

}
