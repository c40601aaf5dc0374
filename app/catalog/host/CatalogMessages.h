// The catalog speaks to the app as a page does.
#pragma once
#include "app/messages/services/ServiceBase.h"

namespace app {

inline void SendFromCatalog(const MessageBase& message) {
    struct Catalog : IViewItem {
        std::string SenderName() const override { return "TileCatalog"; }
    } sender;
    OfferToServices(ServiceBase::CommonServices(), sender, message, [](const CindralMessage&) {});
}

}
