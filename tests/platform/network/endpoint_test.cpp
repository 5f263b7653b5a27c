#include "platform/network/wire/endpoint.h"

#include <arpa/inet.h>
#include <enet/enet.h>
#include <gtest/gtest.h>
#include <malloc.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "platform/network/socketCarrier.h"
#include "platform/random.h"

using namespace platform;

namespace {

/// A bad network between a caller and an open endpoint: it loses and delays what they send to each other.
class RoughRoad {
public:
    double delay = 0, jitter = 0, loss = 0;  // s one way; s more at most; share

    explicit RoughRoad(int port) : there_(addressOf(port)) {
        for (int& socket : sockets_) {
            socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
            const sockaddr_in any = addressOf(0);
            bind(socket, reinterpret_cast<const sockaddr*>(&any), sizeof any);
        }
    }
    ~RoughRoad() {
        for (const int socket : sockets_) close(socket);
    }
    int port() const {  // to be dialled
        sockaddr_in own{};
        socklen_t size = sizeof own;
        getsockname(sockets_[0], reinterpret_cast<sockaddr*>(&own), &size);
        return ntohs(own.sin_port);
    }
    void pass(double now) {
        for (const int side : {0, 1}) {
            uint8_t buffer[4096];
            sockaddr_in sender{};
            socklen_t size = sizeof sender;
            for (ssize_t length; (length = recvfrom(sockets_[side], buffer, sizeof buffer, 0,
                                                    reinterpret_cast<sockaddr*>(&sender), &size)) >= 0;) {
                if (side == 0) caller_ = sender;
                heads_[side].assign(buffer, buffer + sizeof(ENetProtocolHeader));
                if (random_.fraction() >= loss)
                    onTheWay_[side].emplace(now + delay + jitter * random_.fraction(), Bytes(buffer, buffer + length));
            }
            auto& packets = onTheWay_[side];
            for (; !packets.empty() && packets.begin()->first <= now; packets.erase(packets.begin())) {
                const sockaddr_in& to = side == 0 ? there_ : caller_;
                const Bytes& packet = packets.begin()->second;
                sendto(sockets_[1 - side], packet.data(), packet.size(), 0, reinterpret_cast<const sockaddr*>(&to),
                       sizeof to);
            }
        }
    }

    /// Something that the caller has never said to the endpoint; side 1: or the endpoint to him.
    void invent(int side, const void* command, size_t length) {
        Bytes datagram = heads_[side];
        const auto* bytes = static_cast<const uint8_t*>(command);
        datagram.insert(datagram.end(), bytes, bytes + length);
        onTheWay_[side].emplace(0, datagram);
    }

private:
    static sockaddr_in addressOf(int port) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_port = htons(static_cast<uint16_t>(port));
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        return address;
    }

    int sockets_[2];  // towards the caller, and towards the endpoint
    sockaddr_in there_, caller_{};
    std::multimap<double, Bytes> onTheWay_[2];  // by the time of their arrival
    Bytes heads_[2];                            // of the last datagrams: they say whose line it is
    Random random_{5};
};

/// A socket of one of this machine's neighbours: all its addresses from 127.0.0.1 on are here.
int callFrom(int neighbour) {
    const int socket = ::socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK - 1 + static_cast<uint32_t>(neighbour));
    bind(socket, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    return socket;
}

}  // namespace

TEST(EndpointTest, AMatchOfTenMinutesSurvivesABadNetwork) {
    constexpr size_t players = 3;
    constexpr double step = 0.01, match = 600;  // s
    Endpoint host({.isOpen = true}), caller({});
    std::vector<std::unique_ptr<RoughRoad>> roads;
    for (size_t i = 0; i < players; ++i) {
        roads.push_back(std::make_unique<RoughRoad>(host.port()));
        ASSERT_TRUE(caller.dial(*Endpoint::find("127.0.0.1"), roads.back()->port()));
    }
    const uint32_t start = enet_time_get();
    std::vector<Endpoint::LineId> lines;
    int ended = 0, said = 0, heard = 0;
    double oldest = 0;
    const auto look = [&](Endpoint& endpoint, double now) {
        while (const auto event = endpoint.next()) {
            if (event->kind == Endpoint::Event::Kind::opened && &endpoint == &caller) lines.push_back(event->line);
            if (event->kind == Endpoint::Event::Kind::ended) ++ended;
            if (event->kind != Endpoint::Event::Kind::received) continue;
            ++heard;
            double sent;
            MessageReader{event->message}(sent);
            oldest = std::max(oldest, now - sent);
        }
    };
    for (int i = 0; i * step < match; ++i) {
        const double now = i * step;
        enet_time_set(start + static_cast<uint32_t>(now * 1000));
        for (const auto& road : roads) {
            road->delay = 0.2, road->jitter = 0.05;
            road->loss = lines.size() == players ? 0.2 : 0;
            road->pass(now);
        }
        look(host, now), look(caller, now);
        if (i % 50 > 0) continue;
        MessageWriter writer;
        writer(now, std::array<uint8_t, 50>{});
        const Bytes message = writer.take();
        const int atOnce = i % 1000 == 50 ? 1000 : 1;  // what has waited for a stalled line comes in one moment
        for (const auto line : lines)
            for (int k = 0; k < atOnce; ++k) caller.send(line, message, wire::Delivery::ordered), ++said;
    }
    EXPECT_EQ(lines.size(), players);
    EXPECT_EQ(ended, 0);
    EXPECT_GT(heard, said - 50);
    EXPECT_LT(oldest, 6) << "news that must arrive isn't held back for long";
}

TEST(EndpointTest, WhoDoesNotListenLosesHisLine) {
    Endpoint host({.isOpen = true, .mostWaiting = 100'000}), caller({});
    caller.dial(*Endpoint::find("127.0.0.1"), host.port());
    std::optional<Endpoint::Event> news;
    for (int i = 0; i < 1000 && !news; ++i) caller.next(), news = host.next(), caller.wait(0.001);
    ASSERT_TRUE(news);
    for (int i = 0; i < 90; ++i) host.send(news->line, Bytes(800), wire::Delivery::ordered);
    EXPECT_FALSE(host.next()) << "so much may be on its way";
    for (int i = 0; i < 20; ++i) host.send(news->line, Bytes(800), wire::Delivery::ordered);
    const auto end = host.next();
    ASSERT_TRUE(end);
    EXPECT_EQ(end->kind, Endpoint::Event::Kind::ended);
    EXPECT_TRUE(host.isIdle());
}

/// The network library keeps it until the rest has come.
TEST(EndpointTest, WhatNeverBecomesWholeTakesNoRoom) {
    Endpoint host({.isOpen = true}), caller({});
    RoughRoad road(host.port());
    Endpoint::LineId lines[] = {caller.dial(*Endpoint::find("127.0.0.1"), road.port()), 0};
    Endpoint* const ends[] = {&caller, &host};
    size_t heard = 0;
    const auto look = [&] {
        road.pass(0);
        for (const int side : {0, 1})
            while (const auto event = ends[side]->next()) {
                lines[side] = event->line;
                heard += event->kind == Endpoint::Event::Kind::received;
            }
    };
    const auto used = [] {
        const auto memory = mallinfo2();
        return memory.uordblks + memory.hblkhd;
    };
    for (int i = 0; i < 1000 && !lines[1]; ++i) look(), host.wait(0.001);
    ASSERT_TRUE(lines[1]);
    for (int i = 0; i < 10; ++i) look(), host.wait(0.001);
    const size_t before = used();
    for (enet_uint16 number = 2; number < 20'000; ++number) {
        const enet_uint16 place = htons(number), one = htons(1);
        const ENetProtocolSendReliable early{{ENET_PROTOCOL_COMMAND_SEND_RELIABLE, 0, place}, 0};
        const ENetProtocolSendUnreliable pose{{ENET_PROTOCOL_COMMAND_SEND_UNRELIABLE, 1, one}, place, 0};
        const struct {
            ENetProtocolSendFragment head;
            uint8_t byte;
        } part{{{ENET_PROTOCOL_COMMAND_SEND_FRAGMENT, 1, place}, place, one, htonl(1 << 20), 0, htonl(1), 0}, 0};
        for (const int side : {0, 1}) {
            road.invent(side, &early, sizeof early);
            road.invent(side, &pose, sizeof pose);
            if (number < 100) road.invent(side, &part, sizeof part);
        }
        if (number % 20 == 0) look();
    }
    EXPECT_LT(used(), before + 500'000);
    EXPECT_EQ(heard, 0u);
    for (const int side : {0, 1}) ends[side]->send(lines[side], Bytes(5000), wire::Delivery::ordered);
    for (int i = 0; i < 1000 && heard < 2; ++i) look(), host.wait(0.001);
    EXPECT_EQ(heard, 2u) << "what is honest still comes through";
}

/// Whoever only begins to dial takes no line from others, and none for long from his neighbours.
TEST(EndpointTest, LinesOpenedHalfwayKeepNobodyOut) {
    constexpr int neighbours = 5, each = 100;
    Endpoint host({.isOpen = true, .lines = neighbours * each, .linesPerAddress = each}), caller({});
    const int ear = callFrom(1);  // hears how a call begins
    sockaddr_in here{};
    socklen_t size = sizeof here;
    getsockname(ear, reinterpret_cast<sockaddr*>(&here), &size);
    caller.dial(*Endpoint::find("127.0.0.1"), ntohs(here.sin_port));
    caller.next();
    Bytes greeting(4096);
    greeting.resize(static_cast<size_t>(recv(ear, greeting.data(), greeting.size(), 0)));
    close(ear);

    here.sin_port = htons(static_cast<uint16_t>(host.port()));
    const auto flood = [&] {
        for (int neighbour = 1; neighbour <= neighbours; ++neighbour) {
            const int mouth = callFrom(neighbour);
            for (int call = 0; call < each; ++call) {
                ++greeting[greeting.size() - 8];  // each is another one
                sendto(mouth, greeting.data(), greeting.size(), 0, reinterpret_cast<const sockaddr*>(&here), size);
                if (call % 10 == 0) host.next();
            }
            close(mouth);
        }
    };
    const auto getsIn = [&] {
        const auto line = caller.dial(*Endpoint::find("127.0.0.1"), host.port());
        std::optional<Endpoint::Event> news;
        for (int i = 0; i < 1000 && !(news && news->line == line); ++i) {
            host.next();
            news = caller.next();
            caller.wait(0.001);
        }
        return news && news->line == line && news->kind == Endpoint::Event::Kind::opened;
    };
    flood();
    for (int i = 0; i < 8; ++i) enet_time_set(enet_time_get() + 500), host.next();
    EXPECT_TRUE(getsIn());
}

TEST(EndpointTest, ACallThatWasGivenUpDoesNotEndTheNextOne) {
    Endpoint host({.isOpen = true}), caller({});
    const uint32_t here = Endpoint::find("localhost").value();
    const auto givenUp = caller.dial(here, host.port());
    caller.next();
    caller.hangUp(givenUp);
    const auto line = caller.dial(here, host.port());
    std::optional<Endpoint::Event> news;
    for (int i = 0; i < 1000 && !(news && news->line == line); ++i) {
        host.next();
        news = caller.next();
        caller.wait(0.001);
    }
    ASSERT_TRUE(news && news->line == line);
    EXPECT_EQ(news->kind, Endpoint::Event::Kind::opened);
}

/// The host sleeps until its player has given up the line and dials again.
TEST(SocketCarrierTest, TheLastWordsToALostLineDoNotEndTheNextOne) {
    Endpoint host({.isOpen = true});
    SocketCarrier carrier;
    const auto isOpened = [&](const Line& line) {
        for (int i = 0; i < 3000 && line.state() == Line::State::dialling; ++i) host.next(), host.wait(0.001);
        return line.state() == Line::State::open;
    };
    const std::string place = "127.0.0.1:" + std::to_string(host.port());
    auto line = carrier.dial(place);
    ASSERT_TRUE(isOpened(*line));
    enet_time_set(enet_time_get() + 1000 * (wire::longestSilence + 1));
    while (line->state() == Line::State::open) std::this_thread::yield();
    line = carrier.dial(place);
    EXPECT_TRUE(isOpened(*line));
}
