/*
 * Checks that texts come out in the chosen language, from lookup by number up to labels on a
 * canvas and the fields of scene components. A test selects a locale on the engine, or lets the
 * stored number or the dropdown do so, then has the texts translated and reads the result. The
 * selected locale and the store live in the engine, so the order of select, activate and frame
 * decides what a test sees.
 */
#include <gtest/gtest.h>

#include "content/texts/stringTable.h"
#include "core/game.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/text.h"
#include "platform/widgets/textInput.h"
#include "services/localStrings.h"
#include "services/localStringsMP.h"
#include "services/translate.h"
#include "ui/LocaleDropdown.h"
#include "ui/screenLabels.h"

using namespace game;

namespace {

class TextsTest : public testing::Test {
protected:
    TextsTest() { content::addStringTable(engine.texts); }
    // Gives -1 for a code that the table lacks; select ignores that index, so a mistyped code
    // would leave the former language in place.
    int localeIndex(std::string_view code) const {
        for (size_t i = 0; i < engine.texts.locales().size(); ++i)
            if (engine.texts.locales()[i].code == code) return static_cast<int>(i);
        return -1;
    }
    Engine engine;
};

}  // namespace

TEST_F(TextsTest, EveryTextHasItsEnglishDefaultAndEveryLanguage) {
    EXPECT_EQ(translatedNow(engine, 29, "?"), "alien invasion");
    EXPECT_EQ(translatedNow(engine, 154, "?"), "vehicle locked * key needed");
    for (int id = 0; id < 400; ++id) {
        // The inner loop leaves the last locale selected, so English has to come back before each
        // number; otherwise a text missing in that last language would be skipped instead of
        // reported.
        engine.texts.select(0);
        if (translatedNow(engine, id, "").empty()) continue;
        for (size_t i = 0; i < engine.texts.locales().size(); ++i) {
            engine.texts.select(static_cast<int>(i));
            EXPECT_NE(translatedNow(engine, id, ""), "") << id << " in " << engine.texts.selected().code;
        }
    }
}

TEST_F(TextsTest, LabelsAreFoundByTheirEnglishText) {
    engine.texts.select(localeIndex("de"));
    SceneObject& canvas = engine.scene.make("canvas");
    canvas.add<platform::Canvas>();
    auto add = [&](const char* text) -> platform::Text& {
        return *platform::buildElement(canvas, {.kind = platform::ElementKind::text, .text = text})
                    .get<platform::Text>();
    };
    const platform::Text &label = add("settings"), &coins = add("30");
    const auto& input = *platform::buildElement(canvas, {.kind = platform::ElementKind::textInput, .text = "your name"})
                             .get<platform::TextInput>();
    canvas.add<screenLabels>();
    engine.frame(0.02f);
    EXPECT_EQ(label.text, "Einstellungen");
    EXPECT_EQ(input.placeholder, "dein Name");
    EXPECT_EQ(coins.text, "30") << "a number on a counter is no key of the table";

    // No frame runs between hiding and showing, so activation itself must translate. The label
    // reads Einstellungen by now, so its English key cannot be taken from the screen.
    canvas.setActive(false);
    engine.texts.select(localeIndex("nl"));
    canvas.setActive(true);
    EXPECT_EQ(label.text, "instellingen") << "the language changed while it was hidden";
}

TEST_F(TextsTest, LanguagesAreChosenByIndexOrBySystem) {
    // Order counts here: sw has no locale, so it keeps the ko chosen just before. zh_TW, by
    // contrast, has to move from zh-HK to zh-CN.
    const std::pair<const char*, const char*> cases[]{{"de_AT.UTF-8", "de"}, {"zh_HK", "zh-HK"},   {"zh_TW", "zh-CN"},
                                                      {"ja", "ja-JP"},       {"ko_KR@x", "ko"},    {"sw_KE", "ko"},
                                                      {"pt_PT", "pt-BR"},    {"en_GB.UTF-8", "en"}};
    for (const auto& [system, code] : cases) {
        engine.texts.selectBest(system);
        EXPECT_EQ(engine.texts.selected().code, code) << system;
    }
    engine.texts.select(2);
    engine.texts.select(99);
    engine.texts.select(-1);
    EXPECT_EQ(engine.texts.selected().code, "de");
}

TEST_F(TextsTest, AMissingEntryLeavesTheText) {
    auto& texts = engine.scene.make("texts").add<localStringsMP>();
    translate(texts, texts.gold, 9999);
    EXPECT_EQ(texts.gold, "gold");
}

TEST_F(TextsTest, TheStoredLanguageIsAppliedOncePerLaunch) {
    // The stored number is the index plus one: 3 means index 2, which is de.
    engine.store.set("taalID", 3);
    const auto begin = [&]() -> const localStringsMP& {
        SceneObject& scene = engine.scene.make("the texts of a scene");
        auto& texts = scene.add<localStringsMP>();
        scene.add<localStrings>();
        engine.frame(0.02f);
        return texts;
    };
    EXPECT_EQ(begin().inviteString, "einladen");
    EXPECT_EQ(engine.store.getInt("doItAgain"), 1);
    // The store still holds 3, so applying it a second time would bring back einladen.
    engine.texts.select(localeIndex("nl"));
    EXPECT_EQ(begin().inviteString, "uitnodigen");
}

TEST_F(TextsTest, ChoosingALanguageStoresItAndTranslatesTheScene) {
    SceneObject& object = engine.scene.make("texts");
    object.setTag("localStrings");
    object.add<localStrings>();
    const auto& texts = object.add<localStringsMP>();
    auto& dropdown = engine.scene.make("dropdown").add<LocaleDropdown>();
    dropdown.setLanguage(localeIndex("de"));
    EXPECT_EQ(engine.store.getInt("taalID"), 3);
    EXPECT_EQ(texts.inviteString, "einladen");
    dropdown.setLanguage(99);
    EXPECT_EQ(engine.store.getInt("taalID"), 3);
    dropdown.setLanguage(0);
    EXPECT_EQ(engine.store.getInt("taalID"), 1);
    EXPECT_EQ(texts.inviteString, "invite");
}
