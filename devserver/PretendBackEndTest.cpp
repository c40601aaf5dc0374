/*
 * Checks that what one back end learns from posted requests reaches another through a shared
 * folder, and that the hosts folder holds nothing that leads nowhere.
 */
#include "devserver/Hosts.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace devserver;
using namespace engine;

TEST(PretendBackEnd, RemembersItsUsersInItsFolder) {
    const TemporaryFolder folder;
    PretendBackEnd first, second;
    first.KeepIn(folder.Path());
    DevServer server;
    first.ServeOn(server);
    for (const char* path : {"/v2/users/me", "/v1/users/me/game/maze/progress"})
        EXPECT_TRUE(SendHttp({"POST", server.Url(path), {{"Authorization", "Fake 7_app"}}, R"({"a": 1})"}).Succeeded());

    second.KeepIn(folder.Path());
    // The second back end never served a request, so what it knows of user 7 comes through the
    // folder.
    EXPECT_EQ(second.UserOf(7)["personal"]["a"], Json(1));
    EXPECT_EQ(second.ProgressOf(7, "maze")["a"], Json(1));
}

TEST(Hosts, HoldAllThatTheyLinkTo) {
    // exists() follows a link, so one whose target is gone fails here.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(HostsFolder())) EXPECT_TRUE(entry.exists()) << entry;
}
