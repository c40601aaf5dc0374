/*
 * Fills a firefly's card and reads it out. Create sets the pictures and texts and builds the
 * story, a list of clips, each with an optional action that runs as its clip begins. The buttons
 * speak single facts through the same PlayVoiceSequence, or call Create again with a neighbouring
 * card, while Show just waits for back.
 */
#include "games/giftroom/hive/HiveDetailsView.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Settings.h"
#include "engine/text/Text.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace giftroom {

// A firefly that came twice has one card.
static Flies Cards(const Collection& collection) {
    Flies cards;
    for (const ScriptableFly* fly : collection.Hive())
        if (!std::ranges::count(cards, fly)) cards.push_back(fly);
    return cards;
}

void HiveDetailsView::Settings(SettingList& list) {
    list("figure", figure)("name", name)("switchButtons", switchButtons)("facts", facts);
    list.Operation("Previous", [this] { SwitchFly(-1); });
    list.Operation("Next", [this] { SwitchFly(1); });
    list.Operation("VoiceFlyName", [this] { PlayVoiceSequence({NameVoice()}); });
    list.Operation("VoiceBreed", [this] { PlayVoiceSequence({FactVoice(0)}); });
    list.Operation("VoiceLocation", [this] { PlayVoiceSequence({FactVoice(1)}); });
    list.Operation("VoiceElement", [this] { PlayVoiceSequence({FactVoice(2)}); });
    list.Operation("Choose", [this] {
        TapFly();
        Collection::Of(*this).SetRoomFly(*fly);
    });
}

Task<> HiveDetailsView::Show(const ScriptableFly* first) {
    object->SetActive(true);
    // With a single card, both buttons would lead back to it.
    switchButtons->SetActive(Cards(Collection::Of(*this)).size() > 1);
    Create(*first);
    co_await Visit::Of(*this).BackPressed();
    // Otherwise the story would go on after the card has closed.
    Voice::Of(*this).Stop();
    object->SetActive(false);
}

void HiveDetailsView::Create(const ScriptableFly& shown) {
    fly = &shown;
    const std::string language = Visit::Of(*this).Language();
    const Json& texts = *GetScope().resources.Load<JsonFile>("MetaGame/Facts")->json;
    name->text = fly->displayName.at(language);
    figure->SetSkins({fly->name});
    std::vector<VoiceTask> story{{"Room/room_this_is"}, NameVoice()};
    for (int fact = 0; fact < factCount; ++fact) {
        // One word names the icon, the entry in the texts and, in FactVoice, the clip, so all
        // three must be spelt alike.
        const std::string value = FactName(fact);
        facts[fact]->At("Icon")->Get<SpriteRenderer>().sprite = Sprite::Load(GetScope().resources, "MetaGame/Art/Icons/" + value);
        facts[fact]->At("Label")->Get<Text>().text = texts[value][language].AsText();
        std::ranges::copy(FactSentence(fact), std::back_inserter(story));
    }
    PlayVoiceSequence(story);
}

void HiveDetailsView::SwitchFly(int step) {
    const Flies cards = Cards(Collection::Of(*this));
    const auto index = std::ranges::find(cards, fly) - cards.begin();
    // Adding the size keeps the sum from falling below zero: with 3 cards, a step of -1 from 0
    // gives (0 - 1 + 3) % 3 = 2. If the shown firefly is not among the cards, find gives the size,
    // and the result is still in range.
    Create(*cards[(index + step + cards.size()) % cards.size()]);
}

void HiveDetailsView::TapFly() {
    Pulse(*name->object);
    Sounds::Of(*this).Play("Firefly_Voice");
    figure->PlayThenLoop("Tap", "Idle");
}

std::string HiveDetailsView::FactName(int fact) const {
    // The order here must match the clips in FactSentence; fact has to be below factCount.
    return std::array{NameOf(fly->breed), NameOf(fly->location), NameOf(fly->element)}[fact];
}

HiveDetailsView::VoiceTask HiveDetailsView::NameVoice() {
    return {"Fireflies/Name/" + fly->name, [this] { TapFly(); }};
}

HiveDetailsView::VoiceTask HiveDetailsView::FactVoice(int fact) {
    return {"Fireflies/Characteristic/" + FactName(fact), [this, fact] { Pulse(*facts[fact]); }};
}

std::vector<HiveDetailsView::VoiceTask> HiveDetailsView::FactSentence(int fact) {
    const VoiceTask word = FactVoice(fact);
    // In Russian the set phrase comes before the word, and for breed and element it depends on the
    // firefly's gender. Otherwise the word comes first, except for the element, which stands
    // between two phrases.
    if (Visit::Of(*this).Language() == "ru") {
        const std::string gender = NameOf(fly->gender);
        return {{std::array<std::string, factCount>{"Room/room_species_" + gender, "Room/room_habitat",
                                                    "Room/room_gets_color_" + gender}[fact]},
                word};
    }
    if (fact == 2) return {{"Room/room_gets_color"}, word, {"Room/room_element"}};
    return {word, {fact == 0 ? "Room/room_species" : "Room/room_habitat"}};
}

// Any other phrase ends it.
Task<> HiveDetailsView::PlayVoiceSequence(std::vector<VoiceTask> tasks) {
    // The list is taken by value, so the coroutine owns it across the waits; a reference to a
    // caller's temporary would dangle.
    for (const VoiceTask& task : tasks) {
        // Set phrases carry no action, and calling an empty std::function throws.
        if (task.onStart) task.onStart();
        if (!co_await Voice::Of(*this).Say(task.clip)) co_return;
    }
}

void HiveDetailsView::Pulse(Object& what) {
    // The last pulse is brought to its end first, so its object is not left at a size in between.
    pulse.Complete();
    pulse = what.PunchScale({0.2f, 0.2f}, 0.4f, 1);
}

}
