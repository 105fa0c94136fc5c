/*
 * Turns bytes into lowercase hexadecimal text; the SHA-256 digest and the random secret both pass
 * 32 bytes from OpenSSL through it.
 */
#include "clientdll/Digest.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>

#include "base/Error.h"

namespace Korrund {

std::string Hex(std::span<const unsigned char> bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        // The high half of the byte comes first, so 0x1f becomes "1f" and each byte gives two
        // digits.
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string Digest(std::string_view text) {
    std::array<unsigned char, 32> digest;
    if (!EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha256(), nullptr))
        throw Error("OpenSSL couldn't compute a SHA-256 digest");
    return Hex(digest);
}

std::string Secret() {
    std::array<unsigned char, 32> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw Error("no random numbers for a secret");
    return Hex(bytes);
}

}  // namespace Korrund
