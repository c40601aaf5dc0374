/*
 * Checks how secrets are loaded and decoded: an agent started on the packaged resources or on a
 * temporary folder with one env.json, a dotenv file read from the data folder, and the XOR helpers
 * on short texts that can be worked out by hand. The agent cases look at the log as well as at the
 * getters, because a failed load must be reported without quoting a value.
 */
#include "app/config/ResourcesUtils.h"
#include "app/secrets/LintaroDotenv.h"
#include "app/secrets/SecretAgent.h"
#include "app/secrets/Security.h"
#include "engine/base/TestLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace app;

TEST(SecretAgent, ThePackagedSecretsAreDummies) {
    SecretAgent agent;
    ASSERT_TRUE(agent.Init(ResourcesUtils::Packaged(), false));
    for (const auto& value :
         {agent.KELVORY_API_KEY(), agent.ENCRYPTED_MIROSK_CLIENT_ID(), agent.ENCRYPTED_MIROSK_CLIENT_SECRET()})
        EXPECT_TRUE(value.starts_with("dummy-"));
}

TEST(SecretAgent, AnswersWithTheEmptyTextAndNeverTellsAValue) {
    // The value to hide is "hush" wherever a case has one, so a single search finds a leak, even
    // from JSON that is cut off or has the wrong shape.
    const struct {
        const char* env;
        bool starts;
        const char *key, *logged;
    } cases[] = {
        {R"({"KELVORY_API_KEY":"hush"})", true, "hush", "SecretService Didn't find the key=ENCRYPTED_MIROSK_CLIENT_ID"},
        {"", true, "", "secret file content is missing"},
        {R"({"KELVORY_API_KEY":"hush)", false, "", "SecretService is used before initialization"},
        {R"({"hush":["hush"]})", false, "", "SecretService is used before initialization"},
        {nullptr, false, "", "SecretAgent failed to load: secret file is null"},
    };
    for (const auto& [env, starts, key, logged] : cases) {
        SCOPED_TRACE(env ? env : "no file");
        TestLog log;
        const TemporaryFolder folder;
        ASSERT_TRUE(!env || WriteFile(folder / "env.json", env));
        SecretAgent agent;
        const Result<> started = agent.Init(Resources(std::vector{folder.Path()}), true);
        EXPECT_EQ(bool(started), starts);
        EXPECT_EQ(agent.KELVORY_API_KEY(), key);
        EXPECT_EQ(agent.ENCRYPTED_MIROSK_CLIENT_ID(), "");
        EXPECT_GT(log.Logged(logged), 0);
        EXPECT_EQ(log.Logged("hush"), 0);
        EXPECT_EQ(started.Why().find("hush"), std::string::npos);
    }
}

TEST(LintaroDotenv, SplitsAtTheFirstEqualsSignAndTrimsNothing) {
    // The carriage return goes with the line end, but spaces stay: " FALSE " is not the word false
    // and counts as set, while a value of nothing but spaces counts as unset.
    ASSERT_TRUE(WriteFile(DataFolder() / ".env", "A=b=c\r\n\nnote\nOFF=False\nZERO=0\nBLANK= \nPADDED= FALSE \n"));
    EXPECT_EQ(LintaroDotenv::Get("A"), "b=c");
    EXPECT_EQ(LintaroDotenv::Get("note"), "");
    for (const char* key : {"A", "PADDED"}) EXPECT_TRUE(LintaroDotenv::IsSet(key, false)) << key;
    for (const char* key : {"OFF", "ZERO", "BLANK"}) EXPECT_FALSE(LintaroDotenv::IsSet(key, true)) << key;
    EXPECT_TRUE(LintaroDotenv::IsSet("absent", true));
}

TEST(Security, DecodesWithARepeatingKey) {
    // The Base64 holds "igmnn", and XOR with 1, 2, 1, 2, 1 makes "hello" of it. The space and the
    // line break are skipped.
    EXPECT_EQ(Security::DecodeAndXor("aWdt bm4=\n", "\1\2"), "hello");
    EXPECT_EQ(Security::Xor(Security::Xor("ёж 🦔", "k\1").value(), "k\1"), "ёж 🦔");
    // In turn: a length that is no multiple of four, a foreign character, text after the padding,
    // and too much padding.
    for (const char* bad : {"abc", "a?cd", "a=cd", "===="}) EXPECT_FALSE(Security::DecodeAndXor(bad, "k")) << bad;
    EXPECT_FALSE(Security::DecodeAndXor("aWdt", ""));
}
