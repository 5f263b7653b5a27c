/*
 * Turns a 32-byte seed into a pair of signing keys, and the public one into the player's numbers.
 * Only the seed is stored, so derive() has to follow each change of seed_. What may be the first
 * to use libsodium calls prepare(); sign() relies on a constructor having done so.
 */
#include "platform/network/wire/identity.h"

#include <sodium.h>

#include <algorithm>
#include <stdexcept>

namespace platform {

namespace {

void prepare() {
    static const bool ready = sodium_init() >= 0;
    if (!ready) throw std::runtime_error("this machine gives no random numbers for keys");
}

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

Nonce freshNonce() {
    prepare();
    Nonce nonce;
    randombytes_buf(nonce.data(), nonce.size());
    return nonce;
}

Identity::Identity() {
    prepare();
    randombytes_buf(seed_.data(), seed_.size());
    derive();
}

// Draws a fresh pair first, so that a text that can't be read still leaves a complete identity.
Identity::Identity(std::string_view stored) : Identity() {
    size_t length = 0;
    decltype(seed_) seed;
    // Fewer digits decode without an error too, hence the look at the length.
    const bool whole =
        sodium_hex2bin(seed.data(), seed.size(), stored.data(), stored.size(), nullptr, &length, nullptr) == 0 &&
        length == seed.size();
    if (!whole) return;
    seed_ = seed;
    derive();
}

std::string Identity::stored() const {
    // 64 digits for 32 bytes, and one place for the zero that sodium puts at the end.
    std::string text(2 * seed_.size() + 1, '\0');
    sodium_bin2hex(text.data(), text.size(), seed_.data(), seed_.size());
    text.pop_back();
    return text;
}

void Identity::derive() {
    crypto_sign_seed_keypair(key_.data(), secret_.data(), seed_.data());
}

std::string Identity::number(int choice) const {
    std::array<uint8_t, 33> source;
    std::copy(key_.begin(), key_.end(), source.begin());
    source.back() = static_cast<uint8_t>(choice);
    std::array<uint8_t, 16> hash;
    crypto_generichash(hash.data(), hash.size(), source.data(), source.size(), nullptr, 0);
    uint32_t drawn = 0;
    for (size_t i = 0; i < sizeof drawn; ++i) drawn |= uint32_t{hash[i]} << 8 * i;
    // Eight digits, the first never 0: a drawn 4'294'967'295 leaves 64'967'295 and gives 74967295.
    return std::to_string(10'000'000 + drawn % 90'000'000);
}

Signature Identity::sign(std::string_view text) const {
    Signature signature;
    crypto_sign_detached(signature.data(), nullptr, bytesOf(text), text.size(), secret_.data());
    return signature;
}

bool isSignedBy(const PublicKey& key, std::string_view text, const Signature& signature) {
    prepare();
    return crypto_sign_verify_detached(signature.data(), bytesOf(text), text.size(), key.data()) == 0;
}

}  // namespace platform
