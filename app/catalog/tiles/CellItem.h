// One tile: a game's picture and title, and marks that say whether it can start now.
#pragma once
#include "app/catalog/tiles/ICellItem.h"
#include "app/catalog/tiles/TileWidgets.h"

namespace app::catalog {

// The flags connected and latest are the inputs of the tile's state; _state, _isOnline and the
// marks are worked out from them and should change only through SetState.
class CellItem : public ICellItem {
public:
    void Settings(engine::SettingList& list) override;

    void Setup(const catalog::Item& item, bool isSmall, bool decorated);
    void AddIcon(const engine::Sprite& badge);
    void SetVfxIcon(const engine::Sprite& icon);
    bool IsSmall() const { return _isSmall; }

    engine::Task<> LoadPicture() override;
    // Only sets the flag; the task in LoadPicture notices the change and swaps the picture.
    void SetViewVisible(bool visible) override { isNear = visible; }
    void ConnectionStatusChanged(bool isOnline) override;
    void GameStatusChanged(const std::string& gameId, const GameStatus& status) override;

private:
    static bool CheckTarget(const TargetBase& target);
    std::string Title() const;
    void ApplyLayout();
    void ShowStatus(const GameStatus& status);
    void SetState(CellState state);
    bool NeedsDownload() const { return _state == CellState::NeedDownload || _state == CellState::Downloading; }
    void ShowMarker();

    engine::Ref<engine::Image> _img, _vfxIcon, _badge;
    engine::Ref<engine::Label> _labelView;
    engine::Ref<DownloadBar> _downloadBar;
    engine::Ref<Shading> _shading;
    engine::Ref<engine::Rect> _restrictOfflineIcon, _bottomPanel, _bottomFader;
    engine::Ref<engine::Object> _upperDecoration;
    float _smallTitleSize = 26;

    // As isNear starts out true, a tile goes on to its sharp picture unless it is told that it is
    // far away.
    bool _isSmall = false, connected = true, isNear = true;
    // Kept so that a change of connection can be judged again without a new report. Empty until
    // the first status for this game arrives.
    std::optional<GameStatus> latest; // of a game that is downloaded apart from the app
};

}
