#include "services/translate.h"

namespace game {

namespace {

using platform::Texts;

constexpr std::string_view tableName = "string table";

std::string entryOr(const Engine& engine, std::string_view entry, std::string_view english) {
    const auto answer = engine.texts.find(tableName, entry);
    return answer.ready() ? answer.value().value_or(std::string(english)) : std::string(english);
}

}  // namespace

void translate(Component& owner, std::string& text, int entryId) {
    owner.engine()
        .texts.find(tableName, std::to_string(entryId))
        .then([owner = Ref<Component>(owner), &text](const Texts::Found& found) {
            if (owner.exists() && found) text = *found;
        });
}

std::string translatedNow(const Engine& engine, int entryId, std::string_view englishDefault) {
    return entryOr(engine, std::to_string(entryId), englishDefault);
}

std::string translatedNow(const Engine& engine, std::string_view english) {
    return entryOr(engine, english, english);
}

}  // namespace game
