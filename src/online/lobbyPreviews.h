#pragma once

#include <array>

#include "core/game.h"
#include "platform/render/camera.h"

namespace game {

struct playerValue;

/// The small scenes of the lobby: vehicles with their drivers, on the tiles of a room, in the middle with the party
/// beside, or on the podium.
class lobbyPreviews : public Component {
public:
    /// Where one vehicle and its driver stand, and how large they are.
    struct Spot {
        Ref<SceneObject> vehicle, character;
        float vehicleScale = 1, characterScale = 1;
    };

    std::array<Ref<SceneObject>, 16> itemPos;  ///< scene value: the places on the board of a room
    Spot single, member1, member2;             ///< scene value: the player or the leader, and his party
    Spot first, second, third;                 ///< scene value: the podium
    Ref<platform::Camera> mpCam;               ///< scene value: films them
    Ref<SceneObject> screen;                   ///< scene value: the canvas whose tiles the models stand in
    Ref<SceneObject> playerPlace;              ///< scene value: where on the screen the party stands while this shows

    /// Places the tiles' models for a board that lacks some rows.
    void arrange(int missingRows);

    void setupPlayer(int slot, const playerValue& player);
    void enableSingleCam(const playerValue& player, bool gameOver);
    void setupMember(const playerValue& player, int location, bool gameOver);
    void showAsPolice(int slot, const playerValue& player, Colour paint, Colour darkPaint);
    void closeIn(int slot);  ///< on that player's tile; the others go
    bool isClosingIn() const;

    void clearSlot(int slot);
    void clearAll();

    void onFrame() override;

private:
    void place(const Spot& spot, const playerValue& player);
    float closest() const;

    bool isClose_ = false;  // looks at one of the tiles alone, or is on the way there
};

}  // namespace game
