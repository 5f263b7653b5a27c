#pragma once

#include <optional>

#include "core/prize.h"

namespace game {

/// A present: a box that swells and bursts. What was in it comes out spinning and turns in the light.
class presentBox : public Component {
public:
    static constexpr float swells = 1;  ///< s; then it has to burst

    // --- scene values
    Ref<SceneObject> boxes;  ///< its children are the looks, one for each level; animated
    Ref<SceneObject> confetti;
    float prizeSize = 1.5f;  ///< half the height that a prize takes, in units

    void close(int level);  ///< a new box in place of what was there
    void slideIn();
    void swell();
    /// Whatever is there goes in a cloud of paper, and the prize takes its place.
    void burst(const std::optional<Prize>& prize);
    void clear();  ///< neither box nor prize

private:
    void move(std::string_view way, std::string_view sound);

    Ref<SceneObject> prize_;
};

}  // namespace game
