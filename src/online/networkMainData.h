#pragma once

#include <array>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/match.h"
#include "platform/network/networkView.h"
#include "platform/network/wire/allowance.h"

namespace game {

class arrowManager;

/// The online match on this game: who is who, who is wanted, and what travels between the players. Its sources are
/// split by topic; the scores are kept by `matchScores` beside it. Where no match runs, every question has the answer
/// "no" or "none", and every message goes nowhere.
class networkMainData : public Component, public Match, public platform::RoomEvents {
public:
    static constexpr int onFoot = platform::wire::viewOnFoot;  ///< the view id of a player who drives nothing
    static constexpr int slots = 16;

    double startsAt = 0;                        ///< s of the room's time, once the start is announced
    bool isPlaying = false;                     ///< the match runs
    int currentViewID = onFoot;                 ///< of the vehicle that the local player drives
    Ref<SceneObject> currentControllingObject;  ///< what the local player controls
    Ref<SceneObject> myCharacter;               ///< the local player's character
    double wantedTime = -100;                   ///< s of game time, when the local player last took a role
    float disableSpawnDistance = 5;             ///< units; how near counts as near to a wanted item

    // --- who is where; players go by their places in the lobby, which are the same in every game
    std::array<Ref<SceneObject>, slots> characterList;            ///< each player's character
    std::array<Ref<SceneObject>, slots> carList;                  ///< the vehicle that he sits in; none on foot
    int slotOf(std::string_view userID) const;                    ///< -1 for a stranger
    SceneObject* whereIs(std::string_view userID) const;          ///< his vehicle, or himself on foot; none if unknown
    std::string_view driverOf(const SceneObject& vehicle) const;  ///< user id; empty: nobody sits in it
    SceneObject* getCharacterWithUserID(std::string_view userID) const;
    SceneObject* getObjectByViewID(int viewID) const;

    // --- who is wanted
    bool isCurrentlyWanted() const override;  ///< the local player
    bool isPlayerCurrentlyWanted(std::string_view playerID) const override;
    bool isSpared() const override;   ///< nothing hurts his vehicle in the first moments of his role
    bool isNearWantedPickup() const;  ///< the local character stands at a dropped wanted role

    SceneObject* getWantedItemByID(std::string_view itemID) const;  ///< a role that lies on the ground

    // --- objects of the match say that they are there
    void addCar(SceneObject& car);  ///< a player's own vehicle, at the start or after a respawn
    void addChar(SceneObject& character);

    // --- the course of a match
    void ready();                                 ///< tells everyone that this game's world stands
    void allReady();                              ///< this game has waited long enough
    void startGame(double startsAt, int length);  ///< s of the room's time; s
    void endGame();      ///< the clock has stopped: nothing counts any more, and the sirens fade
    void resetValues();  ///< forgets the match

    // --- in the lobby
    void checkMasterClientTimeOut();  ///< the next player takes over from a master who has fallen silent
    void pickWanted(const std::vector<int>& wantedIDs);  ///< slots; the master's, as the next two
    void correctWanted(const std::vector<int>& wantedIDs);
    void disableUIPanel();  ///< everybody leaves the lobby for the match

    // --- tells the others what the local player does
    void enableMyChar(bool isTrue) override;            ///< on foot, or hidden in a vehicle
    void inCar(bool isTrue, int viewID) override;       ///< entered or left that vehicle
    void setMyHealth(int health, int viewID) override;  ///< of a vehicle
    void setMyCharHealth(int health) override;          ///< hearts
    void disableInstap(int viewID) override;            ///< nobody may enter that vehicle any more
    void makeMeRagdoll() override;
    void shootBulletFrom() override;
    void shootHeli(int viewID, SceneObject* targetObject) override;  ///< a salvo from that helicopter

    // --- the wanted roles
    void dropWanted(std::string_view playerID, const vec3& position) override;  ///< he loses it there
    void pickupWantedItem(int itemID);                                          ///< the local player touches it
    void lookAfterRoles();                                                      ///< the master's, every now and then

    void onCreate() override;
    void masterChanged() override;
    void playerLeft(const platform::RoomPlayer& player) override;

private:
    platform::Rooms& rooms() const { return engine().network.rooms; }
    arrowManager* arrows() const;

    // --- what others tell this game
    void receiveMasterTime(const platform::RoomPlayer& from, double masterTime);
    void pickWantedLocal(const platform::RoomPlayer& from, std::vector<int> wantedIDs);
    void correctWantedIDs(const platform::RoomPlayer& from, std::vector<int> wantedIDs);
    void disableUI(const platform::RoomPlayer& from);
    void isReady(const platform::RoomPlayer& from);
    void startForAll(const platform::RoomPlayer& from, double startsAt);
    void setInCar(const platform::RoomPlayer& from, bool isTrue, int viewID);
    void setHealth(const platform::RoomPlayer& from, int health, int viewID);
    void setDisableInstap(const platform::RoomPlayer& from, int viewID);
    void setCharHealth(const platform::RoomPlayer& from, int health);
    void makeRagdoll(const platform::RoomPlayer& from);
    void shootBullet(const platform::RoomPlayer& from);
    void setShootHeliByObj(const platform::RoomPlayer& from, int heliID, int targetID);
    void setShootHeliByPos(const platform::RoomPlayer& from, int heliID, vec3 targetPosition);
    void removeWanted(const platform::RoomPlayer& from, std::string playerID, vec3 position);
    void tryToPickupWantedItem(const platform::RoomPlayer& from, int itemID);
    void switchWanted(const platform::RoomPlayer& from, std::string holder, std::string next);
    void switchWantedByArrest(const platform::RoomPlayer& from, std::string holder, std::string next);
    void updateRoles(const platform::RoomPlayer& from, std::vector<std::string> holders);

    // networkMainData_start.cpp
    bool isLoading(const platform::RoomPlayer& player) const;
    void startWhenReady();
    void wreckSunken();

    // networkMainData_players.cpp
    template <class T>
    T* partOf(int viewID, const platform::RoomPlayer& owner) const;
    Routine announceEntry(int viewID);
    void sit(int slot, SceneObject* vehicle);
    void noteThefts(const platform::NetworkView& vehicle, int taker);
    /// Whether he can have reached it. A fast car drives on as far while a bad line tells of it.
    bool isNear(std::string_view userID, const SceneObject& object, float units = 150) const;

    // networkMainData_wanted.cpp
    vec3 dropPlace(const vec3& position) const;
    vec3 outOfWalls(const vec3& place) const;
    void layDown(const std::string& holder, const vec3& position);
    void moveRole(const std::string& holder, const std::string& next, bool isArrest);
    void becomeWanted(bool isArrest);
    bool isCalledFor(const std::string& holder, const std::string& next) const;

    Ref<platform::NetworkView> view_;
    double serverTime_ = 0;            // s of network time, the master's last word
    bool canCheckServerTime_ = false;  // he has spoken to this game, so his silence counts
    int master_ = 0;                   // number of the player who spoke
    bool hasLed_ = false;              // this game was the master until now

    /// What everybody has heard of a player.
    struct Deeds {
        Ref<SceneObject> vehicle;                       // the last in which he sat
        double lostRole = -100, reachedForRole = -100;  // s of the room's time
        double cameBack = -100;                         // likewise, in a new car
        platform::Allowance shots{8, 5};                // on foot; a bad line may bring some at once
        platform::Allowance found{2, 0.2};              // roles on the ground
    };
    std::array<Deeds, slots> deeds_;
    std::pair<int, int> toldHealth_;  // view id of the player's vehicle, and its health as the others know it

    std::set<int> readyPlayers_;  // by number
    bool hasWaited_ = false;      // long enough for those who are not
    bool isAnnounced_ = false;    // the start
    double pickedAt_ = 0;         // s of the room's time, when the lots were drawn: no match begins before
    platform::RoutineId entering_ = 0;
};

}  // namespace game
