/*
 * Stores recipes under lower-case paths and hands out pointers to them, which stay valid as more
 * are added, because a map does not move its entries.
 */
#include "platform/resources.h"

#include <cctype>

#include "platform/log.h"

namespace platform {

namespace {
std::string lowered(std::string_view path) {
    std::string key(path);
    // tolower must not get a negative char, hence the way through unsigned char.
    for (char& letter : key) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return key;
}
}  // namespace

void Resources::add(std::string_view path, std::function<void(SceneObject&)> build) {
    // A second recipe for the same path replaces the first in place, so templates handed out
    // earlier build the new one.
    recipes_[lowered(path)] = {std::string(path), std::move(build)};
}

Template Resources::load(std::string_view path) {
    auto known = recipes_.find(lowered(path));
    if (known != recipes_.end()) return &known->second;
    log_.once(Log::Level::warning, "There is no template at " + std::string(path));
    return nullptr;
}

bool Resources::has(std::string_view path) const {
    return recipes_.count(lowered(path)) > 0;
}

std::vector<Template> Resources::loadAll(std::string_view folder) const {
    std::string prefix = lowered(folder) + "/";
    std::vector<Template> found;
    // Sorted keys put a folder's paths side by side; the slash in the prefix keeps "cars2/a" out
    // of "cars".
    for (auto at = recipes_.lower_bound(prefix); at != recipes_.end() && at->first.starts_with(prefix); ++at)
        found.push_back(&at->second);
    return found;
}

}  // namespace platform
