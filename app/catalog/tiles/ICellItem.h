// What stands on the strip and can be tapped: a tile or an island.
#pragma once
#include "app/catalog/CatalogSession.h"
#include "app/catalog/config/CatalogConfig.h"

namespace app::catalog {

NAMED_ENUM(CellState, None, ReadyToRun, NeedDownload, Downloading, AddressablesUnavailable);

struct CellPlace {
    std::string SectionName;
    int SectionIdx = 0;
    int TileIdx = 0; // within its section; an island's among the islands
};

class ICellItem : public CatalogPart, public CellPlace {
public:
    // The child wants its game or link.
    engine::Event<ICellItem&> clicked;

    virtual engine::Task<> LoadPicture() { return engine::Ready(); }
    // What lies far outside the view is not drawn.
    virtual void SetViewVisible(bool visible) = 0;
    virtual void ConnectionStatusChanged(bool /*isOnline*/) {}
    // Each heeds only the status of its own game.
    virtual void GameStatusChanged(const std::string& /*gameId*/, const GameStatus&) {}

    const catalog::Item& Item() const { return _item; }
    const engine::Json& GameParams() const { return _gameParams; }
    CellState State() const { return _state; }
    // Also while the device is offline, if it can start without the network.
    bool IsOnline() const { return _isOnline; }
    bool AddressableAvailable() const { return _addressableAvailable; }

protected:
    catalog::Item _item;
    engine::Json _gameParams;
    CellState _state = CellState::None;
    bool _isOnline = true, _addressableAvailable = true;
};

}
