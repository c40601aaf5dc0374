/*
 * Hands a view's message to its services and reports whether one of them took it. A text is parsed
 * first and then goes through the overload for parsed messages, which logs it and asks the
 * services in order. A message that one service took still goes to the rest, so several can act on
 * it.
 */
#include "app/messages/services/ServiceBase.h"
#include "app/messages/services/CommonServices.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

// The runtime type is used, so a derived view is logged under its own class name without an
// override.
std::string IViewItem::SenderName() const {
    return NameOf(typeid(*this));
}

const MessageServices& ServiceBase::CommonServices() {
    // Built at the first call and then shared. The order counts where two services act on one
    // message, as with a launch.
    static const MessageServices all{std::make_shared<AnalyticsService>(), std::make_shared<SystemService>(),
                                     std::make_shared<WebGlGameService>(), std::make_shared<TileCatalogService>(),
                                     std::make_shared<LifecycleService>()};
    return all;
}

// The list is taken by value, so a service may change the view's own list while the loop runs over
// this copy.
bool OfferToServices(MessageServices services, IViewItem& view, const std::string& text, const Reply& reply) {
    if (const auto message = MessageBase::Deserialize(text)) return OfferToServices(std::move(services), view, *message, reply);
    // Nobody knows what a text that cannot be read holds, so the log gets only its beginning.
    DebugTarv::LogWarning(DebugTag::Critical, "[MessageController.HandleWebViewMessage] cannot deserialize! messageString: " +
                                                  (text.empty() ? "EMPTY_MESSAGE_STRING" : Substring(text, 0, 40)));
    return false;
}

bool OfferToServices(MessageServices services, IViewItem& view, const MessageBase& message, const Reply& reply) {
    const std::string shown = message.ForLog();
    DebugTarv::Log(DebugTag::Client, "[Messages] " + view.SenderName() + "->Cindral: " + shown);
    bool handled = false;
    for (const auto& service : services) {
        try {
            // This operator evaluates its right side even when handled is already true; a
            // short-circuiting "or" would skip the remaining services after the first success.
            handled |= service->HandleWebViewMsg(view, message, reply);
        } catch (const std::exception&) {
            // A service that throws leaves handled as it was. If no other service takes the
            // message, the log gets this warning and the one below.
            const Exception failure = Exception::From(std::current_exception());
            DebugTarv::LogWarningFormat(
                DebugTag::Critical,
                "[MessageController.HandleWebViewMessage] error handling message! messageString: {0} {1} \n {2}", shown,
                failure.Message(), failure.StackTrace());
        }
    }
    if (!handled)
        DebugTarv::LogWarning(DebugTag::Client,
                              "[WebViewBase.HandleWebViewMessage] none of services can handle web-view message: " + shown);
    return handled;
}

}
