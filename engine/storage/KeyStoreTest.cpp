/*
 * Checks that a stored key persists and is replaced when damaged, and that a text decrypts only
 * unchanged and under its own key.
 */
#include "engine/storage/KeyStore.h"
#include "engine/storage/Files.h"

using namespace engine;
namespace fs = std::filesystem;

TEST(KeyStore, KeepsEachKeyInAFileThatOnlyTheUserMayRead) {
    const TemporaryFolder folder;
    // A new store for each call, so an equal key must have come from the file.
    const auto key = [&](const char* name) { return *FileKeyStore(folder / "keys").Key(name); };
    const SecretKey first = key("token");
    EXPECT_EQ(key("token"), first);
    EXPECT_NE(key("other"), first);
    EXPECT_EQ(fs::status(folder / "keys/token").permissions(), fs::perms::owner_read | fs::perms::owner_write);

    // 3 bytes instead of 32 make the key damaged, and a new one must take its place for good.
    fs::resize_file(folder / "keys/token", 3);
    const SecretKey replaced = key("token");
    EXPECT_NE(replaced, first);
    EXPECT_EQ(key("token"), replaced);
}

TEST(KeyStore, OnlyTheSameKeyAndTheUntouchedTextDecrypt) {
    const SecretKey key{1};
    const std::string encrypted = *Encrypt(key, "секрет");
    EXPECT_EQ(*Decrypt(key, encrypted), "секрет");
    EXPECT_NE(*Encrypt(key, "секрет"), encrypted);
    EXPECT_FALSE(Decrypt(SecretKey{2}, encrypted));
    EXPECT_FALSE(Decrypt(key, "not hexadecimal"));

    for (std::size_t place = 0; place < encrypted.size(); place++) {
        std::string changed = encrypted;
        // Always a different digit and still hexadecimal, so the tag check has to notice it, be it
        // in the nonce, the tag or the body.
        changed[place] = changed[place] == '0' ? '1' : '0';
        EXPECT_FALSE(Decrypt(key, changed)) << place;
        EXPECT_FALSE(Decrypt(key, encrypted.substr(0, place))) << place;
    }
}
