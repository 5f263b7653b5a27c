#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/scene.h"

namespace platform {

class Log;

/// Templates by path, such as "vehicles/rare3". Letter case does not matter.
class Resources {
public:
    explicit Resources(Log& log) : log_(log) {}

    void add(std::string_view path, std::function<void(SceneObject& root)> build);

    /// None where the path is unknown; logged once.
    Template load(std::string_view path);
    bool has(std::string_view path) const;
    /// All templates whose path begins with `folder` + "/", in order of their paths.
    std::vector<Template> loadAll(std::string_view folder) const;

private:
    Log& log_;
    std::map<std::string, Recipe, std::less<>> recipes_;
};

}  // namespace platform
