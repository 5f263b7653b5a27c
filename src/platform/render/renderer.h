#pragma once

#include <memory>

#include "platform/image/image.h"

namespace platform {

class Stage;

/// Draws the stage. Needs a window; one renderer to a game.
class Renderer {
public:
    explicit Renderer(Stage& stage);
    ~Renderer();

    /// Lays out the interface and makes one picture of all cameras and canvases, for the window to show.
    void draw();
    /// The picture that `draw` made last.
    Image picture() const;
    /// For tests: whether the graphics library refused nothing since the last question. It waits for all drawing.
    bool isSound() const;

    /// What the last picture was made of.
    struct Counts {
        int pieces = 0, calls = 0;
        long triangles = 0;
    };
    const Counts& counts() const;

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace platform
