/*
 * Goes through screens, quest cards and character descriptions in the languages that the engine
 * offers, and checks that texts shrink no further than a set share of their size and use letters
 * the typeface has. The English text is itself the key into the string table, so it must be looked
 * up before a translation overwrites it. The selected language is state of the engine that stays
 * until the next select, and labels follow it on translateStrings.
 */
#include <cctype>
#include <set>

#include "gameFixture.h"
#include "people/characterTable.h"
#include "platform/widgets/text.h"
#include "platform/widgets/typeface.h"
#include "progression/questScreen.h"
#include "ui/gameGUI.h"
#include "ui/screenLabels.h"

using namespace platform;

class LanguagesTest : public GameTest {
protected:
    // A text without a small letter passes without a lookup, so "OK" needs no entry while "Ok"
    // does.
    bool isTranslated(const std::string& english) {
        const bool hasWords =
            std::count_if(english.begin(), english.end(), islower) > 0;  // not a key's "A", or a title
        return !hasWords || engine.texts.look("string table", english);
    }
    // Control characters such as a line break are let through, since no glyph is drawn for them.
    // An empty text passes.
    bool hasAllLetters(const std::string& text) {
        const auto letters = lettersOf(text);
        return std::all_of(letters.begin(), letters.end(),
                           [&](char32_t letter) { return letter < ' ' || engine.interface.typeface().has(letter); });
    }
};

TEST_F(LanguagesTest, EveryFixedTextIsTranslatedFitsItsPlaceAndHasItsLetters) {
    // Names, and what rules have already written.
    const std::set<std::string> notFixed{"mapInfo", "characterName", "chosenName", "characterNameDescription",
                                         "libraries"};
    for (const char* name : {"gameScene", "characterSelectScene", "winVehicle"}) {
        load(name);
        for (auto* labels : scene().all<game::screenLabels>()) {
            const auto texts = labels->object().allInChildren<Text>(true);
            // This runs before the loop over languages, while the labels still hold the English
            // that serves as key.
            for (const Text* text : texts)
                EXPECT_TRUE(notFixed.contains(text->object().name) || isTranslated(text->text))
                    << text->object().name << ": " << text->text;
            for (size_t language = 0; language < engine.texts.locales().size(); ++language) {
                engine.texts.select(static_cast<int>(language));
                labels->translateStrings();
                for (const Text* text : texts) {
                    const bool unfolds = text->rect().local().size().x < 20;  // a key that is still shut
                    // A text of size 30 may shrink to 18 to fit, but not below.
                    EXPECT_TRUE(unfolds || text->shownSize() >= 0.6f * text->size) << text->text << " is too long";
                    EXPECT_TRUE(hasAllLetters(text->text)) << text->text;
                }
            }
            // Back to the first language, so that the next group of labels is again looked up by
            // its English text.
            engine.texts.select(0);
            labels->translateStrings();
        }
    }
}

TEST_F(LanguagesTest, EveryQuestFitsOnItsCard) {
    loadMainScreen();
    find<game::gameGUI>("mainGui").quests();
    auto& book = *scene().all<game::questScreen>()[0];
    for (size_t language = 0; language < engine.texts.locales().size(); ++language) {
        engine.texts.select(static_cast<int>(language));
        // Both tabs are shown anew after each change of language, and get two frames before their
        // cards are measured.
        for (auto showTab : {&game::questScreen::goToMainQuests, &game::questScreen::goToSideQuests}) {
            (book.*showTab)();
            frames(2);
            for (auto* card : scene().all<game::setupQuestScript>())
                for (const Text* text : card->object().allInChildren<Text>()) {
                    EXPECT_GE(text->shownSize(), 0.75f * text->size) << text->text;
                    EXPECT_TRUE(hasAllLetters(text->text)) << text->text;
                }
        }
    }
}

TEST_F(LanguagesTest, WhatIsSaidAboutCharactersIsToldInEveryLanguage) {
    load("characterSelectScene");
    Text* label = nullptr;
    for (auto* labels : scene().all<game::screenLabels>())
        for (Text* text : labels->object().allInChildren<Text>(true))
            if (text->object().name == "characterNameDescription") label = text;
    ASSERT_TRUE(label);
    for (const auto& rarity : engine.tables.get<game::CharacterTable>())
        for (const game::CharacterStats& character : rarity) {
            EXPECT_TRUE(isTranslated(character.description)) << character.description;
            for (size_t language = 0; language < engine.texts.locales().size(); ++language) {
                engine.texts.select(static_cast<int>(language));
                // A missing entry gives an empty label instead of a read from an empty optional.
                label->text = engine.texts.look("string table", character.description).value_or("");
                EXPECT_GE(label->shownSize(), 0.85f * label->size) << label->text << " is too long";
                EXPECT_TRUE(hasAllLetters(label->text)) << label->text;
            }
        }
}
