/*
 * Turns the letters of the game's title into pickups. Small block patterns are built into outlined
 * models, shown unlit and facing the camera, and given a trigger sphere with the title letter
 * component. Resources are numbered by position in the title, while models are named by letter, so
 * a repeated letter has two resources and one model name.
 */
#include <string>

#include "content/models/palette.h"
#include "content/things.h"
#include "platform/engine.h"
#include "platform/physics/physics.h"
#include "platform/render/meshRenderer.h"
#include "platform/render/modelBuilder.h"
#include "progression/pickups/titleLetterTrigger.h"

namespace content {

using namespace platform;

namespace {

// All five rows need the same length, because drawLetter takes the width from the first and reads
// the others with it. T is five wide, the others four.
struct Shape {
    char letter;
    const char* rows[5];  // from the top
};
// A title letter without an entry here gives an empty model.
constexpr Shape shapes[] = {
    {'H', {"#..#", "#..#", "####", "#..#", "#..#"}}, {'U', {"#..#", "#..#", "#..#", "#..#", "####"}},
    {'B', {"###.", "#..#", "###.", "#..#", "###."}}, {'C', {"####", "#...", "#...", "#...", "####"}},
    {'A', {".##.", "#..#", "####", "#..#", "#..#"}}, {'P', {"####", "#..#", "####", "#...", "#..."}},
    {'E', {"####", "#...", "###.", "#...", "####"}}, {'T', {"#####", "..#..", "..#..", "..#..", "..#.."}},
};

// Builds one gold block with a black one behind it for each '#'.
Model drawLetter(char letter) {
    constexpr float size = 0.42f, rim = 0.12f;  // units, of a block and around it
    ModelBuilder m;
    for (const Shape& shape : shapes) {
        if (shape.letter != letter) continue;
        const std::string_view top = shape.rows[0];
        for (int row = 0; row < 5; ++row)
            for (size_t column = 0; column < top.size(); ++column) {
                if (shape.rows[row][column] != '#') continue;
                // What looks at the camera has its right on the viewer's left.
                const float x = (static_cast<float>(top.size() - 1) / 2 - static_cast<float>(column)) * size;
                // Rows count downwards, heights upwards: row 0 lies at 1.05, row 4 at -0.63.
                const float y = (2.5f - static_cast<float>(row)) * size;
                m.box(gold, {x, y, size / 2}, {size, size, size});
                // The black box is 0.66 wide behind a gold one of 0.42 and starts one rim lower,
                // so 0.12 shows on each side. Its front ends at 0.105 and the gold reaches 0.42,
                // so neighbouring rims merge into an outline without covering the letter.
                m.box(black, {x, y - rim, 0}, {size + 2 * rim, size + 2 * rim, size / 2});
            }
    }
    return m.build();
}

void showLetter(SceneObject& object, char letter) {
    const auto model =
        object.engine().stage.model(std::string("pickups/letter") + letter, [letter] { return drawLetter(letter); });
    auto look = makeMaterial(makePalette({{gold, rgb(0xFFC83A)}, {black, rgb(0x1B2350)}}));
    look->lit = false;
    showModel(object, *model, look);
    // Has to follow showModel, which provides the renderer.
    object.get<MeshRenderer>()->facesCamera = true;
}

}  // namespace

void addTitleLetters(Engine& engine) {
    constexpr std::string_view title = game::titleLetterTrigger::titleLetters;
    for (size_t i = 0; i < title.size(); ++i)
        engine.resources.add("pickups/titleLetter" + std::to_string(i), [letter = title[i]](SceneObject& root) {
            // The letter is captured by value, since the builder outlives the loop.
            showLetter(root, letter);
            root.add<SphereCollider>(1.4f, vec3(0), Collider::Role::trigger);
            root.add<game::titleLetterTrigger>();
        });
}

}  // namespace content
