/*
 * Computes a SHA-256 digest with OpenSSL and spells it out as text.
 */
#include "app/content/HashHelper.h"
#include <openssl/sha.h>

namespace app {

std::string HashHelper::GetHashSha256(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    // High half first: 186 gives 11 and 10, "ba".
    for (const unsigned char byte : digest) text += {digits[byte / 16], digits[byte % 16]};
    return text;
}

}
