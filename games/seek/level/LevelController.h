// One level, from hiding its figures to finding the last. The spider makes it begin again, with everybody where they were.
#pragma once
#include "games/seek/level/Character.h"

namespace seek {

class CharacterIconsDisplayer;
class DecorationsSwitcher;
class GravikController;
class KovinksAnalytics;
class LevelProgressBar;
class LevelScrollController;
class LevelTutorialController;
class SearchController;
class SearchToolPanel;

class LevelController : public engine::Component {
public:
    // The last figure's hideout was tapped; all the shows are still to come.
    engine::Event<> completed;

    void Settings(engine::SettingList& list) override;

    // Goes on when the win has been celebrated.
    engine::Task<> Play(LevelData data, int index, bool completedPreviously, KovinksAnalytics& reportTo);
    // Nothing more is searched, said or reported.
    void Stop();

    // Taps on hideouts then open none.
    bool Busy() const { return !awaitedTap; }
    const std::vector<engine::Ref<Hideout>>& Hideouts() const { return hideouts; }
    const std::vector<engine::Ref<Character>>& NotFoundCharacters() const { return charactersToFind; }
    // For whoever edits a level: the records of a layer's hideouts as they stand now. With a cap, only those from 0 to it.
    std::vector<HideoutData> Export(int layer, std::optional<int> widthCap = {}) const;

private:
    void Connect();
    void Load(const LevelData& level, int index, unsigned seed);
    engine::Ref<Hideout> Create(const HideoutData& data);
    engine::Task<> Rustle();
    engine::Task<> Introduce(bool isFirstTry);
    // False if the spider was found.
    engine::Task<bool> FindAll();
    void OnHideoutClick(Hideout& hideout);
    engine::Task<> Open(engine::Ref<Hideout> hideout, engine::Ref<Character> figure);
    std::vector<engine::Ref<Hideout>> ClearViewOf(Hideout& hideout);
    engine::Task<> Lose();
    engine::Task<> Win();

    std::vector<engine::Ref<engine::Object>> hideoutLayers;
    engine::Ref<SearchToolPanel> toolPanel;
    engine::Ref<SearchController> search;
    engine::Ref<CharacterIconsDisplayer> introIcons;
    engine::Ref<LevelProgressBar> progressBar;
    engine::Ref<LevelScrollController> scroll;
    engine::Ref<GravikController> gravik;
    engine::Ref<DecorationsSwitcher> decorations;
    engine::Ref<LevelTutorialController> tutorial;
    engine::Ref<engine::Object> frame, flash; // of the photograph that ends a won level
    engine::Ref<engine::Object> shaken;

    KovinksAnalytics* analytics = nullptr;
    std::vector<engine::Ref<Hideout>> hideouts; // as in the level's record; none where it names no template
    std::vector<engine::Ref<Character>> charactersToFind;
    std::optional<engine::Completion<engine::Ref<Hideout>>> awaitedTap;
};

}
