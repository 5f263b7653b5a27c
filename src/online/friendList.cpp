/*
 * Keeps friends in the store under numbered keys from Storage0 on, with friendCount telling how
 * many to read.
 */
#include "online/friendList.h"

#include <algorithm>

namespace game::friendList {

namespace {

std::string keyOf(int entry) {
    return "Storage" + std::to_string(entry);
}

}  // namespace

std::vector<Friend> all(const platform::Store& store) {
    std::vector<Friend> all;
    // An entry without exactly four texts is skipped, though its number stays taken.
    for (int i = 0; i < store.getInt("friendCount"); ++i)
        if (Friend entry = store.getTexts(keyOf(i)); entry.size() == 4) all.push_back(std::move(entry));
    return all;
}

bool has(const platform::Store& store, const std::string& userID) {
    const auto friends = all(store);
    return std::any_of(friends.begin(), friends.end(), [&](const Friend& entry) { return entry[0] == userID; });
}

void keep(platform::Store& store, const Friend& entry) {
    const platform::Store::Group together(store);
    const int count = store.getInt("friendCount");
    int place = 0;
    // With three friends and an unknown id, `place` ends at 3, the count: Storage3 is written and
    // the count becomes 4.
    while (place < count) {
        const Friend known = store.getTexts(keyOf(place));
        if (!known.empty() && known[0] == entry[0]) break;
        ++place;
    }
    // The count grows only after the entry was written, and not for a replaced one.
    if (store.setTexts(keyOf(place), entry) && place == count) store.set("friendCount", count + 1);
}

}  // namespace game::friendList
