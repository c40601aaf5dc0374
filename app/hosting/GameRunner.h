// What the runners of the three kinds of game share. A runner lives for one launch, and the GameIteratorManager keeps it.
//
// When the session loop moves on, the runner is left: from then on nothing that it or its game does reaches the loop.
// The game stays on the screen until the next scene is there, and ends with its runner.
#pragma once
#include "app/scenes/GameScene.h"
#include "app/ui/popups/CommonButtonsController.h"
#include "engine/scene/Scope.h"

namespace kit {
struct Game;
}

namespace app {

class GameHosting;

class GameRunner : public engine::Mortal, public engine::Owner {
public:
    static constexpr double rescueDelay = 10; // seconds

    explicit GameRunner(GameHosting& hosting) : hosting(hosting) {}
    ~GameRunner() override;

    // A failure is logged, and leads back to the catalog.
    engine::Task<> Start();
    void Leave();

protected:
    virtual engine::Task<> Run() = 0;
    virtual void OnLeft() {}
    // Gives up a game that has not begun.
    virtual void Abandon();
    // The app's back button; Abandon is what it does by itself, if loading takes long.
    void ShowBackButton(std::function<void()> action);
    void HideBackButton();
    engine::Ref<engine::Object> BackButton() const { return buttons.GetBackButtonObject(); }
    bool Left() const { return left; }

    // For a game with code of its own. The folder, if one is given, is searched in place of the game's first.
    void OpenScope(const kit::Game& game, const std::optional<std::filesystem::path>& ownFolder = {});
    // Ends the games that were left, and loads this one's root scene into its scope. Fails if it cannot.
    engine::Task<> LoadRootScene(GameScene scene, std::string path);
    template <class T> engine::Ref<T> FindInGame() const {
        for (const engine::Object* scene : scope->Scenes())
            if (const engine::Ref<T> found = scene->FindBelow<T>()) return found;
        return nullptr;
    }

    GameHosting& hosting;
    engine::Ref<engine::Scope> scope;

private:
    engine::Task<> OfferRescue();

    engine::Task<> rescue;
    std::function<void()> onBack;
    CommonButtonsController buttons{[this] { onBack(); }};
    bool left = false;
};

}
