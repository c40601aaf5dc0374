// What the views of one showing of the catalog share.
#pragma once
#include "app/catalog/CatalogAnalytics.h"
#include "app/catalog/CatalogProgressManager.h"
#include "app/catalog/CatalogServices.h"
#include "common/widgets/HintPointer.h"
#include "engine/base/Strings.h"

namespace app::catalog {

struct CatalogSession : CatalogServices {
    explicit CatalogSession(const CatalogServices& services) : CatalogServices(services), report(analytics) {}

    bool IsWinter() const { return featureFlags && featureFlags("catalog_season"); }
    bool IslandsMaxed() const { return featureFlags && featureFlags("catalog_islands_maxed"); }
    bool IsEnglish() const { return engine::EqualsIgnoringCase(start.Language, "eng"); }
    std::string LanguageCode() const { return IsEnglish() ? "en" : "ru"; }
    // Goes on when nobody speaks, or speaks any more.
    engine::ConditionWait Silence() const {
        return engine::Until([sounds = sounds] { return !sounds->IsSpeaking(); });
    }
    // The finger taps on it for a while.
    void PointAt(engine::Object& target, engine::Vector at = {}) const {
        hand->Show({.target = target, .hideAfter = 3, .positionOffset = at, .forceUpdate = true});
    }

    CatalogStart start;
    CatalogAnalytics report;
    CatalogProgressManager progress;
    engine::Ref<common::HintPointer> hand;
};

// A component of the catalog's scene. The manager hands the session to all of them.
class CatalogPart : public engine::Component {
public:
    void InjectDependencies(std::shared_ptr<CatalogSession> given) { session = std::move(given); }

protected:
    std::shared_ptr<CatalogSession> session;
};

}
