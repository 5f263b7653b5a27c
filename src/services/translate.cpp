#include "services/translate.h"

namespace game {

namespace {

using platform::Texts;

constexpr std::string_view tableName = "string table";

}  // namespace

void translate(Component& owner, std::string& text, int entryId) {
    owner.engine()
        .texts.find(tableName, std::to_string(entryId))
        .then([owner = Ref<Component>(owner), &text](const Texts::Found& found) {
            if (owner.exists() && found) text = *found;
        });
}

std::string translatedNow(const Engine& engine, int entryId, std::string_view englishDefault) {
    const auto answer = engine.texts.find(tableName, std::to_string(entryId));
    return answer.ready() ? answer.value().value_or(std::string(englishDefault)) : std::string(englishDefault);
}

}  // namespace game
