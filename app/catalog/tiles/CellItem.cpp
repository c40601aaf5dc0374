/*
 * Fills a tile from its catalog entry, loads its picture and turns reports about the network and
 * the game into what the tile shows. Setup copies the entry first, since the title, the picture's
 * address and the check of whose status has come all read that copy. Both kinds of report end in
 * SetState, which works out shading, bar and marker together. LoadPicture runs beside this as a
 * long-lived task and follows the isNear flag.
 */
#include "app/catalog/tiles/CellItem.h"
#include "app/catalog/tiles/CatalogHelper.h"
#include "common/services/LocalizationProvider.h"
#include "engine/base/Log.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace app::catalog {

namespace {

// In shares of the tile's height, but for the fader, which counts in those of its panel.
struct TileLayout {
    // For a big tile the panel takes 0.2 of the height and the fader 0.5 of that, so the fader
    // ends at 0.1 of the tile.
    float markBottom, markTop, panelTop, faderTop;
    float pictureShare; // of the screen's height, with room to swell
};
constexpr float smallPixelHeight = 96;
constexpr TileLayout smallLayout{0.532f, 0.863f, 0.4f, 1, 0.4f}, bigLayout{0.35f, 0.64f, 0.2f, 0.5f, 0.7f};

}

void CellItem::Settings(SettingList& list) {
    list("_img", _img)("_vfxIcon", _vfxIcon)("_badge", _badge)("_labelView", _labelView)("_smallTitleSize", _smallTitleSize);
    list("_downloadBar", _downloadBar)("_shading", _shading)("_restrictOfflineIcon", _restrictOfflineIcon);
    list("_bottomPanel", _bottomPanel)("_bottomFader", _bottomFader)("_upperDecoration", _upperDecoration);
    list.Operation("Click", [this] { clicked.Raise(*this); });
}

// False if there is no use in showing the tile.
bool CellItem::CheckTarget(const TargetBase& target) {
    if (target.Game && target.Game->GameId.empty()) {
        LogError("[CellItem.Setup] TargetGame: gameId is null or empty string");
        return false;
    }
    // A partner without a link is only logged; its tile is still shown.
    if (target.Partner && target.Partner->ExternalLink.empty())
        LogError("[CellItem.Setup] TargetPartner: ExternalLink is null or empty string");
    return true;
}

void CellItem::Setup(const catalog::Item& item, bool isSmall, bool decorated) {
    _isSmall = isSmall;
    // A refused item leaves the previous texts, picture address and state as they were.
    if (!CheckTarget(item.Target)) return;
    _item = item;
    _gameParams = item.GameParams();
    object->name = item.TechName;
    // Title reads _item and the session, so both must be set by now.
    _labelView->text = Title();
    _bottomFader->object->SetActive(!IsBlank(_labelView->text));
    _upperDecoration->SetActive(decorated);
    SetState(CellState::ReadyToRun);
    ApplyLayout();
}

// The session's language wins, then Russian, and only then is the item's plain title looked up as
// a localization key. With none of them the title is empty, and Setup hides the fader behind it.
std::string CellItem::Title() const {
    for (const std::string& language : {session->LanguageCode(), std::string("ru")})
        if (const auto title = _item.Titles.find(language); title != _item.Titles.end()) return title->second;
    return _item.Title.empty() ? "" : common::LocalizationProvider::Localize(_item.Title);
}

void CellItem::ApplyLayout() {
    const TileLayout& layout = _isSmall ? smallLayout : bigLayout;
    for (Rect* mark : {_restrictOfflineIcon.Get(), &Rect::Of(*_downloadBar->object)}) {
        mark->anchorMin = {0, layout.markBottom};
        mark->anchorMax = {1, layout.markTop};
    }
    _bottomPanel->anchorMax = {1, layout.panelTop};
    _bottomFader->anchorMax = {1, layout.faderTop};
    // Big tiles keep the font size that their prototype brings.
    if (_isSmall) _labelView->style.fontSize = _smallTitleSize;
}

// After the first load this task does not finish by itself: it swaps between a coarse and a sharp
// picture as the tile comes near and goes away. Without an address or a picture it ends early and
// leaves the tile's ground in place.
Task<> CellItem::LoadPicture() {
    const std::string url = _isSmall ? _item.SmallImgUrl : _item.BigImgUrl;
    if (url.empty()) co_return;
    const float share = (_isSmall ? smallLayout : bigLayout).pictureShare;
    const Sprite drawing = co_await CatalogHelper::LoadSprite(*this, session->downloader, url);
    if (!drawing) co_return;
    // The pixels of all far tiles would take 40 MB. A small picture does where the strip flies past.
    const Sprite small = co_await CatalogHelper::Rasterised(*this, drawing, smallPixelHeight);
    const bool hidesGround = co_await CatalogHelper::IsOpaque(*this, drawing, smallPixelHeight);
    // The picture starts transparent, and the panel behind it is hidden only once the fade is
    // over, and only if the picture is opaque. Hiding it earlier would let the strip show through.
    _img->color.a = 0;
    _img->FadeTo(1, 0.25f).OnComplete([this, hidesGround] { object->Get<Panel>().shown = !hidesGround; });
    while (true) {
        _img->sprite = small;
        _img->shown = true;
        co_await Until([this] { return isNear; });
        // On a screen 1000 high a big tile gets 700 rows and a small one 400. The coarse picture
        // stays up during the wait. If the tile has gone far meanwhile, the next wait ends at once
        // and the coarse one returns.
        _img->sprite = co_await CatalogHelper::Rasterised(*this, drawing, share * Engine::Current().screenSize.y);
        co_await Until([this] { return !isNear; });
    }
}

void CellItem::AddIcon(const Sprite& badge) {
    _badge->sprite = badge;
    _badge->object->SetActive(true);
}

void CellItem::SetVfxIcon(const Sprite& icon) {
    _vfxIcon->sprite = icon;
    _vfxIcon->object->SetActive(bool(icon));
}

// The new state must be stored first, because NeedsDownload, used here and in ShowMarker, reads
// it. Calling this with the unchanged state is useful too: it works out _isOnline and the marker
// again after the connection has changed.
void CellItem::SetState(CellState state) {
    _state = state;
    _isOnline = connected || (!NeedsDownload() && _addressableAvailable && _item.Target.AvailableOffline());
    const bool ready = state == CellState::None || state == CellState::ReadyToRun;
    const bool downloading = state == CellState::Downloading;
    _shading->SetState(ready ? ShadingState::Disabled : downloading ? ShadingState::Blinking : ShadingState::Enabled);
    _downloadBar->EnableBar(downloading);
    ShowMarker();
}

// The marker and the download's sign share one place.
void CellItem::ShowMarker() {
    const bool marked = !_isOnline || !_addressableAvailable;
    _restrictOfflineIcon->object->SetActive(marked);
    // The sign also stands while a download is merely needed; its bar is shown only in the
    // Downloading state.
    _downloadBar->object->SetActive(!marked && NeedsDownload());
}

void CellItem::ConnectionStatusChanged(bool isOnline) {
    connected = isOnline;
    // Forgetting the running download keeps the tile from showing old progress when the network
    // returns; it waits for the next status instead.
    if (latest && !connected) latest->isDownloading = false;
    if (latest) ShowStatus(*latest);
    else SetState(!connected && NeedsDownload() ? CellState::NeedDownload : _state);
}

void CellItem::GameStatusChanged(const std::string& gameId, const GameStatus& status) {
    if (!_item.Target.Game || _item.Target.Game->GameId != gameId) return;
    latest = status;
    ShowStatus(status);
}

void CellItem::ShowStatus(const GameStatus& status) {
    _addressableAvailable = status.addressablesGameAvailable;
    if (!_addressableAvailable) return SetState(CellState::AddressablesUnavailable);
    if (connected && status.isDownloading) {
        // Only the step into Downloading empties the bar. Later reports let it glide on from where
        // it stands, so the old state must be checked before SetState replaces it.
        if (_state != CellState::Downloading) _downloadBar->Reset();
        SetState(CellState::Downloading);
        return _downloadBar->SetValue(float(status.progress));
    }
    // What ran yesterday runs offline too, though the list names a newer version.
    const bool outdated = connected && status.forceUpgradeNeeded;
    SetState(outdated || status.currentVersion.empty() ? CellState::NeedDownload : CellState::ReadyToRun);
}

}
