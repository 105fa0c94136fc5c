/*
 * Makes keys, addresses and text signatures in the way of Ethereum, on the curve secp256k1.
 * SignWithKey and SignerOf hash a message through the same DigestForPeople, so the signer can be
 * recovered from the message and signature alone. AddressOfKey and SignerOf both end in AddressOf,
 * so their results can be compared as plain text.
 */
#include "clientdll/wallets/Signatures.h"

#include <cryptopp/keccak.h>
#include <secp256k1_recovery.h>

#include <array>
#include <memory>
#include <optional>
#include <span>

#include "base/Error.h"
#include "clientdll/Digest.h"

namespace Korrund {
namespace {

using Bytes32 = std::array<unsigned char, 32>;

constexpr std::size_t compactSize = 64;  // bytes of a signature without its recovery number
constexpr int firstRecovery = 27;        // offset of the recovery number
// Of the 32 bytes, 12 to 31 remain, which are the 20 bytes of an address.
constexpr std::size_t addressFrom = 12;  // first byte of the digest that belongs to the address

// Created at the first call and kept for the rest of the run, since building a context is costly.
const secp256k1_context* Curve() {
    static const secp256k1_context* context =
        secp256k1_context_create(SECP256K1_CONTEXT_SIGN | SECP256K1_CONTEXT_VERIFY);
    return context;
}

// Reads exactly N bytes from 2 * N digits. Another length, a capital letter or a prefix gives
// nullopt.
template <std::size_t N>
std::optional<std::array<unsigned char, N>> FromHex(std::string_view text) {
    std::array<unsigned char, N> bytes{};
    if (text.size() != 2 * N) return std::nullopt;
    for (std::size_t i = 0; i < text.size(); i++) {
        const std::size_t digit = std::string_view("0123456789abcdef").find(text[i]);
        if (digit == std::string_view::npos) return std::nullopt;
        // The first digit of a pair moves up by four bits when the second arrives: "a9" gives 10,
        // then 10 * 16 + 9 = 169.
        bytes[i / 2] = static_cast<unsigned char>(bytes[i / 2] << 4 | digit);
    }
    return bytes;
}

Bytes32 Keccak(std::string_view text) {
    // This is the original Keccak, which Ethereum uses. SHA3-256 pads its input differently and
    // would give other addresses.
    CryptoPP::Keccak_256 keccak;
    keccak.Update(reinterpret_cast<const CryptoPP::byte*>(text.data()), text.size());
    Bytes32 digest;
    keccak.Final(digest.data());
    return digest;
}

Bytes32 DigestForPeople(std::string_view message) {
    return Keccak(
        "\x19"
        "Ethereum Signed Message:\n" +
        std::to_string(message.size()) + std::string(message));
}

std::string AddressOf(const secp256k1_pubkey& key) {
    std::array<unsigned char, 65> point;
    std::size_t size = point.size();
    secp256k1_ec_pubkey_serialize(Curve(), point.data(), &size, &key, SECP256K1_EC_UNCOMPRESSED);
    // Leaves out the first byte, which only marks the uncompressed format, and hashes the 64 bytes
    // of the two coordinates.
    const Bytes32 digest = Keccak({reinterpret_cast<const char*>(point.data()) + 1, size - 1});
    return "0x" + Hex(std::span(digest).subspan(addressFrom));
}

// Throws for text that isn't 64 lower-case digits, and for zero or a number beyond the curve's
// order.
Bytes32 BytesOf(const std::string& key) {
    const auto bytes = FromHex<32>(key);
    if (!bytes || !secp256k1_ec_seckey_verify(Curve(), bytes->data())) throw Error("invalid private key of a wallet");
    return *bytes;
}

}  // namespace

std::string MakeWalletKey() {
    for (;;) {  // repeats for the few numbers that are no valid key
        const std::string key = Secret();
        // Secret has to return 64 lower-case hexadecimal digits, or there would be no bytes to
        // look at here.
        if (secp256k1_ec_seckey_verify(Curve(), FromHex<32>(key)->data())) return key;
    }
}

std::string AddressOfKey(const std::string& key) {
    secp256k1_pubkey point;
    if (!secp256k1_ec_pubkey_create(Curve(), &point, BytesOf(key).data())) throw Error("invalid private key");
    return AddressOf(point);
}

std::string SignWithKey(const std::string& key, std::string_view message) {
    secp256k1_ecdsa_recoverable_signature signature;
    // With no nonce function given, the library derives the nonce from key and message, so signing
    // the same text twice gives the same signature.
    if (!secp256k1_ecdsa_sign_recoverable(Curve(), &signature, DigestForPeople(message).data(), BytesOf(key).data(),
                                          nullptr, nullptr))
        throw Error("the message can't be signed");
    std::array<unsigned char, compactSize + 1> bytes;
    int recovery = 0;
    secp256k1_ecdsa_recoverable_signature_serialize_compact(Curve(), bytes.data(), &recovery, &signature);
    // Recovery number 1 is stored as 28, the digits "1c" at the end of the text.
    bytes.back() = static_cast<unsigned char>(firstRecovery + recovery);
    return "0x" + Hex(bytes);
}

std::string SignerOf(std::string_view message, std::string_view signature) {
    const auto bytes = FromHex<compactSize + 1>(signature.substr(signature.starts_with("0x") ? 2 : 0));
    // The library accepts only recovery numbers 0 to 3, so the last byte must be 27 to 30 before
    // the offset is subtracted.
    if (!bytes || bytes->back() < firstRecovery || bytes->back() > firstRecovery + 3) return "";
    secp256k1_ecdsa_recoverable_signature recoverable;
    secp256k1_pubkey key;
    // Recovery finds some key for nearly every well-formed signature. A result proves nothing
    // until the caller compares it with the address he expects.
    const bool isSigned = secp256k1_ecdsa_recoverable_signature_parse_compact(Curve(), &recoverable, bytes->data(),
                                                                              bytes->back() - firstRecovery) &&
                          secp256k1_ecdsa_recover(Curve(), &key, &recoverable, DigestForPeople(message).data());
    return isSigned ? AddressOf(key) : "";
}

}  // namespace Korrund
