/*
 * Lets one player of a four-player match send forged calls and spoilt poses, and checks that the
 * others still play the match to its end. lies() builds the calls from the argument bounds that a
 * real view gives for its remote calls; edgesOf() turns them into typed values through
 * Edges::of(). spoilt() wraps the function that writes a pose. The test sends one lie every three
 * frames and compares roles and walking pace in between, then looks at the others' deaths, podium
 * and pay.
 */
#include <glm/geometric.hpp>

#include "hostileMatch.h"
#include "platform/animation/animator.h"

using platform::Value;
using platform::Values;

namespace {

/// What can be said of one argument: its bounds, what lies far beyond them, and whatever means something elsewhere.
struct Edges {
    std::vector<double> numbers;
    std::vector<std::string> texts;

    template <class Held>
    std::vector<Value> of() const {
        // Has one entry per number or text, or two where the argument is a list. lies() takes a
        // remainder by the size of this list, so a kind of argument without a branch here would
        // leave it nothing to divide by.
        std::vector<Value> edges;
        if constexpr (std::is_same_v<Held, std::string>)
            edges.assign(texts.begin(), texts.end());
        else if constexpr (std::is_same_v<Held, std::vector<std::string>>)
            for (const std::string& text : texts) edges.insert(edges.end(), {Held(1, text), Held(4, text)});
        else
            for (const double number : numbers) {
                // The clamp comes before the cast, because a double such as 1e30 has no defined
                // value as an int. It becomes 2147483647 here.
                const int whole = static_cast<int>(std::clamp(number, -2147483648.0, 2147483647.0));
                if constexpr (std::is_same_v<Held, int>) edges.emplace_back(whole);
                if constexpr (std::is_same_v<Held, bool>) edges.emplace_back(number != 0);
                if constexpr (std::is_floating_point_v<Held>) edges.emplace_back(static_cast<Held>(number));
                if constexpr (std::is_same_v<Held, platform::vec3>)
                    edges.emplace_back(platform::vec3(static_cast<float>(number)));
                if constexpr (std::is_same_v<Held, std::vector<int>>)
                    edges.insert(edges.end(), {Held(1, whole), Held(200, whole)});
            }
        return edges;
    }
};

std::vector<Value> edgesOf(const Forger::Argument& argument, Edges all) {
    // Takes its Edges by value: the bounds of this argument must not leak into the edges of the
    // next one.
    all.numbers.insert(all.numbers.end(), {argument.bounds.least, argument.bounds.most, 0, -1e30, 1e30});
    all.texts.insert(all.texts.end(), {"", "-1", std::string(100, 'x')});
    std::vector<Value> edges;
    Value kind;
    platform::holdNumber(kind, argument.kind, [&]<class Held>(const Held&) { edges = all.of<Held>(); });
    return edges;
}

/// Tells of a real pose, with one number after the other as it can't be.
std::function<void(platform::MessageWriter&)> spoilt(std::function<void(platform::MessageWriter&)> honest) {
    // The count lives in the closure, so it goes on from one pose to the next. The extreme changes
    // with each pose and the place with every third: poses 0 to 2 spoil number 0, poses 3 to 5
    // number 1, and after 69 poses it starts over.
    return [honest = std::move(honest), told = 0](platform::MessageWriter& writer) mutable {
        constexpr int extremes[] = {std::numeric_limits<int>::max(), std::numeric_limits<int>::min(), 0}, numbers = 23;
        platform::MessageWriter real, strange;
        honest(real);
        strange(extremes[told % 3]);
        const platform::Bytes extreme = strange.take();
        const int wrong = told++ / 3 % numbers;
        int number = 0;
        for (const uint8_t byte : real.take()) {
            // Numbers are of varying length, and a byte below 0x80 ends one. The wrong number's
            // own bytes are dropped, and the extreme goes out in their stead once its last byte is
            // reached.
            const bool isLast = byte < 0x80;  // of this number
            if (number != wrong) writer(byte);
            if (number == wrong && isLast)
                for (const uint8_t other : extreme) writer(other);
            number += isLast;
        }
    };
}

}  // namespace

/// The first player is the master. Whatever the games tell one another is tried, as often as a pose is told.
class AnyNumber : public HostileMatch, public testing::WithParamInterface<size_t> {
protected:
    /// Each message with each edge of each of its arguments, also in pairs, so that everybody's role goes to everybody.
    std::vector<std::pair<std::string, Values>> lies() {
        Edges edges;
        for (size_t i = 0; i < games.size(); ++i) {
            edges.texts.push_back(userID(i));
            edges.numbers.push_back(run(i).carPlayer->get<platform::NetworkView>()->id);
        }
        std::vector<std::pair<std::string, Values>> lies;
        for (const Forger::RemoteCall& call : Forger::callsOf(*match(1).get<platform::NetworkView>())) {
            std::vector<std::vector<Value>> words;
            size_t most = 1;
            for (const Forger::Argument& argument : call.takes)
                most = std::max(most, words.emplace_back(edgesOf(argument, edges)).size());
            // A call without arguments is told once, one with a single argument once for each
            // edge. With more arguments the edges are paired anew in up to seven rounds.
            const size_t rounds = words.size() > 1 ? std::min<size_t>(most, 7) : 1;
            for (size_t i = 0; i < rounds * most; ++i) {
                Values said;
                // Round i / most shifts argument k by k places. With two arguments of ten edges, i
                // = 0 pairs 0 with 0 and i = 10 pairs 0 with 1.
                for (size_t k = 0; k < words.size(); ++k)
                    said.push_back(words[k][(i + k * (i / most)) % words[k].size()]);
                lies.emplace_back(call.name, std::move(said));
            }
        }
        return lies;
    }
};
INSTANTIATE_TEST_SUITE_P(From, AnyNumber, testing::Values(0, 2),
                         [](const auto& liar) { return liar.param == 0 ? "TheMaster" : "APlayer"; });

TEST_P(AnyNumber, HarmsNobody) {
    const size_t liar = GetParam();
    secondsToNextLevel = 10;
    startMatch(4);
    leaveAlone();
    ASSERT_NE(wantedPlayer(), liar) << "he may give away his own role";
    // Taken before the first lie, as the measure for what everybody has to go on believing.
    const std::vector<std::string> roles = this->roles(1).wantedIDs;
    const auto lies = this->lies();
    ASSERT_GT(lies.size(), 100u);
    run(liar).exitCar();
    for (const game::SceneObject* told : {match(liar).myCharacter.get(), run(liar).carPlayer.get()}) {
        auto& pose = told->get<platform::NetworkView>()->writePose;
        pose = spoilt(pose);
    }

    const auto isOver = [&] { return all([&](size_t i) { return i == liar || run(i).mpFinished; }); };
    const auto paceSeenBy = [&](size_t witness) {
        const game::SceneObject* walker = match(witness).getCharacterWithUserID(userID(liar));
        return walker ? walker->getInChildren<platform::Animator>(true)->value("Speed") : 0;  // none: it is over
    };
    size_t said = 0;
    for (float time = 0; time < 60 && !isOver(); time += 3 * frameTime, ++said, frames(3)) {
        sayAll(liar, lies[said % lies.size()].first, lies[said % lies.size()].second);
        for (size_t i = 0; i < 4; ++i) {
            if (i == liar) continue;
            ASSERT_EQ(this->roles(i).wantedIDs, roles) << i << " believed " << lies[said].first;
            ASSERT_LE(paceSeenBy(i), 20) << "his legs would never stop moving";
        }
    }
    ASSERT_TRUE(isOver());
    // A match that ended early would leave lies at the end of the list untold, and the test would
    // prove less than it seems to.
    EXPECT_GE(said, lies.size()) << "the match is too short for all";
    for (size_t i = 0; i < 4; ++i) {
        if (i == liar) continue;
        EXPECT_EQ(scores(i).deathCount, 0) << i;
        EXPECT_TRUE(until([&] { return games[i]->store.getInt("sideQuestProgress14") == 1; }, 20)) << "no podium";
        // Whole division: 10300 / 2000 makes 5 rubies.
        EXPECT_GE(games[i]->store.getInt("freeRubyAmount"), (300 + 5000 + 5000) / 2000) << "it costs him his pay";
    }
}
