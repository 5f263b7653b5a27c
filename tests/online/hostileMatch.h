#pragma once

#include <limits>

#include "matchFixture.h"

/// Says what its player may not say, in the name of his real view. Here nothing comes of it.
class Forger : public platform::NetworkView {
public:
    using NetworkView::Argument;
    using NetworkView::RemoteCall;

    static const std::vector<RemoteCall>& callsOf(const NetworkView& view) { return view.*&Forger::remoteCalls_; }

    void say(const std::string& call, const platform::Values& words) {
        constexpr double endless = std::numeric_limits<double>::infinity();
        std::vector<Argument> any;
        for (const platform::Value& word : words) any.push_back({word.index(), {-endless, endless}});
        remoteCalls_ = {{call, platform::MaySend::anyone, any, {}, [](auto&, auto&) {}}};
        send(platform::wire::Receivers::others, 0, call, words);
    }
};

/// A match in which somebody means harm.
class HostileMatch : public MatchTest {
protected:
    template <class... A>
    void say(size_t liar, const char* call, A... words) {
        sayAll(liar, call, {platform::Value(words)...});
    }
    void sayAll(size_t liar, const std::string& call, const platform::Values& words) {
        game::SceneObject& mouth = scene(liar).make("forger");
        auto& forger = mouth.add<Forger>();
        forger.id = match(liar).get<platform::NetworkView>()->id;
        forger.say(call, words);
        mouth.destroy();
    }
};
