/*
 * Joins the parts of the online service and gives them what they share: the carrier, the player's
 * identity and number, and the addresses to dial. Carrier and identity are made at first use and
 * then kept.
 */
#include "platform/network/network.h"

#include "platform/engine.h"
#include "platform/network/socketCarrier.h"

namespace platform {

Log& Network::log() const {
    return engine_.log;
}

void Network::receive() {
    settings.receive();
    rooms.receive();
    chat.receive();
}

Carrier& Network::carrier() {
    // A carrier set by useCarrier() is taken as it is, and no socket carrier is made.
    if (!carrier_) {
        ownCarrier_ = std::make_unique<SocketCarrier>();
        carrier_ = ownCarrier_.get();
    }
    return *carrier_;
}

std::unique_ptr<SealedLine> Network::dial(const std::string& address) {
    return std::make_unique<SealedLine>(carrier().dial(address));
}

const Identity& Network::identity() {
    if (!identity_) {
        const Store::Group together(engine_.store);  // another window may have made one
        identity_.emplace(engine_.store.getText("networkKey"));
        engine_.store.set("networkKey", identity_->stored());
    }
    return *identity_;
}

void Network::takePassingID() {
    userID = "00000000";
    const Nonce random = freshNonce();
    // The first digit stays 0, by which hasPassingID() knows such a number.
    for (size_t i = 1; i < userID.size(); ++i) userID[i] = static_cast<char>('0' + random[i] % 10);
}

bool Network::takeOtherID() {
    constexpr int choices = 3;
    int next = 0;
    // Finds the choice after the current one: number(1) leads to number(2), number(2) to false,
    // and an ID that is none of them to number(0).
    for (int choice = 0; choice < choices; ++choice)
        if (identity().number(choice) == userID) next = choice + 1;
    if (next == choices) return false;
    userID = identity().number(next);
    return true;
}

std::vector<ServiceRegion> Network::places(const std::string& region) {
    if (regions.empty()) {
        const int port = hostHere ? hostHere() : wire::defaultPort;
        return {{"", "127.0.0.1:" + std::to_string(port)}};
    }
    std::vector<ServiceRegion> places = regions;
    // An unknown code leaves an empty list.
    if (!region.empty()) std::erase_if(places, [&](const ServiceRegion& place) { return place.code != region; });
    return places;
}

}  // namespace platform
