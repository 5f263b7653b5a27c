/*
 * Shows a special moment's texts and runs a routine that slows the game while the camera makes its
 * first half turn, then speeds it up again during the second. Score is added at the slowest point.
 * The title ends by real time, apart from the turn, so a new moment may begin while an old title
 * still stands; the stars return only when no turn is under way.
 */
#include "ui/cameraMovementEffect.h"

#include "platform/render/camera.h"
#include "ui/gameGUI.h"

namespace game {

void cameraMovementEffect::rotateCamEffect(Colour textColor, std::string eventText, bool useScore, int scoreToAdd) {
    // Channels of 0 to 255 become 0 to 1; the alpha given here makes the text opaque.
    eventTextObj.colour(vec4(textColor.red, textColor.green, textColor.blue, 255) / 255.0f);
    eventTextObj.write(eventText);
    scoreTextObj.show(useScore);
    scoreTextObj.write(std::to_string(scoreToAdd));
    guiCanvas.trigger(useScore ? "multiAnim" : "eventAnim");
    constexpr double stays = 2.3;  // s of real time
    // A later moment moves this on, and a routine already waiting for it waits longer too.
    titleEnds_ = engine().clock.realNow() + stays;
    // A second moment during a turn shares it: two turns would fight over time and view.
    if (!isRotating)
        run(turn(scoreToAdd));
    else if (auto* gui = scoreToAdd > 0 ? find<gameGUI>("mainGui") : nullptr)
        gui->addScoreCounting(scoreToAdd);
}

Routine cameraMovementEffect::turn(int scoreToAdd) {
    constexpr float slowest = 0.2f, first = 0.7f, rate = 2.5f, darkest = 0.5f, restYaw = 315;
    constexpr std::string_view reason = "special moment";
    platform::Clock& clock = engine().clock;
    auto* gui = find<gameGUI>("mainGui");
    auto* camera = get<platform::Camera>();
    auto look = [&](float yaw, float darkness) {
        // Only the yaw is replaced; pitch and roll stay as they are in that frame.
        const vec3 angles = object().angles();
        object().setRotation(platform::rotationOf(angles.x, yaw, angles.z));
        if (camera) camera->effects.vignette = {darkness > 0, darkness};
    };

    isRotating = coversStars = true;
    stars.show(false);
    if (gui && scoreToAdd > 0) gui->itemObjectsGUI.show(false);
    float scale = first;
    for (; scale >= slowest; co_await nextFrame()) {  // so that the camera then takes its place for the new yaw
        clock.setScale(reason, scale);
        // Runs from 0 to 1 as the scale falls: at 0.45 it is 0.5, which gives a yaw of 315 + 90
        // and a darkness of 0.25.
        const float done = 1 - (scale - slowest) / (first - slowest);
        look(restYaw + 180 * done, darkest * done);
        scale -= clock.frameTime() * rate * first;
    }
    if (gui && doubleScoreBool) gui->doubleScore();
    if (gui && scoreToAdd > 0) gui->addScoreCounting(scoreToAdd);
    for (; scale <= 1; co_await nextFrame()) {
        scale += clock.frameTime() * rate;
        clock.setScale(reason, std::min(scale, 1.0f));
        // The last step may carry the scale a little past 1, and this with it; the exact rest pose
        // is set after the loop.
        const float done = (scale - slowest) / (1 - slowest);
        look(restYaw + 180 + 180 * done, darkest * (1 - done));
    }
    look(restYaw, 0);
    // Without this the effect's own entry would stay on the clock.
    clock.clearScale(reason);
    // Given free before the title ends, so that a moment arriving meanwhile gets a turn of its
    // own.
    isRotating = false;
    while (clock.realNow() < titleEnds_) co_await endOfFrame();
    if (isRotating) co_return;  // the next moment has begun
    coversStars = false;
    stars.show(!(gui && gui->gameIsOver));
}

}  // namespace game
