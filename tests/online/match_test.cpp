#include <glm/geometric.hpp>

#include "matchFixture.h"
#include "platform/network/networkView.h"
#include "vehicles/healthManager.h"

using namespace game;

namespace {

/// The result of a match as one game has it.
std::string resultOf(const matchScores& scores, const arrowManager& roles) {
    std::string all;
    for (const matchScores::Row& row : scores.table) all += row.userID + ":" + std::to_string(row.score) + " ";
    for (const std::string& holder : roles.wantedIDs) all += "wanted " + holder + " ";
    return all;
}

/// Says what its player may not say, under the name and the number of the real calls.
class Forger : public Component {
public:
    void onCreate() override {
        view = get<platform::NetworkView>();
        for (const char* name : {"switchWanted", "switchWantedByArrest"}) offer(name, &Forger::twoTexts);
        offer("startForAll", &Forger::time);
        offer("setHealth", &Forger::twoNumbers);
        offer("setScore", &Forger::number);
        offer("updateScores", &Forger::table);
    }
    template <class... A>
    void offer(const char* name, void (Forger::*operation)(const platform::RoomPlayer&, A...)) {
        view->takes(name, platform::MaySend::anyone, *this, operation);
    }
    void twoTexts(const platform::RoomPlayer&, std::string, std::string) {}
    void time(const platform::RoomPlayer&, double) {}
    void twoNumbers(const platform::RoomPlayer&, int, int) {}
    void number(const platform::RoomPlayer&, int) {}
    void table(const platform::RoomPlayer&, std::vector<std::string>, std::vector<int>, std::vector<std::string>,
               bool) {}

    Ref<platform::NetworkView> view;
};

}  // namespace

TEST_F(MatchTest, AllBeginTogetherAndDriveInOneWorld) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    startMatch(4);
    EXPECT_EQ(roles(0).wantedIDs.size(), 1u);
    play(6);
    for (size_t witness = 0; witness < 4; ++witness) {
        EXPECT_EQ(roles(witness).wantedIDs, roles(0).wantedIDs);
        for (size_t player = 0; player < 4; ++player) {
            const SceneObject* copy = copyOf(player, witness);
            ASSERT_TRUE(copy);
            EXPECT_LT(glm::distance(copy->position(), placeOf(player)), 4) << player << " as seen by " << witness;
        }
    }
}

/// Longer than the rest: the quick tests leave it out.
class MatchSoak : public MatchTest {};

TEST_F(MatchSoak, EndsAlikeForAllWhoeverIsGone) {
    host.weather = {.delay = 0.1, .jitter = 0.03, .loss = 0.05};
    secondsToNextLevel = 6;
    startMatch(5);
    play(8);
    games[0].reset();  // the master crashes
    play(6);
    lobby(2).disconnectOnGameOver();  // another leaves
    play(4);
    const auto hasResult = [&](size_t i) { return i == 2 || scores(i).isFinal; };
    ASSERT_TRUE(until([&] { return all(hasResult); }, 40));
    for (size_t i : {3, 4}) EXPECT_EQ(resultOf(scores(i), roles(i)), resultOf(scores(1), roles(1)));
    EXPECT_EQ(roles(1).wantedIDs.size(), 1u);
    EXPECT_GE(scores(1).table.size(), 4u) << "those who have left keep their points";
    ASSERT_TRUE(until([&] { return scene(1).activeName() == "transitionScene" && lobby(1).isInLobby(); }, 40));
    EXPECT_EQ(games[1]->store.getInt("sideQuestProgress14"), 1);
}

TEST_F(MatchTest, BelievesNobodyMoreThanHeMaySay) {
    startMatch(4);
    play(1);
    const std::vector<std::string> before = roles(0).wantedIDs;
    const size_t liar = 3, victim = 1;
    SceneObject* car = run(victim).carPlayer;
    const int health = car->get<healthManager>()->currentHealth;
    SceneObject* mouth = nullptr;
    {
        platform::Scene::Birth birth(scene(liar));
        mouth = &scene(liar).make("forger");
        mouth->add<platform::NetworkView>().id = match(liar).get<platform::NetworkView>()->id;
        mouth->add<Forger>();
    }
    auto& view = *mouth->get<platform::NetworkView>();
    const std::string &own = userID(liar), wanted = before[0];
    for (auto call : {&Forger::twoTexts}) view.callAll(call, wanted, own);
    view.callAll(&Forger::twoNumbers, 0, car->get<platform::NetworkView>()->id);
    view.callAll(&Forger::time, 0.0);
    view.callAll(&Forger::table, std::vector<std::string>{"liar"}, std::vector<int>{99999},
                 std::vector<std::string>{own}, true);
    view.callMaster(&Forger::number, 99999);
    play(3);
    for (size_t i : {0, 1, 2}) {
        EXPECT_EQ(roles(i).wantedIDs, before);
        EXPECT_FALSE(scores(i).isFinal);
        for (const matchScores::Row& row : scores(i).table) EXPECT_LT(row.score, 2000);
    }
    EXPECT_GT(car->get<healthManager>()->currentHealth, health / 2);
    EXPECT_FALSE(car->get<healthManager>()->destroyed);
}
