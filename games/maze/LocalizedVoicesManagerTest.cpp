/*
 * Runs the downloads against a small local server and compares each voice as "key=clip name". The
 * server sends back the catalogue that the request itself carries, so each case can bring its own
 * text without files. One path serves a real clip, and the rest answer 404.
 */
#include "games/maze/LocalizedVoicesManager.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/network/HttpServer.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace maze;
using testing::ElementsAre;

TEST(MazeVoices, WhatCannotBeFetchedIsSilent) {
    TestScene game("games/maze/resources");
    const std::filesystem::path clip = AudioClip::FindFile(game.scope->resources, "voice/en/intro").value();
    const auto server = HttpServer::Start(0, [&](const ServerRequest& request) -> ServerAnswer {
        if (request.path == "/clip") return {.file = *FileBody::Open(clip)};
        return {.status = request.path == "/list" ? 200 : 404, .body = request.Parameter("text").value_or("")};
    });
    const std::string host = "http://127.0.0.1:" + std::to_string((*server)->Port());
    LocalizedVoicesManager manager(*game.scope);
    const auto fetch = [&](const std::string& locale, const std::string& catalogue) {
        // Quotes are escaped because the catalogue travels inside the address.
        manager.urls["Eng"] = host + "/list?text=" + Replace(catalogue, "\"", "%22");
        std::vector<std::string> voices;
        for (const SoundWrapper& one : game.Await(manager.DownloadLocalizedVoicesAsync(locale)))
            voices.push_back(one.key + "=" + one.clip.Name());
        return voices;
    };

    const std::string catalogue =
        R"({"z":")" + host + R"(/clip","gone":")" + host + R"(/x","file":"file://)" + clip.string() + "\"}";
    // The keys are not in alphabetical order, which shows that the catalogue's own order is kept.
    EXPECT_THAT(fetch("Eng", catalogue), ElementsAre("z=z", "gone=EmptyClip", "file=EmptyClip"));
    // Locales are matched exactly, so "eng" does not find "Eng".
    for (const char* locale : {"", "eng"}) EXPECT_THAT(fetch(locale, catalogue), ElementsAre("*=EmptyClip"));
    // An empty answer, a catalogue without entries and broken JSON all give the stubs.
    for (const char* broken : {"", "{}", "[1"}) EXPECT_THAT(fetch("Eng", broken), ElementsAre("*=EmptyClip"));
}
