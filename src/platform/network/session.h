#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/network/sealedLine.h"

namespace platform {

class Network;

/// A place where the online service can be reached.
struct ServiceRegion {
    std::string code;     ///< as players see it: "eu"
    std::string address;  ///< "play.example.org" or "play.example.org:26800"
};

/// Why a connection is over.
struct Ending {
    enum class Why { unreachable, lost, refused, oldVersion };
    Why why = Why::lost;
    std::string sentence;  ///< for the player
};

/// One of the player's two connections to the service: dials, proves who he is, keeps the service's time. Its owner
/// hears of all the rest.
class Session {
public:
    enum class State { offline, connecting, online };

    Session(Network& network, wire::Door door) : network_(network), door_(door) {}

    static constexpr double patience = 8;  ///< s, until the service has answered and let the player in
    /// The first to answer is the nearest.
    void open(const std::vector<ServiceRegion>& places, double patience = Session::patience);
    void close();
    State state() const { return state_; }

    void say(const wire::Request& request, wire::Delivery delivery = wire::Delivery::ordered);
    /// The next thing that the service said; wire::Welcome says that the session is online.
    std::optional<wire::Notice> hear();
    /// How it ended, once after each end that nobody here wanted.
    std::optional<Ending> takeEnding() { return std::exchange(ending_, {}); }

    const std::string& region() const { return region_; }
    const ServiceRegion& place() const { return places_.front(); }  ///< that has answered
    int playersOnline() const { return playersOnline_; }
    double now() const;  ///< s on the host's clock

private:
    void greet();
    void refused(const wire::Refused& refusal);
    void setClock(const wire::Time& time, double arrived);
    void askTime();
    void end(Ending ending);
    double carrierNow() const;

    struct ClockSample {
        double roundTrip;  // s
        double ahead;      // s of the host's clock before ours
    };

    Network& network_;
    const wire::Door door_;
    State state_ = State::offline;
    std::vector<ServiceRegion> places_;
    std::vector<std::unique_ptr<SealedLine>> lines_;  // one to each place, while it looks for the nearest
    bool hasGreeted_ = false;                         // on the one that is left
    std::optional<Ending> ending_;
    std::string region_;
    int playersOnline_ = 0;
    double patience_ = patience, dialled_ = 0, timeAsked_ = 0;  // s
    int timesAsked_ = 0;
    std::deque<ClockSample> clock_;
    double ahead_ = 0;  // s
};

}  // namespace platform
