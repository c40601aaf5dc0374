// The app's end of one built-in game's bridge. To the message services it is a view like a page's.
// It belongs to the game's scope, so it hears the game to its very end, and nothing meant for it can reach the next one.
#pragma once
#include "app/hosting/GameSession.h"
#include "app/hosting/builtin/LaunchedGameData.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/messages/services/ServiceBase.h"
#include "engine/scene/Scope.h"
#include "kit/CindralBridge.h"

namespace app {

// The launch message of a map, with this entry in its "params": in place of the one of that name, or else at their end.
std::string InjectInParams(const std::string& msgString, const std::string& name, const engine::Json& value);

class InputMessageHandler : public engine::System,
                            public engine::Mortal,
                            public kit::IPlatformMessageHandler,
                            public IWebView,
                            public IViewItem,
                            public IRunsGame {
public:
    using System::System;

    engine::Event<> HideBackButtonAsked, ConnectionErrorPopupAsked;
    LaunchedGameData launched;

    void Initialize(GameSession session, WebGlGameDataSaver& saver);
    void Join(kit::CindralBridge& gameBridge);
    // From now on the game gets no answers, and leads nowhere. What it saves and reports still counts.
    void OnGameEnd();

    void HandleMessage(const std::string& message) override;
    std::string StartRecord() override;
    void SendCindralMsg(const CindralMessage& message) override;

    GameSession& Session() override { return session; }
    std::optional<std::string> Url() const override { return "no_url"; }
    int Port() const override { return 666; }
    std::string GetConfigUrl() const override { return session.ResolvedConfigUrl(); }
    bool KnowsTheChild() const override { return true; }

private:
    struct SpecialInputMessageHandler;

    void Dispatch(const MessageBase& message);
    Reply Replies();
    void RepeatPause();
    bool HandleProgress(const MessageBase& message);
    bool HandleAnalytics(const MessageBase& message);
    bool HandleGifts(const MessageBase& message);
    bool HandleScreens(const MessageBase& message);
    void SendContentGameEvent(const std::string& action, const engine::Json& parameters = {});
    void UpdateGameDifficulty(const std::string& difficulty) const;
    void ExitToMap(bool success);

    GameSession session;
    WebGlGameDataSaver* saver = nullptr;
    MessageServices services;
    engine::Ref<kit::CindralBridge> bridge;
    bool over = false;
};

}
