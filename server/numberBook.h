#pragma once

#include <cstdio>
#include <map>
#include <memory>
#include <string>

#include "platform/network/wire/identity.h"

namespace server {

/// Whose each player's number is. A new owner is written down in a file at once: a service that forgot him when it
/// starts anew would give his number to the next who asks.
class NumberBook {
public:
    /// No name: in memory alone. Throws a sentence when the file can't be written, or another host writes it.
    explicit NumberBook(const std::string& file);

    const platform::PublicKey* owner(const std::string& userID) const;  ///< none: it is free
    void give(const std::string& userID, const platform::PublicKey& key);

private:
    void read();

    std::map<std::string, platform::PublicKey> owners_;
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file_;
};

}  // namespace server
