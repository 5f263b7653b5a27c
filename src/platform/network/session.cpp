#include "platform/network/session.h"

#include <algorithm>

#include "platform/engine.h"

namespace platform {

namespace {

constexpr int hurriedQuestions = 8;      // for the time, right after the welcome: the clock must be good before a match
constexpr double hurry = 0.1, calm = 1;  // s between two questions
constexpr size_t clockSamples = 16;
constexpr double preference = 3;  // s that the chat waits for an earlier region

}  // namespace

double Session::carrierNow() const {
    return network_.carrier().now();
}
double Session::now() const {
    return carrierNow() + ahead_;
}

void Session::open(const std::vector<ServiceRegion>& places, double patience) {
    lines_.clear();
    for (const ServiceRegion& place : places) lines_.push_back(network_.dial(place.address));
    hasGreeted_ = false;
    places_ = places;
    state_ = State::connecting;
    patience_ = patience;
    dialled_ = carrierNow();
    ending_.reset();
    clock_.clear();
    timesAsked_ = 0;
}

void Session::close() {
    state_ = State::offline;
    lines_.clear();
    playersOnline_ = 0;
    ending_.reset();
}

void Session::end(Ending ending) {
    close();
    ending_ = std::move(ending);
}

void Session::say(const wire::Request& request, wire::Delivery delivery) {
    if (state_ == State::online) lines_.front()->send(encode(request), delivery);
}

/// Waits for the first line that stands, keeps it and gives up the others. Rooms are best where the answer comes
/// soonest; friends meet in the first region of the list that stands.
void Session::greet() {
    const bool waitsInOrder = door_ == wire::Door::chat && carrierNow() - dialled_ < preference;
    for (size_t i = 0; i < lines_.size(); ++i) {
        lines_[i]->receive();  // nobody says anything before the greeting, but for the half of the seal
        if (lines_[i]->state() == Line::State::open) {
            std::swap(lines_[i], lines_.front());
            lines_.resize(1);
            places_ = {places_[i]};
            hasGreeted_ = true;
            const Identity& identity = network_.identity();
            wire::Hello hello{.gameVersion = network_.gameVersion,
                              .door = door_,
                              .userID = network_.userID,
                              .isPassing = network_.hasPassingID(),
                              .key = identity.key(),
                              .signature = {}};
            hello.signature = identity.sign(wire::toSign(lines_.front()->name(), hello));
            return lines_.front()->send(encode<wire::Request>(hello), wire::Delivery::ordered);
        }
        if (waitsInOrder && lines_[i]->state() != Line::State::ended) return;
    }
}

std::optional<wire::Notice> Session::hear() {
    if (state_ == State::offline) return {};
    if (state_ == State::online) askTime();
    if (!hasGreeted_) greet();
    while (state_ != State::offline && hasGreeted_) {
        const auto message = lines_.front()->receive();
        if (!message) break;
        auto notice = decode<wire::Notice>(message->bytes);
        if (!notice) {
            network_.log().once(Log::Level::warning, "The online service said something that is no message");
        } else if (const auto* refusal = std::get_if<wire::Refused>(&*notice)) {
            refused(*refusal);
        } else if (const auto* time = std::get_if<wire::Time>(&*notice)) {
            setClock(*time, message->arrived);
        } else {
            if (const auto* welcome = std::get_if<wire::Welcome>(&*notice)) {
                state_ = State::online;
                region_ = welcome->region;
                playersOnline_ = welcome->playersOnline;
            }
            return notice;
        }
    }
    const bool allEnded =
        std::all_of(lines_.begin(), lines_.end(), [](const auto& line) { return line->state() == Line::State::ended; });
    if (state_ == State::online && allEnded)
        end({Ending::Why::lost, "The connection to the online service was lost."});
    else if (state_ == State::connecting && (allEnded || carrierNow() - dialled_ > patience_))
        end({Ending::Why::unreachable, "The online service does not answer."});
    return {};
}

/// A second game of one player goes online under a number that it takes for this time only; so does a player for whom
/// the service can't find out whether his own is his. Where it belongs to somebody else, he has another.
void Session::refused(const wire::Refused& refusal) {
    using enum wire::Refusal;
    const bool isForNow = refusal.why == inUse || (refusal.why == trouble && !network_.hasPassingID());
    if (door_ == wire::Door::rooms) {
        if (isForNow) network_.takePassingID();
        if (isForNow || (refusal.why == notYours && network_.takeOtherID())) return open(places_);
    }
    end({refusal.why == version ? Ending::Why::oldVersion : Ending::Why::refused, refusal.sentence});
}

void Session::askTime() {
    if (carrierNow() - timeAsked_ < (timesAsked_ < hurriedQuestions ? hurry : calm)) return;
    timeAsked_ = carrierNow();
    ++timesAsked_;
    say(wire::AskTime{timeAsked_}, wire::Delivery::latest);
}

/// The answer that was quickest on its way tells the time best.
void Session::setClock(const wire::Time& time, double arrived) {
    playersOnline_ = time.playersOnline;
    clock_.push_back({arrived - time.sent, time.now - (time.sent + arrived) / 2});
    if (clock_.size() > clockSamples) clock_.pop_front();
    ahead_ = std::min_element(clock_.begin(), clock_.end(), [](const ClockSample& a, const ClockSample& b) {
                 return a.roundTrip < b.roundTrip;
             })->ahead;
}

}  // namespace platform
