/*
 * Loads sounds, pictures and texts through the helper, from files and from a local server, and
 * checks both the result and the way a failure is told. The fixture collects what the client
 * raises as failed downloads, so a test can tell those from failures that are merely logged. One
 * test compares processor time to show that decoding stays off the main thread.
 */
#include "app/content/DownloadHelper.h"
#include "app/content/WebClientHelper.h"
#include "common/log/LogRecorder.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/sound/Decoder.h"
#include "engine/storage/Files.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using namespace testing;

namespace {

// Of the processor, so that a busy machine does not count.
double MainThreadSeconds(const std::function<void()>& work) {
    timespec before, after;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &before);
    work();
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &after);
    // The nanoseconds may run backwards, which the sum evens out: from 1.9 s to 2.1 s gives 1 -
    // 0.8 = 0.2.
    return double(after.tv_sec - before.tv_sec) + double(after.tv_nsec - before.tv_nsec) / 1e9;
}

struct MediaDownloads : Test {
    TestScene scene;
    devserver::DevServer server;
    WebClientHelper client;
    // Keeps a reference to the client, which therefore comes first. The subscription comes last,
    // so it ends before the list it fills.
    DownloadHelper media{client};
    std::vector<std::string> failures;
    SharedSubscription listening =
        client.DownloadingFailed.Subscribe([this](const Json& failure) { failures.push_back(failure["msg"].AsText()); });
};

TEST_F(MediaDownloads, AClipIsReadFromACachedFileWithAPercentSignInItsName) {
    const TemporaryFolder folder;
    const common::LogRecorder log;
    // 4000 samples at 8000 a second last the 0.5 seconds expected below. The "%20" is literally
    // part of the file name and must survive the way through an address and back.
    ASSERT_TRUE(WriteFile(folder / "well%20done.wav", EncodeWave(std::vector<float>(4000), 8000, 1)));
    EXPECT_EQ(scene.Await(media.GetAudioClipAsync(Url::OfFile(folder / "well%20done.wav").ToString())).Length(), 0.5f);
    EXPECT_FALSE(scene.Await(media.GetAudioClipAsync(Url::OfFile(folder / "missing.wav").ToString())));
    EXPECT_EQ(log.Count("ERRORR IN GetAudioClipAsync!!!: file:///"), 1);
}

TEST_F(MediaDownloads, APictureBecomesASpriteAndAnythingElseIsReported) {
    server.Serve("/a.png", *Pixels(256, 128).Png());
    server.Serve("/b.png", "no picture");
    const Sprite sprite = scene.Await(media.GetSpriteAsync(server.Url("/a.png")));
    EXPECT_EQ(sprite.PixelSize(), (Vector{256, 128}));
    EXPECT_EQ(sprite.Pivot(), (Vector{0.5f, 0.5f}));
    EXPECT_FALSE(scene.Await(media.GetTextureAsync(server.Url("/missing.png"))));
    EXPECT_FALSE(scene.Await(media.GetTextureAsync(server.Url("/b.png"))));
    // Only the undecodable picture is in the list; the missing one failed in transfer, which is
    // logged instead.
    EXPECT_THAT(failures, ElementsAre(testing::AllOf(StartsWith("[DownloadHelper.GetTextureAsync] "), EndsWith("/b.png"))));
}

TEST_F(MediaDownloads, ALargePictureIsNotDecodedOnTheMainThread) {
    const std::string png = *Pixels(2048, 1536).Png();
    server.Serve("/large.png", png);
    // Decodes once on this thread as a yardstick, so the limit below fits the speed of the
    // machine.
    const double decoding = MainThreadSeconds([&] { EXPECT_TRUE(Pixels::Decode(png)); });
    const Task<Sprite> sprite = media.GetSpriteAsync(server.Url("/large.png"));
    double longestFrame = 0;
    while (!sprite.Done()) longestFrame = std::max(longestFrame, MainThreadSeconds([&] { scene.Frame(); }));
    EXPECT_TRUE(sprite.Answer());
    // A frame that decoded the picture itself would take about the whole of that time.
    EXPECT_LT(longestFrame, decoding / 2);
}

TEST_F(MediaDownloads, AnErrorPageIsNeverTakenForTheText) {
    // The three bytes in front are the UTF-8 byte order mark, which must not show up in the text.
    server.Serve("/text", "\xEF\xBB\xBFпривет");
    server.Serve("/missing", "not found", 404);
    EXPECT_EQ(scene.Await(media.GetStringAsync(server.Url("/text"))), "привет");
    EXPECT_EQ(scene.Await(media.GetStringAsync(server.Url("/missing"))), "");
    // GetStringAsync raises nothing, so the one failure found below comes from the other method.
    EXPECT_THAT(failures, IsEmpty());
    EXPECT_EQ(scene.Await(media.GetStringWithoutCindralWebRequestAsync(server.Url("/missing"))), std::nullopt);
    EXPECT_THAT(failures, ElementsAre(HasSubstr("HTTP 404")));
}

}
