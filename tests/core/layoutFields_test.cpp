/*
 * Binds a struct of named fields to a canvas made by hand, and checks that each call on a field
 * changes the element behind it. The elements have to exist before bindFields, which returns the
 * names it could not find.
 */
#include "core/layoutFields.h"

#include <gtest/gtest.h>

#include "core/game.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/slider.h"
#include "platform/widgets/text.h"

using namespace game;
using platform::ElementKind;

namespace {

// Each field gets its owner and the name of its element, by which field() finds it again. No
// element is made for lost.
struct Signs : LayoutFields {
    LayoutField badge{this, "badge"}, gauge{this, "gauge"}, stages{this, "stages"}, lost{this, "lost"};
};

}  // namespace

TEST(LayoutFields, ShowWhatTheRulesTellThem) {
    Engine engine;
    SceneObject& canvas = engine.scene.make("canvas");
    canvas.add<platform::Canvas>();
    platform::buildElement(canvas, {.name = "badge", .children = {{.kind = ElementKind::text, .text = "1"}}});
    engine.scene.make("gauge", &canvas).add<platform::Slider>().max = 10;
    platform::buildElement(canvas, {.name = "stages", .children = {{}, {}, {}}});
    Signs signs;
    EXPECT_EQ(signs.bindFields(canvas), std::vector<std::string>{"lost"});
    engine.frame(0.02f);

    const auto& number = *signs.badge->getInChildren<platform::Text>(true);
    // 99 is the last number written out, and 100 becomes "99+". With 0 the badge is hidden, yet
    // its text still changes.
    for (const auto& [waiting, text] : {std::pair(3, "3"), {0, "0"}, {99, "99"}, {100, "99+"}}) {
        signs.badge.count(waiting);
        EXPECT_EQ(signs.badge.isShown(), waiting > 0);
        EXPECT_EQ(number.text, text);
    }
    signs.badge.colour({1, 0, 0, 1});
    EXPECT_EQ(number.colour, vec4(1, 0, 0, 1));
    signs.gauge.value(7);
    EXPECT_EQ(signs.gauge->get<platform::Slider>()->value(), 7);
    signs.stages.showOnly(1);
    for (int stage = 0; stage < 3; ++stage) EXPECT_EQ(signs.stages->child(stage)->isActive(), stage == 1) << stage;
    signs.gauge.select();
    EXPECT_TRUE(engine.interface.selection.is(signs.gauge));

    // A field without an element answers as empty and not shown, so it can be asked without a
    // check.
    EXPECT_TRUE(signs.lost.isEmpty() && !signs.lost.isShown());
    EXPECT_FALSE(signs.badge.isEmpty());
    EXPECT_EQ(signs.field("gauge"), &signs.gauge);
    EXPECT_EQ(signs.field("lost property"), nullptr);
}
