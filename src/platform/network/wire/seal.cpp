/*
 * Agrees on two keys with the other end, one for each direction, then encrypts and numbers what is
 * sent. Both ends exchange half() and call close() before wrap() and unwrap() have keys to work
 * with. Each delivery counts its messages separately, in sent_ at the sender and in next_ at the
 * receiver.
 */
#include "platform/network/wire/seal.h"

#include <sodium.h>

#include <stdexcept>

namespace platform {

namespace {

// A sealed message begins with its number, whose lowest bit tells the delivery.
constexpr size_t numberSize = crypto_aead_chacha20poly1305_NPUBBYTES;
constexpr size_t sealSize = crypto_aead_chacha20poly1305_ABYTES;

void writeNumber(uint64_t number, uint8_t* to) {
    for (size_t i = 0; i < numberSize; ++i) to[i] = static_cast<uint8_t>(number >> 8 * i);
}

uint64_t readNumber(const uint8_t* from) {
    uint64_t number = 0;
    for (size_t i = 0; i < numberSize; ++i) number |= uint64_t{from[i]} << 8 * i;
    return number;
}

}  // namespace

Seal::Seal(End end) : end_(end), half_(crypto_kx_PUBLICKEYBYTES) {
    if (sodium_init() < 0) throw std::runtime_error("this machine gives no random numbers for keys");
    crypto_kx_keypair(half_.data(), secret_.data());
}

bool Seal::close(std::span<const uint8_t> theirs) {
    if (isClosed() || theirs.size() != half_.size()) return false;
    const bool isGame = end_ == End::game;
    // The two functions give the keys crosswise: what one end seals with is what the other opens
    // with.
    const auto deriveKeys = isGame ? crypto_kx_client_session_keys : crypto_kx_server_session_keys;
    if (deriveKeys(theirs_.data(), mine_.data(), half_.data(), secret_.data(), theirs.data()) != 0) return false;
    const std::string own(half_.begin(), half_.end()), other(theirs.begin(), theirs.end());
    // The game's half comes first at both ends, or their line() would differ.
    line_ = isGame ? own + other : other + own;
    return true;
}

Bytes Seal::wrap(const Bytes& message, wire::Delivery delivery) {
    const auto way = static_cast<size_t>(delivery);
    Bytes sealed(numberSize + message.size() + sealSize);
    // The number is also the nonce, which must not repeat under one key. The delivery's bit keeps
    // the two counts apart: the third ordered message gets 4, the third of the latest 5.
    writeNumber(sent_[way]++ << 1 | way, sealed.data());
    crypto_aead_chacha20poly1305_encrypt(sealed.data() + numberSize, nullptr, message.data(), message.size(), nullptr,
                                         0, nullptr, sealed.data(), mine_.data());
    return sealed;
}

std::optional<Bytes> Seal::unwrap(std::span<const uint8_t> sealed) {
    // The sizes subtracted below can't wrap around after this.
    if (!isClosed() || sealed.size() < numberSize + sealSize) return {};
    const uint64_t number = readNumber(sealed.data());
    const size_t way = number & 1;
    const bool isLatest = way == static_cast<size_t>(wire::Delivery::latest);
    // Ordered messages must come without a gap; the latest may skip some but never go back. With
    // next_ at 3, a 5 passes only as latest, a 2 as neither.
    if (isLatest ? number >> 1 < next_[way] : number >> 1 != next_[way]) return {};
    Bytes message(sealed.size() - numberSize - sealSize);
    if (crypto_aead_chacha20poly1305_decrypt(message.data(), nullptr, nullptr, sealed.data() + numberSize,
                                             sealed.size() - numberSize, nullptr, 0, sealed.data(),
                                             theirs_.data()) != 0)
        return {};
    // Counted only once it has decrypted, so a made-up number can't shut out the real messages
    // after it.
    next_[way] = (number >> 1) + 1;
    return message;
}

}  // namespace platform
