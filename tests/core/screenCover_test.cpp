/*
 * Puts a cover at one canvas after another and checks which stay on: lower ones go off, higher
 * ones and world canvases stay, and lifting restores only what the cover took away.
 */
#include "core/screenCover.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "platform/widgets/canvas.h"

using namespace game;
using platform::Canvas;

TEST(ScreenCover, TakesAwayWhatLiesBelowAndBringsBackNoMore) {
    Engine engine;
    const auto add = [&](int order) -> Canvas& {
        auto& canvas = engine.scene.make("canvas").add<Canvas>();
        canvas.order = order;
        return canvas;
    };
    Canvas &menu = add(0), &hidden = add(1), &popUp = add(5), &top = add(9), &sign = add(0);
    hidden.switchOn(false);
    sign.place = Canvas::Place::world;
    engine.frame(0.02f);
    const auto on = [&] { return std::array{menu.isOn(), hidden.isOn(), popUp.isOn(), top.isOn(), sign.isOn()}; };
    screenCover cover;
    cover.put(popUp);
    EXPECT_EQ(on(), (std::array{false, false, true, true, true}));
    // Moves the cover from order 5 up to 9, so popUp goes off too. The single lift below must
    // bring back both menu and popUp.
    cover.put(top);
    EXPECT_EQ(on(), (std::array{false, false, false, true, true}));
    cover.lift();
    EXPECT_EQ(on(), (std::array{true, false, true, true, true}));
}
