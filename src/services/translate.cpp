/*
 * Looks up texts in one string table by two kinds of key: the entry's number as decimal text, so
 * 42 becomes "42", or the English sentence itself.
 */
#include "services/translate.h"

namespace game {

namespace {

constexpr std::string_view tableName = "string table";

}  // namespace

void translate(const Component& owner, std::string& text, int entryId) {
    text = translatedNow(owner.engine(), entryId, text);
}

std::string translatedNow(const Engine& engine, int entryId, std::string_view englishDefault) {
    return engine.texts.look(tableName, std::to_string(entryId)).value_or(std::string(englishDefault));
}

std::string translatedNow(const Engine& engine, std::string_view english) {
    return engine.texts.look(tableName, english).value_or(std::string(english));
}

}  // namespace game
