#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "platform/log.h"
#include "server/directory.h"

struct redisContext;
struct redisReply;

namespace server {

/// The directory of a region with several hosts. They share a Redis: over one of its channels each host tells the
/// others what happens on its own lines, and its keys say whose each player's number is. While the Redis is away, each
/// host goes on with what it has, and can't tell whose a number is. When it is back, all is told anew.
class SharedDirectory : public Directory {
public:
    SharedDirectory(const std::string& redis, std::string region, platform::Log& log);
    ~SharedDirectory() override;

    void post(const News& news) override;
    void claim(const std::string& userID, const platform::PublicKey& key, bool isKept,
               std::function<void(Claim)> then) override;
    void update(double now) override;  ///< asks the Redis, and hears the others

    size_t otherHosts() const { return heardAt_.size(); }

private:
    using Listener = std::function<void(const redisReply&)>;
    /// One of the two connections: commands with their answers, or what comes over the channel.
    struct Connection {
        std::unique_ptr<redisContext, void (*)(redisContext*)> redis;
        std::deque<Listener> answers;  ///< to commands, in their order
    };

    void connect();
    void disconnect(const char* why);
    void hear(const redisReply& reply);
    template <class... A>
    void ask(Listener answer, const char* command, A... arguments);
    bool exchange(Connection& connection);
    template <class Message>
    void publish(const Message& message);
    void hear(std::string_view packet);

    const std::string address_, channel_;
    platform::Log& log_;
    Connection commands_, news_;
    std::string me_;            // 16 random bytes, others after each break: to the others, this host is a new one then
    bool isListening_ = false;  // to the channel; before that nothing is said, or the answers would be missed
    bool isAway_ = false;       // the Redis, which the log knows
    double now_ = 0, toldAt_ = -1, triedAt_ = -1;  // s
    double answeredAt_ = 0;                        // s, when the Redis last sent anything of this host's own back
    std::map<std::string, double> heardAt_;        // s, the last word of each other host, since this one is who it is
};

}  // namespace server
