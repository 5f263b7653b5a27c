#pragma once

#include <string>
#include <vector>

#include "platform/store/store.h"

/// The player's friends in his progress.
namespace game::friendList {

using Friend = std::vector<std::string>;  ///< user id, name, rank, "active"

std::vector<Friend> all(const platform::Store& store);
bool has(const platform::Store& store, const std::string& userID);
void keep(platform::Store& store, const Friend& entry);  ///< in place of what was known of him, or as a new friend

}  // namespace game::friendList
