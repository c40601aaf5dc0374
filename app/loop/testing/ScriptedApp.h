// The two real loops and the real configuration, with a script in place of all else. Needs an engine to play its frames,
// and keeps the configuration in the data folder's database.
#pragma once
#include "app/config/ConfigService.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/session/ForcedRun.h"
#include "app/loop/testing/Script.h"

namespace app {

class ScriptedApp : public engine::Owner, ILocalAssets {
public:
    // The scripted catalog knows these and the mini-games.
    static constexpr char WEB_GAME[] = "maze";
    static constexpr char BUILT_IN_GAME[] = "colouring";
    static constexpr char MAP[] = "map";

    explicit ScriptedApp(Script script);
    ~ScriptedApp() { EndAll(); }

    // As a tap on a tile would.
    void Launch(const CatalogLaunchGameMessage& message);
    bool ShowsCatalog() const;

    Script script;
    AppUpdater loop{*this};
    GameIterator session{loop.GlobalModel()};
    ConfigService config{Language::Rus};

private:
    std::vector<AssetInfo> GetAssetsForHandling() const override { return {{"configs", "", true}}; }
    AssetInfo WebGLGameWrapperAssetInfo() const override { return {"game-wrapper", "", true}; }
    AssetInfo StaticDataGamesUrlsAssetInfo() const override { return {"games-urls", "", false}; }

    void Dispatch(const Cmd& command);
    engine::Task<> DispatchOneAFrame(std::vector<Cmd> queue);
    engine::Task<> Answer(Cmd command);
    void ActOn(const Cmd& command);

    void DispatchSessionCommand(const mvu::Cmd& command, const mvu::Msgs& msgs);
    engine::Task<> AnswerNextFrame(mvu::Msg answer);

    ForcedRun forcedRun{loop.msgs, session, [this](const CatalogLaunchGameMessage& message) { Launch(message); }};
};

}
