#pragma once

#include <string>

#include "traffic/peasantManager.h"

namespace game {

/// A spot where somebody likes to spend his time: before a stall, on a bench, on a towel. He looks where it looks.
class pastime : public Component {
public:
    int crowd = Crowd::locals;  ///< scene value: who comes here
    std::string manner;         ///< scene value: what he does: the name of a move

    void onEnable() override { run(invite()); }

private:
    Routine invite();
};

}  // namespace game
