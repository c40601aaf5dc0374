/*
 * Keeps random keys in files of a private folder, and encrypts texts under them with AES-256-GCM.
 * Key finds or makes a key while it holds a lock on the folder. Encrypt and Decrypt lay out one
 * buffer as nonce, tag and body, which Transform changes in place, and turn it to or from
 * hexadecimal digits. They touch no files and share no state.
 */
#include "engine/storage/KeyStore.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <fcntl.h>
#include <memory>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/file.h>
#include <unistd.h>
#include <vector>

namespace fs = std::filesystem;

namespace engine {

namespace {

using Bytes = std::vector<unsigned char>;
using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

// An encrypted text is the nonce, the tag, and the text's own bytes.
constexpr int nonceSize = 12, tagSize = 16, headSize = nonceSize + tagSize;

// Keeps other threads and processes out of a folder, so that a key is made only once.
class FolderLock {
public:
    // The lock belongs to this opening of the folder, so two threads of one process exclude each
    // other just as two processes do. A signal may interrupt the wait, which then starts again.
    explicit FolderLock(const fs::path& folder) : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        while (flock(descriptor, LOCK_EX) != 0 && errno == EINTR) {
        }
    }
    // A copy would close the same descriptor twice.
    FolderLock(const FolderLock&) = delete;
    ~FolderLock() { close(descriptor); }

private:
    int descriptor;
};

// Replaces whatever the file holds, so the caller must hold the folder's lock and know that no
// usable key is there.
Result<SecretKey> MakeKey(const fs::path& file) {
    SecretKey key;
    if (RAND_bytes(key.data(), key.size()) != 1) return Failure{"There are no random numbers for a key."};
    if (const Result<> written = WriteFile(file, std::string(key.begin(), key.end())); !written) return Failure{written.Why()};
    std::error_code error;
    fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, error);
    if (error) return Failure{file.string() + ": " + error.message()};
    return key;
}

std::string ToHex(const Bytes& bytes) {
    std::string digits(2 * bytes.size(), ' ');
    // OpenSSL also writes a closing zero, which lands on the string's own terminator; hence the +
    // 1.
    OPENSSL_buf2hexstr_ex(digits.data(), digits.size() + 1, nullptr, bytes.data(), bytes.size(), '\0');
    return digits;
}

std::optional<Bytes> FromHex(const std::string& digits) {
    Bytes bytes(digits.size() / 2);
    // Fails on an odd number of digits and on anything that is no hexadecimal digit.
    if (OPENSSL_hexstr2buf_ex(bytes.data(), bytes.size(), nullptr, digits.c_str(), '\0') != 1) return std::nullopt;
    return bytes;
}

enum class Direction { Decrypt, Encrypt };

// Turns the bytes behind the head in place. Encrypting writes the tag, decrypting checks it.
bool Transform(const SecretKey& key, Bytes& message, Direction direction) {
    const Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    const bool encrypting = direction == Direction::Encrypt;
    unsigned char* tag = message.data() + nonceSize;
    unsigned char* body = message.data() + headSize;
    int length = 0;
    if (!cipher || EVP_CipherInit(cipher.get(), EVP_aes_256_gcm(), key.data(), message.data(), encrypting) != 1) return false;
    if (EVP_CipherUpdate(cipher.get(), body, &length, body, int(message.size()) - headSize) != 1) return false;
    // The expected tag has to be set before the final step, which compares it and fails if the
    // key, nonce, tag or body differs.
    if (!encrypting && EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize, tag) != 1) return false;
    if (EVP_CipherFinal(cipher.get(), body + length, &length) != 1) return false;
    return !encrypting || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize, tag) == 1;
}

}

FileKeyStore::FileKeyStore() : folder(PrivateFolder() / "keys") {}

Result<SecretKey> FileKeyStore::Key(const std::string& name) {
    std::error_code error;
    fs::create_directories(folder, error);
    // Others lose access to the folder before a key is written there, since MakeKey narrows the
    // file's own permissions only after writing.
    if (!error) fs::permissions(folder, fs::perms::owner_all, error);
    if (error) return Failure{folder.string() + ": " + error.message()};

    const FolderLock held(folder);
    const fs::path file = folder / name;
    // Only a file known to be absent gets a new key. If the check itself fails, ReadFile is tried,
    // so an existing key is not replaced on a mere error.
    if (!fs::exists(file, error) && !error) return MakeKey(file);
    const Result<std::string> stored = ReadFile(file);
    if (!stored) return Failure{stored.Why()};
    SecretKey key;
    if (stored->size() != key.size()) return MakeKey(file); // a damaged key opens nothing, and must not block new secrets
    std::copy(stored->begin(), stored->end(), key.begin());
    return key;
}

Result<std::string> Encrypt(const SecretKey& key, std::string_view clear) {
    Bytes message(headSize);
    message.insert(message.end(), clear.begin(), clear.end());
    // A fresh nonce for each text: GCM loses its protection if one repeats under the same key.
    if (RAND_bytes(message.data(), nonceSize) != 1 || !Transform(key, message, Direction::Encrypt))
        return Failure{"The text could not be encrypted."};
    return ToHex(message);
}

Result<std::string> Decrypt(const SecretKey& key, std::string_view encrypted) {
    std::optional<Bytes> message = FromHex(std::string(encrypted));
    // The size is checked before Transform, which reads the 28 bytes of the head unasked.
    if (!message || message->size() < headSize || !Transform(key, *message, Direction::Decrypt))
        return Failure{"The text is damaged, or was encrypted under another key."};
    return std::string(message->begin() + headSize, message->end());
}

}
