// The one component of the catalog's scene that its host talks to. It starts the catalog and decides what a tap leads to.
#pragma once
#include "app/catalog/scrolling/ScrollObservers.h"
#include "app/catalog/tiles/ICellItem.h"

namespace engine {
class Camera;
class Label;
}

namespace common {
class Iris;
}

namespace app::catalog {

class CatalogGuide;
class IslandsViewGenerator;
class PaginatorController;
class TileCatalogViewGenerator;

class TileCatalogManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { _startTime = GetClock().realTime; }

    // First this, then Startup, which ends as the iris begins to open. It fails if the configuration cannot be read.
    void InjectDependencies(const CatalogServices& services);
    engine::Task<> Startup(CatalogStart start);

    void ConnectionStatusChanged(bool isOnline);
    void GameStatusChanged(const std::string& gameId, const GameStatus& status);
    // Something that the child has tapped could not be had: a popup says so.
    void ShowTrouble();
    engine::Ref<engine::Camera> InCatalogCamera() const { return _camera; }
    // For the popups that its host provides.
    engine::Object& PopupCanvas() const { return *_popupCanvas; }
    const std::vector<engine::Ref<ICellItem>>& VisualItems() const { return _visualItems; }

private:
    engine::Task<CatalogConfig> LoadConfig();
    engine::Task<> PrepareSoundSystem(engine::Json addresses);
    void ResetFirstIslandOnce();
    void BuildView(CatalogConfig config);
    void ReportStart(const std::string& action);

    void PlaceStrip();
    void LoadPictures();
    void OnScrollValueChanged(float position);
    void HideFarItems();

    void HandleCellClick(ICellItem& cell);
    void OpenPartner(const TargetPartner& partner);
    engine::Task<> Launch(TargetGame game, engine::Json gameParams);
    void OnParentButton();
    template <class Popup> void ShowPopup();

    engine::Ref<TileCatalogViewGenerator> _tileCatalogViewGenerator;
    engine::Ref<IslandsViewGenerator> _islandsViewGenerator;
    engine::Ref<CatalogGuide> _guide;
    engine::Ref<CatalogScrollRect> _scroll;
    engine::Ref<PaginatorController> _paginator;
    engine::Ref<engine::Object> _offlineIcon, _popupCanvas;
    engine::Ref<engine::Label> _offlineLabel;
    engine::Ref<engine::Object> _shroomMarker; // who sees it has seen the whole catalog
    engine::Ref<common::Iris> _circleFader;
    engine::Ref<common::HintPointer> _hand;
    engine::Ref<engine::Camera> _camera;
    StringGroupCatalog _vfxCatalog;

    std::shared_ptr<CatalogSession> session;
    std::vector<engine::Ref<ICellItem>> _visualItems;
    std::optional<ScrollTargetObserver> _shroomObserver;
    StartReport startReport;
    double _startTime = 0;
    float _xScrollPosition = -100;
};

}
