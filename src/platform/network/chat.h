#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/network/listeners.h"
#include "platform/network/session.h"

namespace platform {

/// Hears what friends do and say. All calls come between two frames.
class ChatEvents {
public:
    virtual void chatConnected() {}
    virtual void chatDisconnected(const Ending&) {}
    virtual void privateMessage(const std::string& /*from*/, const std::string& /*text*/) {}
    virtual void friendSeen(const wire::Presence&) {}

protected:
    ~ChatEvents() = default;
};

/// Private messages and presence, apart from the rooms: it goes on while the player changes rooms and regions.
class Chat {
public:
    explicit Chat(Network& network) : network_(network), session_(network, wire::Door::chat) {}

    Listeners<ChatEvents> listeners;

    void connect();
    void disconnect() { session_.close(); }
    bool isConnected() const { return session_.state() == Session::State::online; }

    void send(const std::string& userID, const std::string& text);  ///< to himself too; lost when nobody is there
    /// From now on friendSeen tells of them, and at once how they are.
    void watch(const std::vector<std::string>& userIDs);
    void setStatus(int status, std::optional<std::string> message = {});  ///< none keeps the last message

private:
    friend class Network;
    void receive();

    Network& network_;
    Session session_;
};

}  // namespace platform
