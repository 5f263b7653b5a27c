#pragma once

#include "platform/network/wire/protocol.h"

namespace server {

namespace wire = platform::wire;

/// The most that an honest game says of one kind of message. The service hears nothing beyond it.
struct Most {
    size_t bytes;                          ///< in one message
    double atOnce = 500, perSecond = 100;  ///< messages; a bad line brings those of some seconds in one moment
};

/// For std::visit, so that a new message does not compile without its line.
struct MostOf {
    Most operator()(const wire::AskSettings&) const { return {10}; }
    Most operator()(const wire::Hello&) const { return {200}; }
    Most operator()(const wire::AskTime&) const { return {20}; }

    Most operator()(const wire::Introduce&) const { return {250, 10, 0.5}; }  // the others build him anew
    Most operator()(const wire::JoinAny&) const { return {100}; }
    Most operator()(const wire::JoinNamed&) const { return {20}; }
    Most operator()(const wire::CreateRoom&) const { return {100}; }
    Most operator()(const wire::LeaveRoom&) const { return {10}; }

    Most operator()(const wire::ExpectPlayers&) const { return {400}; }
    Most operator()(const wire::MakeMaster&) const { return {10, 10, 1}; }
    Most operator()(const wire::LoadScene&) const { return {40}; }
    Most operator()(const wire::Call&) const { return {500}; }
    Most operator()(const wire::MakeObject&) const { return {200, 10, 0.5}; }
    Most operator()(const wire::RemoveObject&) const { return {10}; }
    Most operator()(const wire::TakeObject&) const { return {20}; }
    Most operator()(const wire::SendPoses&) const { return {3000}; }

    Most operator()(const wire::WatchFriends&) const { return {2500}; }       // as many as a list holds
    Most operator()(const wire::SetStatus&) const { return {100, 20, 0.5}; }  // with a name and a rank
    Most operator()(const wire::SendPrivate&) const { return {400, 30, 2}; }
};

}  // namespace server
