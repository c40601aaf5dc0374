// All that a game can say to its host, and hear from it. Most games reach it through the IntegrationFramework.
// Messages are dropped while no host is registered. Nothing of a game is called after its exit or its end.
#pragma once
#include "engine/base/Names.h"
#include "engine/flow/Event.h"
#include "kit/InitializeDto.h"

namespace kit {

NAMED_ENUM(ContinueGameAction, restart);

using Callback = std::function<void()>;
using TextCallback = std::function<void(const std::string&)>;
// The game calls `finish` when it is ready to be shown.
using InitializeCallback = std::function<void(const InitializeDto&, Callback finish)>;

namespace GameProtocol {

inline engine::Event<> Paused, UnPaused, OnCloseRecommendationScreenWithoutButton;
inline engine::Event<ContinueGameAction> OnGameContinued;
inline engine::Event<const MetaInfo&> MetaInfoReceived;

bool HasHost();
// Once for each visit of a game; the host answers with the start record.
void Initialize(InitializeCallback onGameInitialized);
// Takes a start record as if the host had sent it, but tells the host nothing: for a game that runs on its packaged one.
void _raiseInitialized(const InitializeDto& dto);
void StartGame();
void ExitGame();
void ExitToMap(bool success);
// The game's root calls this when it is destroyed.
void OnDestroy();

// These throw before the start record has come. A second request replaces the callback of the first.
void LoadProgress(TextCallback onLoaded);
void SaveProgress(const std::string& progress, Callback onSaved);
void MigrateProgress(const std::string& gameId, std::function<void(bool migrated, const std::string& progress)> onComplete);
void UpdateDifficulty(const std::string& difficulty);
void OnProgressChanged(int progress);
void GameEnd();

// These only log before it has come. GetMetaInfo is answered by MetaInfoReceived.
void GetMetaInfo();
void TakeGift();
void ResetAvailableGift();
void UnlockNextGift();

void SendAnalyticsEvent(const std::string& actionName, const engine::Json& args);
void SetGameAnalyticsProperties(const engine::Json& args, bool clear);

void HideHTMLBackButton();
inline void ShowHTMLBackButton() {}
void ShowConnectionErrorPopup();
void ShowRecommendWithCatalogBtn();
void ShowRecommendWithoutCatalogBtn();
void LaunchGame(const std::string& gameId, const std::string& configUrl, const engine::Json& gameParams = {});
void CustomMessage(const std::string& message);

// For observers of the protocol; raised after the message of that name was sent.
inline engine::Event<> _OnCindralStarted, _OnGameEnd, _LoadProgress;
inline engine::Event<const std::string&> _SaveProgress, _MigrateProgress;
inline engine::Event<const std::string& /*name*/, const std::string& /*parameters*/> _SendAnalytics;
inline engine::Event<const std::string& /*properties*/, bool /*clear*/> _SendAnalyticsData;
inline engine::Event<int> _OnProgressChanged;

}

}
