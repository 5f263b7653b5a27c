#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "online/playerValue.h"

/// The private messages by which friends form a party: texts with "!" between their fields.
namespace game::party {

inline constexpr size_t mostPlayers = platform::wire::largestParty;

struct Member {
    std::string userID;
    playerValue value;  ///< with his name
};

std::vector<std::string> split(std::string_view text, char separator);

std::string invitation();                  ///< "invite"
std::string acceptance(const Member& me);  ///< "accept" and who comes
std::string update(const std::vector<Member>& members);
std::string order(std::string_view word, std::string_view argument);  ///< "join!" and a room, "joinRegion!", "left!"

/// None when the message is not of that kind, or is broken.
std::optional<Member> readAcceptance(std::string_view message);
std::optional<std::vector<Member>> readUpdate(std::string_view message);

}  // namespace game::party
