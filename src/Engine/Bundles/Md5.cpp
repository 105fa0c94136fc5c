/*
 * Computes MD5 digests with OpenSSL, from memory or from a file, through a small class that takes
 * bytes in pieces and gives its text at the end. Files pass through a fixed buffer, so their size
 * doesn't matter for memory.
 */
#include "Engine/Bundles/Md5.h"

#include <openssl/evp.h>

#include <array>
#include <fstream>
#include <memory>

#include "base/Error.h"

namespace Corvane {
namespace {

class Md5Digest {
public:
    Md5Digest() { EVP_DigestInit_ex(context_.get(), EVP_md5(), nullptr); }
    void Add(std::string_view bytes) { EVP_DigestUpdate(context_.get(), bytes.data(), bytes.size()); }
    // Finishes the digest, so it is called once, after the last Add().
    std::string Text() {
        std::array<unsigned char, 16> digest;
        EVP_DigestFinal_ex(context_.get(), digest.data(), nullptr);
        std::string text;
        for (const unsigned char byte : digest) {
            text += "0123456789ABCDEF"[byte >> 4];
            text += "0123456789ABCDEF"[byte & 15];
        }
        return text;
    }

private:
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context_{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

}  // namespace

std::string Md5(std::string_view contents) {
    Md5Digest digest;
    digest.Add(contents);
    return digest.Text();
}

std::string Md5OfFile(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    Md5Digest digest;
    std::array<char, 8192> buffer;
    // The last read usually fails for being short, yet its bytes count: 10000 bytes arrive as 8192
    // and 1808.
    while (in.read(buffer.data(), buffer.size()) || in.gcount() > 0)
        digest.Add({buffer.data(), static_cast<std::size_t>(in.gcount())});
    // A file that didn't open never reaches its end, so it throws here too.
    if (!in.eof()) throw Error(file.string() + ": can't be read");
    return digest.Text();
}

}  // namespace Corvane
