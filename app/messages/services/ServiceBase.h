// What acts on the messages of pages and built-in games. A view offers each message to all its services, in their order.
// Main thread only. A service answers at once, and starts a task for what takes longer.
#pragma once
#include "app/messages/Messages.h"

namespace app {

// Who sent the message. As it stands, it is a sender without a page.
class IViewItem {
public:
    virtual ~IViewItem() = default;
    // For the log.
    virtual std::string SenderName() const;
    // A built-in game may know which child plays. Pages are told of none.
    virtual bool KnowsTheChild() const { return false; }

    virtual std::optional<std::string> Url() const { return std::nullopt; }
    virtual int Port() const { return 0; }
    virtual std::string GetConfigUrl() const { return ""; }
    virtual std::string GetDefaultConfigUrl() const { return ""; }
    virtual void Hide() {}
    virtual void Disable() {}
    virtual void Enable() {}
};

class ServiceBase;
using MessageServices = std::vector<std::shared_ptr<ServiceBase>>;

class ServiceBase {
public:
    virtual ~ServiceBase() = default;
    // Analytics, system, web game, catalog, life cycle. They keep nothing, and serve all views.
    static const MessageServices& CommonServices();

    // Whether the message was for this service. The view is good for this call only.
    virtual bool HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply& reply) = 0;
};

// Reads and logs the text, and says whether any service took it. A service that fails is logged, and the others go on.
bool OfferToServices(MessageServices services, IViewItem& view, const std::string& text, const Reply& reply);
bool OfferToServices(MessageServices services, IViewItem& view, const MessageBase& message, const Reply& reply);

}
