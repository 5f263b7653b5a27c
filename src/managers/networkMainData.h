#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/game.h"
#include "platform/network/networkView.h"

namespace game {

class arrowManager;

/// The online match on this game: who is who, who is wanted, scores, and what travels between the players.
/// Where no match runs, every question has the answer "no" or "none", and every message goes nowhere.
class networkMainData : public Component {
public:
    static constexpr int onFoot = 1234;  ///< the view id of a player who drives nothing

    bool isPlaying = false;                        ///< the match runs
    int currentViewID = onFoot;                    ///< of the vehicle that the local player drives
    Ref<SceneObject> currentControllingObject;     ///< what the local player controls
    Ref<SceneObject> myCharacter;                  ///< the local player's character
    std::vector<Ref<SceneObject>> anyVehicleList;  ///< every vehicle of the match, destroyed ones read "none"
    Ref<game::arrowManager> arrowManager;
    float wantedTime = 0;            ///< s of game time, when the local player became wanted
    float disableSpawnDistance = 5;  ///< units; how near counts as near to a wanted item
    int deathCount = 0;              ///< of the local player in this match

    // --- who is wanted, who is who
    bool isCurrentlyWanted() const;  ///< the local player
    bool isPlayerCurrentlyWanted(std::string_view playerID) const;
    bool isCurrentlyWantedByViewID(int viewID) const;  ///< the owner of that object
    bool isNearWantedPickup() const;                   ///< the local character stands at a dropped wanted role
    SceneObject* getCharacterWithUserID(std::string_view userID) const;
    SceneObject* getObjectByViewID(int viewID) const;

    // --- the course of a match
    void ready();     ///< tells everyone that this game's world stands
    void allReady();  ///< tells everyone that all are ready
    void startGame();
    void resetValues();      ///< forgets the match
    void setScoreValues();   ///< hands the result to the podium
    void stopSireneSound();  ///< every siren fades out
    void unlinkObjects();    ///< takes the vehicles apart at the end

    // --- in the lobby
    void checkMasterClientTimeOut();  ///< the next player takes over from a master who has fallen silent
    void sendTimeLeft(float timeLeft, const platform::RoomPlayer& player);  ///< of the count-down, to a newcomer
    void pickWanted(const std::vector<int>& wantedIDs);                     ///< slots; the master's, as the next two
    void correctWanted(const std::vector<int>& wantedIDs);
    void disableUIPanel();                                    ///< everybody leaves the lobby for the match
    void playerLeftRoom(const platform::RoomPlayer& player);  ///< during a match

    // --- tells the others what the local player does
    void enableMyChar(bool isTrue);            ///< on foot, or hidden in a vehicle
    void inCar(bool isTrue, int viewID);       ///< entered or left that vehicle
    void setMyHealth(int health, int viewID);  ///< of a vehicle
    void setMyCharHealth(int health);          ///< hearts
    void disableInstap(int viewID);            ///< nobody may enter that vehicle any more
    void makeMeRagdoll();
    void shootBulletFrom();
    void shootHeli(int myID, SceneObject* targetObject);  ///< a salvo from that helicopter
    void dropWanted(std::string_view playerID, const vec3& position);
    void addScore(int amount);
    void setHeliTexture(bool isCop, SceneObject* heli);  ///< police looks or a wanted player's

    void onCreate() override;

private:
    // --- what others tell this game
    void receiveMasterTime(const platform::RoomPlayer& from, double masterTime);
    void setTimeLeft(const platform::RoomPlayer& from, float timeLeft);
    void pickWantedLocal(const platform::RoomPlayer& from, std::vector<int> wantedIDs);
    void correctWantedIDs(const platform::RoomPlayer& from, std::vector<int> wantedIDs);
    void disableUI(const platform::RoomPlayer& from);

    Ref<platform::NetworkView> view_;
    double serverTime_ = 0;            // s of network time, the master's last word
    bool canCheckServerTime_ = false;  // he has spoken to this game, so his silence counts
    int master_ = 0;                   // number of the player who spoke
};

}  // namespace game
