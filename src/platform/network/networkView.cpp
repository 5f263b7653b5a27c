/*
 * Ties an object to the rooms: it carries remote calls to other players and keeps track of who
 * owns the object. send() passes a call on, runs it here, or both, and run() checks the sender's
 * right and the arguments first. Ownership is asked for by take() and settled by taken().
 */
#include "platform/network/networkView.h"

#include <algorithm>

#include "platform/engine.h"

namespace platform {

Rooms& NetworkView::rooms() const {
    return engine().network.rooms;
}

void NetworkView::onCreate() {
    rooms().add(*this);
}
void NetworkView::onRemove() {
    rooms().forget(*this);
}

bool NetworkView::isMine() const {
    // A request under way already counts as owning, until taken() clears refused_.
    return id == 0 || refused_ || (owner_ && owner_ == rooms().me_);
}
const RoomPlayer* NetworkView::owner() const {
    return id ? rooms().player(owner_) : nullptr;
}

// --- remote calls

void NetworkView::send(wire::Receivers to, int player, const std::string& name, Values arguments) {
    const RoomPlayer* me = rooms().me();
    if (!me) return;
    if (to == wire::Receivers::master) player = rooms().master_;
    // It goes out first: what it does here may send more, and the others must hear that later.
    if (rooms().isInRoom() && player != me->number) rooms().say(wire::Call{to, player, id, name, arguments});
    if ((player == 0 || player == me->number) && !run(*me, name, arguments))
        engine().log.error("The remote call " + name + " is not this player's to send, or goes beyond its bounds");
}

bool NetworkView::run(const RoomPlayer& from, const std::string& name, const Values& arguments) {
    for (const RemoteCall& call : remoteCalls_) {
        // The first entry of that name decides; a later one with the same name isn't tried.
        if (call.name != name) continue;
        const bool may = call.who == MaySend::anyone || (call.who == MaySend::owner && owner_ == from.number) ||
                         (call.who == MaySend::master && rooms().master() == &from);
        if (!may || !call.fits(arguments)) return false;
        const auto operation = call.run;  // it may end this object
        operation(from, arguments);
        return true;
    }
    return false;
}

bool NetworkView::RemoteCall::fits(const Values& arguments) const {
    // A different number of arguments fails too, and the kind is checked before the bounds.
    return std::ranges::equal(arguments, takes, [](const Value& value, const Argument& wanted) {
        return value.index() == wanted.kind && wanted.bounds.holds(value);
    });
}

// --- whose it is

void NetworkView::take(std::function<void()> refused) {
    if (id == 0) return;
    if (!rooms().isInRoom()) return taken(rooms().me_, turn_);  // nobody else wants it
    // A filled refused_ marks the request as under way, so a missing callback is replaced by one
    // that does nothing.
    refused_ = refused ? std::move(refused) : [] {};
    rooms().say(wire::TakeObject{id, turn_});
}

void NetworkView::taken(int owner, int turn) {
    owner_ = owner;
    turn_ = turn;
    // Emptied before the call, so that isMine() already answers by the new owner and the callback
    // may call take() again.
    const auto refused = std::exchange(refused_, {});
    if (refused && owner != rooms().me_) refused();
}

}  // namespace platform
