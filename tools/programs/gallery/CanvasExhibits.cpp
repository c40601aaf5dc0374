/*
 * Drives three interactive exhibits. Form copies the state of its controls to a card in every
 * frame, while Chooser changes a document by switching style classes. Shelf makes one Carried
 * animal for each picture and gives it the meadow and the news line; from then on the animal
 * handles its own touches, and Shelf only takes back what is dropped on it.
 */
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/canvas/Toggle.h"
#include "engine/document/Document.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace gallery {

// Every control of the canvas exhibit changes something on the card beside it.
class Form : public Component {
public:
    void Settings(SettingList& list) override {
        list("name", name)("kinds", kinds)("share", share)("bouncing", bouncing);
        list("greeting", greeting)("portrait", portrait)("filled", filled)("strip", strip)("friend", friendTile);
        list.Operation("Hop", [this] { Hop(); });
    }
    void Started() override {
        for (const auto& [kind, sprite] : Sprite::LoadAll(GetScope().resources, "animals")) {
            Object& tile = strip->Add(friendTile);
            tile.FindBelow<Image>()->sprite = sprite;
            // The index is the number of animals before this one is added, so the first tile gets
            // 0. Tile, option and sprite share that number, and the handler below relies on it, so
            // all three have to be added in the same pass.
            tile.Get<Button>().clicked.Subscribe(*this, [this, index = int(animals.size())] { kinds->Choose(index); });
            kinds->options.push_back(kind);
            animals.push_back(sprite);
        }
        kinds->changed.Subscribe(*this, [this](int index) {
            portrait->sprite = animals[index];
            Hop();
        });
    }
    // The controls are read anew in each frame, so none of these three needs a subscription.
    void Update() override {
        greeting->text = name->text.empty() ? "Привет!" : "Привет, " + name->text + "!";
        for (const Ref<Image>& image : filled) image->fillAmount = share->value;
        // Swings between -10 and 10, one full swing in about 1.6 seconds (2 pi / 4). Switched off,
        // the picture stands straight again at once.
        portrait->object->rotation = bouncing->on ? 10 * float(std::sin(4 * GetClock().time)) : 0;
    }

private:
    void Hop() {
        // Ends the running punch first, so that quick hops do not start from a scale that is still
        // stretched.
        hop.Complete();
        hop = portrait->object->PunchScale({0.3f, 0.3f}, 0.6f);
    }

    Ref<TextField> name;
    Ref<DropDown> kinds;
    Ref<Slider> share;
    Ref<Toggle> bouncing;
    Ref<Label> greeting;
    Ref<Image> portrait;
    std::vector<Ref<Image>> filled;
    Ref<Object> strip;
    Template<> friendTile;

    std::vector<Sprite> animals;
    Tween hop;
};

// A window with three cards to choose from, and a popup that slides in.
class Chooser : public Component {
public:
    void Started() override {
        document = object->Get<Document>();
        // The callback keeps a Ref to its card, as the loop's pointer is gone by the time of a
        // click.
        for (Object* card : document->Named<Object>("Cards").Children())
            card->Get<Button>().clicked.Subscribe(*this, [this, card = Ref(card)] { Choose(*card); });
        document->Named<Button>("Next").clicked.Subscribe(*this, [this] { ShowPopup(true); });
        document->Named<Button>("Close").clicked.Subscribe(*this, [this] { ShowPopup(false); });
        document->Named("Note").GetLabel().linkClicked.Subscribe(*this, [this](const std::string&) { ShowPopup(true); });
    }

private:
    void Choose(const Object& chosen) {
        // Goes through all cards of the row, the chosen one included, so the class moves over and
        // exactly one card has it.
        for (Object* card : chosen.Parent()->Children()) card->Get<Element>().SetClass("chosen", card == &chosen);
        document->Named<Button>("Next").interactable = true;
        document->Named("Friend").GetImage().sprite = chosen.FindBelow<Image>()->sprite;
    }
    // The two classes work in opposite ways: "dimming" is set while the popup shows, "away" while
    // it does not.
    void ShowPopup(bool on) {
        document->Named("Fade").SetClass("dimming", on);
        document->Named("Popup").SetClass("away", !on);
    }

    Ref<Document> document;
};

// An animal that a finger carries. On the shelf it leaves sideways drags to the scroll view around it.
class Carried : public Component, public Touchable {
public:
    Ref<Object> meadow;
    Ref<Label> news;

    // Remembers the place on the shelf before a drag can change the parent. GoHome needs both
    // values.
    void Created() override {
        home = object->Parent();
        homeScale = object->scale;
    }

    bool Pressed(Touch&) override { return Tell("is pressed"); }
    void Released(Touch& touch) override {
        Tell(touch.dragged && !touch.mayClick ? "was released without a click" : "was released");
    }
    void Clicked(Touch& touch) override {
        // A touch that carried the animal can still arrive here as a click; it must not make the
        // animal wobble.
        if (touch.dragged) return;
        Tell("was clicked");
        // A wobble that is cut short by the next click would otherwise leave its tilt behind.
        object->rotation = 0;
        object->PunchRotation(25, 0.6f);
    }
    bool DragBegins(Touch& touch) override {
        const Vector way = touch.at - touch.began;
        // On the shelf a drag of (30, 10) is refused, which leaves it to the scroll view, while
        // (10, 30) or (20, 20) lifts the animal. On the meadow every direction carries it.
        if (object->Parent() != meadow.Get() && std::abs(way.x) > std::abs(way.y)) return false;
        // An animal caught on its way home would otherwise still be pulled there by GoHome's
        // movement.
        object->StopTweens();
        object->SetParent(*meadow);
        // The count already includes the animal, so this index is the last place among the
        // meadow's children.
        object->SetSiblingIndex(int(meadow->Children().size()) - 1);
        object->Get<SpriteRenderer>().order = carriedOrder;
        // Measured after the change of parent, since both points have to be in the meadow's
        // coordinates. With the animal at (3, 2) and the touch begun at (2.5, 2), the grip is
        // (0.5, 0), and Dragged keeps that distance, so the animal does not jump under the finger.
        grip = object->position - touch.In(*meadow, touch.began);
        return Tell("is carried");
    }
    void Dragged(Touch& touch) override { object->position = touch.In(*meadow) + grip; }
    void DragEnded(Touch&) override {
        object->Get<SpriteRenderer>().order = 0;
        // If a shelf has taken the animal back, GoHome has already changed its parent, and the
        // text follows from that.
        Tell(object->Parent() == meadow.Get() ? "was put down" : "is back on the shelf");
    }

    void GoHome() {
        object->SetParent(*home);
        object->scale = homeScale;
        // The target is the origin of the home object, so the animal glides back from wherever it
        // was dropped.
        object->MoveTo({}, 0.3f);
    }

private:
    static constexpr int carriedOrder = 10;
    // Returns true so that the touch methods can report and accept the touch in one statement.
    bool Tell(const std::string& what) {
        news->text = object->name + " " + what;
        return true;
    }

    Ref<Object> home;
    Vector grip, homeScale;
};

// Has a place for each animal, and takes back what is dropped on it.
class Shelf : public Component, public Touchable {
public:
    void Settings(SettingList& list) override { list("meadow", meadow)("news", news)("place", place); }
    void Started() override {
        for (const auto& [kind, sprite] : Sprite::LoadAll(GetScope().resources, "animals")) {
            Carried& animal = *object->At("Strip")->Add(place).FindBelow<Carried>();
            animal.object->name = "The " + kind;
            animal.object->Get<SpriteRenderer>().sprite = sprite;
            // meadow and news are not among the settings of Carried. They must be set before the
            // first touch, which uses both without a check.
            animal.meadow = meadow;
            animal.news = news;
        }
    }
    bool Dropped(Touch& touch) override {
        // Something other than an animal gives an empty result, and the drop is then refused.
        const auto animal = touch.dragged->Find<Carried>();
        if (animal) animal->GoHome();
        return bool(animal);
    }

private:
    Ref<Object> meadow;
    Ref<Label> news;
    Template<> place;
};

void AddCanvasExhibits(Components& components) {
    components.Add<Form, Chooser, Carried, Shelf>();
}

}
