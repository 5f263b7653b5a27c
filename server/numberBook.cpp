#include "server/numberBook.h"

#include <sys/file.h>

#include <charconv>
#include <stdexcept>

namespace server {

namespace {

/// From two hexadecimal digits a byte; false when they are something else.
bool readKey(const std::string& text, platform::PublicKey& key) {
    if (text.size() != 2 * key.size()) return false;
    for (size_t i = 0; i < key.size(); ++i) {
        const char *first = text.data() + 2 * i, *last = first + 2;
        if (std::from_chars(first, last, key[i], 16).ptr != last) return false;
    }
    return true;
}

}  // namespace

NumberBook::NumberBook(const std::string& file) : file_(nullptr, std::fclose) {
    if (file.empty()) return;
    file_.reset(std::fopen(file.c_str(), "a+"));
    if (!file_) throw std::runtime_error("The players' numbers can't be kept in " + file);
    if (flock(fileno(file_.get()), LOCK_EX | LOCK_NB) != 0)
        throw std::runtime_error("Another host keeps the players' numbers in " + file);
    read();
}

/// One owner a line. What a fall of the machine has cut short is no owner.
void NumberBook::read() {
    char number[9], key[65];
    for (char line[128]; std::fgets(line, sizeof line, file_.get());) {
        platform::PublicKey owner;
        if (std::sscanf(line, "%8s %64s", number, key) == 2 && readKey(key, owner)) owners_.emplace(number, owner);
    }
}

const platform::PublicKey* NumberBook::owner(const std::string& userID) const {
    const auto found = owners_.find(userID);
    return found == owners_.end() ? nullptr : &found->second;
}

void NumberBook::give(const std::string& userID, const platform::PublicKey& key) {
    owners_[userID] = key;
    if (!file_) return;
    std::fprintf(file_.get(), "\n%s ", userID.c_str());  // on a line of its own, whatever the last one has become
    for (const uint8_t byte : key) std::fprintf(file_.get(), "%02x", byte);
    std::fflush(file_.get());
}

}  // namespace server
