/*
 * Hashes a text with one OpenSSL call and writes each byte as two digits, high half first: 0xA7
 * becomes "a7". A failed digest throws.
 */
#include "Engine/Bundles/Sha256.h"

#include <openssl/evp.h>

#include <array>

#include "base/Error.h"

namespace Corvane {

std::string Sha256(std::string_view contents) {
    std::array<unsigned char, 32> digest;
    if (!EVP_Digest(contents.data(), contents.size(), digest.data(), nullptr, EVP_sha256(), nullptr))
        throw Error("no SHA-256 digest");
    std::string text;
    for (const unsigned char byte : digest) text.append({"0123456789abcdef"[byte >> 4], "0123456789abcdef"[byte & 15]});
    return text;
}

}  // namespace Corvane
