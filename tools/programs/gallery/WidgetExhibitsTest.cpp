/*
 * Opens the popups exhibit, goes through each kind of popup in each language, and gathers the
 * texts of all labels in a set. The voice must sound for each popup, and no text may still look
 * like a key.
 */
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"
#include "engine/canvas/Label.h"
#include "engine/sound/AudioSource.h"
#include "tools/programs/gallery/Gallery.h"

using namespace engine;

TEST(PopupExhibit, HasEveryTextAndTheVoiceInBothLanguages) {
    TestLog log;
    Rehearsal game;
    gallery::Open(game, "popups");
    auto& voice = *game.Root().FindBelow<AudioSource>();
    Object& page = *voice.object->At("Host/Page");
    Object& popups = *voice.object->At("Popups");
    std::set<std::string> texts;
    const auto readAndClose = [&] {
        game.Play(0.4f);
        const std::vector<Ref<Label>> labels = popups.FindAllBelow<Label>();
        for (const Ref<Label>& label : labels) texts.insert(label->text);
        // The last label found is the one that is tapped to close the popup.
        game.Tap(*labels.at(labels.size() - 1)->object);
    };

    // The exhibit shows a popup by itself when it starts, so that one is closed before the buttons
    // are tapped.
    readAndClose();
    for (const Object* language : page.At("Languages")->Children()) {
        game.Tap(*language);
        voice.Stop();
        for (const Object* kind : page.At("Kinds")->Children()) {
            game.Tap(*kind);
            EXPECT_TRUE(voice.IsPlaying()) << language->name; // the first popup's line outlasts all three
            readAndClose();
        }
    }
    // The set keeps equal texts once, so this counts the different texts over both languages and
    // all the popups.
    EXPECT_EQ(texts.size(), 10u);
    // A key that isn't found comes back unchanged as the text, and an underscore gives it away.
    for (const std::string& text : texts) EXPECT_EQ(text.find('_'), std::string::npos) << text << " is a key";
}
