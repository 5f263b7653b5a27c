#pragma once

namespace game {

/// The screens that the interface shows, one at a time; a bit each, so that a widget can name all of its own.
struct Phase {
    enum Screen : unsigned {
        none = 0,
        waiting = 1 << 0,  ///< the main screen
        playing = 1 << 1,
        gameover = 1 << 2,
        loading = 1 << 3,
        settings = 1 << 4,
        credits = 1 << 5,
        language = 1 << 6,
        quests = 1 << 7,
        dailyComp = 1 << 8,
        showAd = 1 << 9,
        subScreens = settings | credits | language | quests | dailyComp,
    };
};

}  // namespace game
