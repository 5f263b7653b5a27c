#include "server/sharedDirectory.h"

#include <hiredis/hiredis.h>
#include <poll.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>

namespace server {

namespace {

constexpr double heartbeat = 1;    // s between two signs of life of a host
constexpr double silentHost = 5;   // s; then its players and rooms are taken for gone
constexpr double silentRedis = 4;  // s; then it is dialled anew, since a connection may hang without an end
constexpr double retry = 1;        // s

// --- what hosts say to each other, besides the news

struct IAmHere {
    void fields(auto&&) {}
};
struct TellAll {  ///< to a host that the asker has not known: what does it have?
    std::string host;
    void fields(auto&& each) { each(host); }
};
using Message = std::variant<IAmHere, TellAll, news::User, news::Room, news::Letter>;

bool isReadable(int socket) {
    pollfd asked{socket, POLLIN, 0};
    return poll(&asked, 1, 0) > 0;
}

std::string_view textOf(const redisReply& reply) {
    return reply.str ? std::string_view(reply.str, reply.len) : std::string_view();
}

template <size_t size>
std::string_view textOf(const std::array<uint8_t, size>& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), size};
}

}  // namespace

SharedDirectory::SharedDirectory(const std::string& redis, std::string region, platform::Log& log)
    : address_(redis),
      channel_("hubcapheat:" + std::move(region)),
      log_(log),
      commands_{{nullptr, redisFree}, {}},
      news_{{nullptr, redisFree}, {}} {
    std::signal(SIGPIPE, SIG_IGN);  // it would end the whole host when a connection breaks while something is written
}

SharedDirectory::~SharedDirectory() = default;

// --- the Redis

void SharedDirectory::connect() {
    triedAt_ = now_;
    me_ = textOf(platform::freshNonce());
    const size_t colon = address_.rfind(':');
    const int port = colon == std::string::npos ? 6379 : std::atoi(address_.c_str() + colon + 1);
    for (Connection* connection : {&commands_, &news_}) {
        connection->redis.reset(redisConnectNonBlock(address_.substr(0, colon).c_str(), port));
        connection->answers.clear();
    }
    redisAppendCommand(news_.redis.get(), "SUBSCRIBE %s", channel_.c_str());
}

void SharedDirectory::disconnect(const char* why) {
    if (!std::exchange(isAway_, true)) log_.warning(std::string("The region's Redis is away: ") + why);
    isListening_ = false;
    commands_.redis.reset();
    news_.redis.reset();
}

template <class... A>
void SharedDirectory::ask(Listener answer, const char* command, A... arguments) {
    if (!commands_.redis) return;
    redisAppendCommand(commands_.redis.get(), command, arguments...);
    commands_.answers.push_back(std::move(answer));
}

/// Sends what waits and hands out what has come; false when the connection is broken.
bool SharedDirectory::exchange(Connection& connection) {
    redisContext* redis = connection.redis.get();
    int isAllSent = 0;  // the rest goes the next time
    if (redisBufferWrite(redis, &isAllSent) != REDIS_OK) return false;
    while (isReadable(redis->fd)) {
        if (redisBufferRead(redis) != REDIS_OK) return false;
        for (void* taken = nullptr;; taken = nullptr) {
            if (redisGetReplyFromReader(redis, &taken) != REDIS_OK) return false;
            if (!taken) break;
            const std::unique_ptr<redisReply, void (*)(void*)> reply(static_cast<redisReply*>(taken), freeReplyObject);
            if (reply->type == REDIS_REPLY_ERROR)
                log_.once(platform::Log::Level::warning, "The region's Redis says: " + std::string(textOf(*reply)));
            if (connection.answers.empty()) {
                hear(*reply);
            } else {
                const Listener answer = std::move(connection.answers.front());
                connection.answers.pop_front();
                if (answer) answer(*reply);
            }
        }
    }
    return true;
}

void SharedDirectory::update(double now) {
    now_ = now;
    if (!news_.redis) {
        if (triedAt_ >= 0 && now_ - triedAt_ < retry) return;
        connect();
    }
    if (isListening_ && now_ - toldAt_ >= heartbeat) {
        toldAt_ = now_;
        publish(IAmHere{});
    }
    for (Connection* connection : {&commands_, &news_})
        if (!exchange(*connection)) return disconnect(connection->redis->errstr);
    if (now_ - std::max(triedAt_, answeredAt_) > silentRedis) return disconnect("it does not answer");
    for (auto i = heardAt_.begin(); i != heardAt_.end();) {
        if (answeredAt_ - i->second < silentHost) {  // while the Redis is silent, nobody else is to blame
            ++i;
            continue;
        }
        if (i->first.ends_with(me_)) log_.warning("A host of the region has fallen silent");
        forget(i->first);
        i = heardAt_.erase(i);
    }
}

// --- whose a number is

void SharedDirectory::claim(const std::string& userID, const platform::PublicKey& key, bool isKept,
                            std::function<void(Claim)> then) {
    const std::string name = "hubcapheat:number:" + userID;
    const std::string_view mine = textOf(key);
    const auto isGiven = std::make_shared<bool>(false);
    if (isKept)
        ask([isGiven](
                const redisReply& answer) { *isGiven = answer.type == REDIS_REPLY_INTEGER && answer.integer == 1; },
            "SETNX %s %b", name.c_str(), mine.data(), mine.size());
    ask(
        [key, isGiven, then = std::move(then)](const redisReply& owner) {
            if (owner.type == REDIS_REPLY_ERROR) return;  // nobody knows
            const bool isHis = owner.type == REDIS_REPLY_NIL || textOf(owner) == textOf(key);
            then(*isGiven ? Claim::given : isHis ? Claim::his : Claim::taken);
        },
        "GET %s", name.c_str());
}

// --- the other hosts

template <class Message_>
void SharedDirectory::publish(const Message_& message) {
    if (!isListening_) return;
    const platform::Bytes bytes = platform::encode<Message>(message);
    std::string packet = me_;
    packet.append(bytes.begin(), bytes.end());
    ask({}, "PUBLISH %s %b", channel_.c_str(), packet.data(), packet.size());
}

void SharedDirectory::post(const News& news) {
    Directory::post(news);
    std::visit([this](const auto& held) { publish(held); }, news);
}

/// What comes over the channel, and first the word that this host listens to it.
void SharedDirectory::hear(const redisReply& reply) {
    if (reply.type != REDIS_REPLY_ARRAY || reply.elements != 3) return;
    if (textOf(*reply.element[0]) == "message") return hear(textOf(*reply.element[2]));
    isListening_ = true;
    toldAt_ = now_ - heartbeat;
    for (auto& [host, heard] : heardAt_) heard = now_;  // they have time to say again what they have
    if (std::exchange(isAway_, false)) log_.warning("The region's Redis is back");
}

void SharedDirectory::hear(std::string_view packet) {
    const std::string sender(packet.substr(0, me_.size()));
    if (sender == me_) answeredAt_ = now_;
    if (sender.size() < me_.size() || sender == me_) return;
    packet.remove_prefix(sender.size());
    const auto message =
        platform::decode<Message>(std::span(reinterpret_cast<const uint8_t*>(packet.data()), packet.size()));
    if (!message) return log_.warning("A host of the region speaks another version");

    // After a break of either end it is a new acquaintance, since much may have been said meanwhile. What was known of
    // the old one goes when that stays silent.
    const std::string from = sender + me_;
    if (heardAt_.emplace(from, now_).second) publish(TellAll{sender});
    heardAt_[from] = now_;
    std::visit(
        [&](const auto& held) {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_same_v<Held, TellAll>) {
                if (held.host != me_) return;
                for (const News& news : own()) std::visit([this](const auto& entry) { publish(entry); }, news);
            } else if constexpr (!std::is_same_v<Held, IAmHere>) {
                apply(from, held);
            }
        },
        *message);
}

}  // namespace server
