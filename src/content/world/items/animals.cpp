/*
 * Puts animals together from boxes and sets them on a meadow as objects of their own. A shared
 * routine draws body, legs and head from a row of measurements, and each kind then adds its own
 * marks, such as horns or humps. The objects are made in a function given to the prop builder,
 * because they hang on an object that only this function receives.
 */
#include "content/world/items/animals.h"

#include <string>

#include "platform/engine.h"
#include "platform/physics/collider.h"
#include "platform/render/meshRenderer.h"
#include "traffic/animalBehaviour.h"

namespace content {

using namespace platform;

namespace {

/// What they have in common: a body on four legs and a head on a neck.
struct Build {
    int coat, legs, face;  ///< slots
    // `height` is that of the belly, and `depth` is the body above it: the back of a sheep is at
    // 0.36 + 0.58 = 0.94.
    float height, length, width, depth;
    float neck;  ///< how much higher the head is than the back
};

void draw(ModelBuilder& m, const Build& b) {
    const float back = b.height + b.depth;
    m.box(b.coat, {0, b.height, 0}, {b.width, b.depth, b.length}).bevel(0.05f);
    // The legs reach 0.05 into the body, so that no gap shows. Each of the two is mirrored, which
    // makes four.
    for (float z : {-0.36f, 0.36f})
        m.box(b.legs, {b.width * 0.32f, 0, z * b.length}, {0.15f, b.height + 0.05f, 0.15f}).both();
    const float front = b.length / 2;
    // Sheep, goat and cow stay below 0.2 and get no neck, as their heads touch the body: the head
    // reaches 0.25 back from a middle only 0.22 in front of it.
    if (b.neck > 0.2f) m.box(b.coat, {0, back - 0.3f, front - 0.08f}, {0.24f, b.neck + 0.35f, 0.28f}).lean(0, 0.16f);
    m.box(b.face, {0, back + b.neck - 0.22f, front + 0.22f}, {0.32f, 0.34f, 0.5f}).bevel(0.04f);
    m.box(b.coat, {0.19f, back + b.neck + 0.06f, front + 0.06f}, {0.14f, 0.08f, 0.08f}).both();
    m.box(eye, {0.15f, back + b.neck - 0.02f, front + 0.3f}, {0.04f, 0.07f, 0.07f}).both();
}

Model model(Animal animal) {
    ModelBuilder m;
    // The marks below have fixed positions that fit the measurements in the row above them.
    // Whoever changes a row must move them too.
    switch (animal) {
        case Animal::sheep:
            draw(m, {white, black, black, 0.36f, 1.05f, 0.72f, 0.58f, 0});
            m.box(white, {0, 0.8f, -0.05f}, {0.56f, 0.24f, 0.8f}).bevel(0.08f);
            break;
        case Animal::goat:
            draw(m, {beige, brown, brown, 0.42f, 0.95f, 0.46f, 0.45f, 0.18f});
            m.box(grey, {0.08f, 1.15f, 0.52f}, {0.07f, 0.3f, 0.07f}).lean(0.04f, -0.16f).both();
            m.box(white, {0, 0.66f, 0.86f}, {0.1f, 0.2f, 0.1f});
            break;
        case Animal::cow:
            draw(m, {white, white, white, 0.48f, 1.5f, 0.78f, 0.7f, 0.05f});
            // At 0.8 the patch is slightly wider than the body of 0.78, otherwise it would vanish
            // inside it.
            m.box(black, {0, 0.62f, 0.2f}, {0.8f, 0.58f, 0.5f});
            // Off the middle, this one shows on one flank only: it reaches 0.1 + 0.315 = 0.415,
            // past the side at 0.39.
            m.box(black, {0.1f, 0.8f, -0.5f}, {0.63f, 0.4f, 0.3f});
            m.box(pink, {0, 0.98f, 1.2f}, {0.34f, 0.16f, 0.1f});
            m.box(bone, {0.17f, 1.32f, 0.86f}, {0.07f, 0.16f, 0.07f}).both();
            break;
        case Animal::horse:
            draw(m, {brown, brown, brown, 0.72f, 1.45f, 0.56f, 0.58f, 0.55f});
            // The mane leans by the same 0.16 as the neck, so that it runs along it.
            m.box(black, {0, 1.25f, 0.5f}, {0.1f, 0.75f, 0.14f}).lean(0, 0.16f);
            m.box(black, {0, 0.6f, -0.8f}, {0.14f, 0.65f, 0.14f});
            break;
        case Animal::camel:
            draw(m, {fur, fur, fur, 0.85f, 1.5f, 0.62f, 0.58f, 0.6f});
            for (float z : {-0.35f, 0.3f}) m.box(furDark, {0, 1.4f, z}, {0.46f, 0.4f, 0.5f}).taper(0.4f, 0.4f);
            break;
        case Animal::deer:
            draw(m, {fur, furDark, fur, 0.62f, 1.15f, 0.44f, 0.46f, 0.42f});
            m.box(white, {0, 0.85f, -0.6f}, {0.2f, 0.2f, 0.1f});
            for (float lean : {0.08f, 0.3f})
                m.box(bone, {0.1f, 1.56f, 0.55f}, {0.06f, 0.45f, 0.06f}).lean(lean, lean - 0.2f).both();
            break;
    }
    return m.build();
}

// In the order of Animal, whose values are the indices. A name also serves as part of the model's
// key and as the type given to the behaviour.
constexpr const char* names[] = {"sheep", "goat", "cow", "horse", "camel", "deer"};

}  // namespace

void addAnimal(PropBuilder& m, Animal animal, vec3 at) {
    m.with([animal, at](SceneObject& thing) {
        Stage& stage = thing.engine().stage;
        const char* name = names[static_cast<int>(animal)];
        SceneObject& pasture = thing.scene().make("pasture", &thing);
        // The place is set on the pasture, so the beast's own position is counted from there.
        pasture.setLocal(at, noRotation);
        SceneObject& beast = thing.scene().make(name, &pasture);
        beast.add<SphereCollider>(0.6f, vec3(0, 0.6f, 0), Collider::Role::trigger);
        SceneObject& figure = thing.scene().make("figure", &beast);
        // The model looks along +z. The turn is made on the figure, so that it stays apart from
        // the heading of the beast.
        figure.setLocal(vec3(0), yawRotation(-90));
        showModel(figure, *stage.model(std::string("animals/") + name, [animal] { return model(animal); }),
                  plainMaterial(stage));
        auto& behaviour = beast.add<game::animalBehaviour>();
        behaviour.animalType = name;
        behaviour.figure = figure;
    });
}

}  // namespace content
