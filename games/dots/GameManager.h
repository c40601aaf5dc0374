// A visit: straight to the open picture, then from the gallery to one picture after another.
#pragma once
#include "games/dots/Database.h"
#include "games/dots/UserProgress.h"
#include "games/shared/visit/TestSwitches.h"
#include "games/shared/visit/Visit.h"

namespace engine {
class Figure;
}
namespace common {
class Iris;
}

namespace dots {

class Catalog;
class Easel;
class SceneTransitionManager;

// A phrase that is said the first time, and then left out so many times.
struct Seldom {
    bool Due();

    int skipCount = 0, toSkip = 0;
};

class GameManager : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override { shared::Visit::Of(*this).Follow(Run()); }

private:
    engine::Task<> Run();
    engine::Task<> Play();
    engine::Task<> DrawPicture(int index);
    engine::Task<int> ChooseNext(int finished);
    void SayStartPhrase(const FigureInfo& figure);
    void Complete(const std::string& name);
    void MoveCatalogToOpened(int otherwise);
    engine::Object& AddDeveloperButtons();

    shared::TestSwitches switches;
    engine::Ref<Easel> easel;
    engine::Ref<Catalog> catalog;
    engine::Ref<SceneTransitionManager> transitions;
    engine::Ref<common::Iris> iris;
    engine::Ref<engine::Figure> sun, gravik;
    float startLoopDelay = 0.5f, showPictureOnMolbertTime = 2;
    Seldom launchPhrase, mapPhrase;

    Database database;
    kit::GameProgress<UserProgress>* progress = nullptr;
};

}
