#include "games/giftroom/GameRoot.h"
#include "engine/scene/Settings.h"
#include "games/giftroom/Collection.h"
#include "games/giftroom/GameLoop.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/SceneSwap.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace giftroom {

void GameRoot::Settings(SettingList& list) {
    list("scenes", scenes)("testingUI", testingUI);
    list.Operation("UnlockNextGift", [this] { UnlockNextGift(); });
}

Task<> GameRoot::Run() {
    Visit& visit = Visit::Of(*this);
    Collection::Of(*this);
    gifts = &visit.Link<kit::MetaProgress>();
    co_await visit.Begin();
    testingUI->SetActive(visit.Record().dev);
    playing = PlayRoom();
    visit.TakeBackButton();
    visit.ReportStarted();
    Sounds::Of(*this).Play("music");
}

Task<> GameRoot::PlayRoom() {
    const Ref<GameLoop> room = scenes->Load<GameLoop>("MetaGameScene");
    scenes->Uncover();
    room->giftOpened.Subscribe(*this, [this] { gifts->TakeGift(); });
    co_await room->Play(gifts->Data.availableGift.value_or(""));

    Visit& visit = Visit::Of(*this);
    if (visit.MapLevel()) visit.LeaveToMap(false);
    else visit.Leave(WayOut::Exit);
}

void GameRoot::UnlockNextGift() {
    gifts->UnlockNextGift();
    gifts->Load([this](const kit::MetaInfo&) {
        playing.Stop();
        playing = PlayRoom();
    });
}

}
