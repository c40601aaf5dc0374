/*
 * Turns the steps of a search into events for the host. Level, checkpoint and loop live in
 * Properties and are updated before an event is sent, while the details of an achievement go along
 * as parameters. The brand is kept as a pointer and read for each achievement, so Initialize must
 * come first.
 */
#include "games/seek/KovinksAnalytics.h"
#include "engine/base/Strings.h"
#include "games/seek/Brand.h"
#include "games/seek/level/Character.h"

using namespace engine;

namespace seek {

void KovinksAnalyticsParams::Describe(JsonMembers& members) {
    members("Level", Level);
    members("Checkpoint", Checkpoint);
    members("Screen", Screen);
    members("GameLoop", GameLoop);
}

void KovinksAnalytics::Initialize(const Brand& ofGame) {
    brand = &ofGame;
    SendEvent("Start");
}

void KovinksAnalytics::OnGameStart(int level, std::vector<SearchType> tools) {
    availableTools = std::move(tools);
    currentTool = SearchType::None;
    // The right side still reads the old Properties: the same level started again raises GameLoop
    // from 1 to 2, another level sets it back to 1.
    Properties = {
        .Level = level, .Checkpoint = 100, .Screen = "Game", .GameLoop = level == Properties.Level ? Properties.GameLoop + 1 : 1};
    GameStart(true);
}

void KovinksAnalytics::OnToolSelected(SearchType tool) {
    currentTool = tool;
    SendAchievedEvent(200, nullptr);
}

void KovinksAnalytics::OnToolDeselected(SearchType tool) {
    // Laying down a tool that is no longer the current one must not erase the newer choice.
    if (tool == currentTool) currentTool = SearchType::None;
}

void KovinksAnalytics::OnHideoutClick(const Hideout& hideout) {
    // An empty hideout gives 4100, so a call after the figure has been released would report a
    // find as a miss.
    SendAchievedEvent(hideout.AssignedCharacter ? 400 : 4100, &hideout);
}

void KovinksAnalytics::OnGameEnd() {
    Properties.Checkpoint = 500;
    GameFinished("Finished");
}

void KovinksAnalytics::OnVictory() {
    Properties.Checkpoint = 600;
    Victory();
}

std::string KovinksAnalytics::Code(const std::string& name) const {
    const auto found = brand->codes.find(name);
    return found != brand->codes.end() ? found->second : name;
}

void KovinksAnalytics::SendAchievedEvent(int checkpoint, const Hideout* hideout) {
    Json parameters = Json::Members{};
    if (currentTool != SearchType::None) parameters.Set("Tool", Code(NameOf(currentTool)));
    if (brand->reportsAvailableTools) {
        std::vector<std::string> codes;
        for (const SearchType tool : availableTools) codes.push_back(Code(NameOf(tool)));
        parameters.Set("AvailableTools", "[" + Join(codes, ", ") + "]");
    }
    if (hideout) parameters.Set("HidingType", Code(hideout->object->name));
    if (const Ref<Character> figure = hideout ? hideout->AssignedCharacter : nullptr) {
        parameters.Set("ObjectFound", figure->IsSpider() ? brand->foundSpider : brand->foundCharacter);
        parameters.Set("ObjectFoundDetailed", Code(figure->object->name));
        // Replaces the tool in hand by the one that revealed the figure, which the child may have
        // laid down since. A figure still hidden keeps the entry made above, if there is one.
        if (figure->CurrentState() != SearchState::Hidden) parameters.Set("Tool", Code(NameOf(figure->Tool())));
    }
    Properties.Checkpoint = checkpoint;
    SendEvent("Achieved", parameters);
}

}
