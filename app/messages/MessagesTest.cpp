/*
 * Reads texts with Deserialize and compares what Serialize makes of the result, so that defaults,
 * dropped members and escapes show in one string. A second test feeds it texts that are no message
 * and counts the log lines.
 */
#include "app/messages/Messages.h"
#include "common/log/LogRecorder.h"
#include <gtest/gtest.h>

using namespace app;

TEST(Messages, AreReadAsPagesWriteThem) {
    // The pairs are a text and what it is written back as. An unknown member such as "new" is
    // dropped, an absent one gets its default, and "%21" stays, as only blanks and quotes are
    // unescaped.
    const std::pair<std::string, std::string> cases[] = {
        {R"({"m":"system.w.play_sound","soundId":"a","new":1})",
         R"({"m":"system.w.play_sound","soundId":"a","channel":"FX","loop":false})"},
        {R"({"m":"game.w.game_end"})", R"({"m":"game.w.game_end","isWin":true})"},
        {R"({"m":"game.w.game_end","isWin":false})", R"({"m":"game.w.game_end","isWin":false})"},
        {"{%22m%22:%20%22game.w.save_progress%22,%22progress%22:%22a%20b%21%22}",
         R"({"m":"game.w.save_progress","progress":"a b%21"})"},
        {R"({"m":"game.w.save_progress","progress":"a%22b"})", R"({"m":"game.w.save_progress","progress":"a\"b"})"},
        {R"({"m":"system.w.log","text":"%22,%22type%22:%22error"})",
         R"({"m":"system.w.log","text":"\",\"type\":\"error","type":""})"},
        {R"({"m":"difficulty.u.update","default":"2"})", R"({"m":"difficulty.u.update","default":"2","games":""})"},
        {R"({"m":"catalog.w.launch_game","gameId":"a","gameParams":{"b":["c%20d"]}})",
         R"({"m":"catalog.w.launch_game","gameId":"a","configUrl":null,"single":false,"queue":[],"gameParams":{"b":["c d"]}})"},
    };
    for (const auto& [text, meant] : cases) {
        const auto message = MessageBase::Deserialize(text);
        // A text that cannot be read shows up as "none" in the failure, and the other cases still
        // run.
        EXPECT_EQ(message ? message->Serialize() : "none", meant);
    }
}

TEST(Messages, WhatIsNoneIsLoggedAndGivesNone) {
    const common::LogRecorder log;
    for (const char* text : {"", "words", "[]", "{}", R"({"m":null})", R"({"m":"system.w.play_sound","loop":[]})"})
        EXPECT_FALSE(MessageBase::Deserialize(text)) << text;
    // One line for each of the six texts. The last has a known id and fails only later, when the
    // list is read into a bool.
    EXPECT_EQ(log.Count("(by attribute) error"), 6);
    // Ids are compared with their case, so this one is unknown and takes the other log line.
    EXPECT_FALSE(MessageBase::Deserialize(R"({"m":"LC.w.js_ready"})"));
    EXPECT_EQ(log.Count(R"(method "LC.w.js_ready" is not supported in client v)"), 1);
}
