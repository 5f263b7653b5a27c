#pragma once

#include <string>

#include "core/game.h"

namespace game {

/// The link by which the player opened the game, if he did; in `engine().tables`.
struct OpenedLink {
    std::string text{};
};

/// Makes a friend of whoever's link was opened: "hubcapheat://friend?NAME?NUMBER?RANK".
class friendLinkHandler : public Component {
public:
    void onDeepLinkActivated(const std::string& url);

    void onCreate() override;
};

}  // namespace game
