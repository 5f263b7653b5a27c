#pragma once

#include <string>
#include <vector>

#include "core/game.h"
#include "core/layoutFields.h"

namespace game {

/// A friend's row: his name, rank, whether he is free, and the button that invites him.
class setupFriendItem : public Component, public LayoutFields {
public:
    std::string userID;
    int priority = 3;  ///< free friends stand first, offline ones last

    setupFriendItem();
    void setUp(const std::vector<std::string>& info);  ///< user id, name, rank
    void setStatus(int statusID);
    void inviteById();

private:
    LayoutField icon{this, "icon"};
    LayoutField playerName{this, "playerName"};
    LayoutField inviteBtn{this, "inviteBtn"};
    LayoutField state{this, "state"};  // in place of the button: what he does
};

}  // namespace game
