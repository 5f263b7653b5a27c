#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

using PublicKey = std::array<uint8_t, 32>;
using Signature = std::array<uint8_t, 64>;
using Nonce = std::array<uint8_t, 16>;  ///< random bytes, used once

Nonce freshNonce();

/// The key pair of one installation. It proves that a player's number is his, without a password and without ever
/// giving the secret away.
class Identity {
public:
    Identity();                                  ///< a new one
    explicit Identity(std::string_view stored);  ///< as stored() gave it; anything else makes a new one
    std::string stored() const;                  ///< for the player's progress

    const PublicKey& key() const { return key_; }
    /// Player's numbers that follow from the key, for a service where somebody else has his.
    std::string number(int choice) const;
    Signature sign(std::string_view text) const;

private:
    void derive();

    std::array<uint8_t, 32> seed_;
    std::array<uint8_t, 64> secret_;
    PublicKey key_;
};

bool isSignedBy(const PublicKey& key, std::string_view text, const Signature& signature);

}  // namespace platform
