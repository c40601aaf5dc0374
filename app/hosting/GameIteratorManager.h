// Carries out the commands of the game-session loop: turns the screen, shows the catalog, and keeps the runner of each launch.
#pragma once
#include "app/loop/session/Families.h"
#include "common/runtime/RestartContainer.h"
#include "engine/flow/Event.h"
#include "engine/flow/Ref.h"
#include "engine/flow/Task.h"

namespace engine {
class Camera;
}

namespace app {

class GameHosting;
class GameIterator;
class GameRunner;

class GameIteratorManager : public engine::Owner, public common::IRestartable {
public:
    GameIteratorManager(GameHosting& hosting, GameIterator& loop);
    ~GameIteratorManager() override;

    // What higher rooms do. As it stands, the catalog is only its scene.
    std::function<engine::Task<>(GameConnectionStatus)> RunCatalog;
    std::function<engine::Ref<engine::Camera>()> GetCatalogCamera;
    // A launch has failed, and the loop goes back to the catalog.
    engine::Event<> LaunchFailed;

    void Restart() override;
    // The games that the loop has moved on from; they are there until another scene takes their place.
    void EndLeftGames();

private:
    engine::Task<> Handle(mvu::Cmd command);
    engine::Task<> CarryOut(const mvu::Cmd& command);
    engine::Task<> Launch(std::unique_ptr<GameRunner> runner);
    void LeaveGame();
    engine::Task<> ShowCatalog(GameConnectionStatus status);
    void RotateToCatalog();
    void RunLinkedGame(const std::string& command);

    GameHosting& hosting;
    GameIterator& loop;
    std::unique_ptr<GameRunner> running;
    std::vector<std::unique_ptr<GameRunner>> left;
};

}
