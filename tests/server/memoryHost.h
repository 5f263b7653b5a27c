#pragma once

#include <algorithm>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "platform/network/line.h"
#include "platform/random.h"
#include "server/service.h"

/// A whole online service in memory, on a clock that the test turns: with the delay, the losses and the sudden silence
/// of real lines, and the same course at every run.
class MemoryHost : public server::Lines, public platform::Carrier {
public:
    struct Weather {
        double delay = 0.03;  ///< s, one way
        double jitter = 0;    ///< s more at most
        double loss = 0;      ///< share; what must arrive is sent again until it does
    };

    Weather weather;
    std::string down;     ///< an address where nobody answers
    uint32_t caller = 1;  ///< address of the machine that dials
    platform::Log log;
    server::Directory directory;
    server::Service service;

    /// It remembers whose each number is in a file, if that has a name.
    explicit MemoryHost(const std::string& numbers = {}) : directory(numbers), service(*this, directory, log, {}) {}

    /// Time goes by, a millisecond at a time. What is left of one waits for the next call, or the clock would run ahead
    /// of the games that turn it in smaller steps.
    void pass(double seconds) {
        for (turned_ += seconds; now_ < turned_ - 1e-6;) {
            now_ += 0.001;
            deliver();
            service.update();
        }
    }

    /// From now on the game's latest line is dead without a word, or lives again.
    void silence(bool isSilent = true) { silence(static_cast<server::LineId>(wires_.size()), isSilent); }
    void silence(server::LineId line, bool isSilent) { wires_.at(line)->isSilent = isSilent; }
    server::LineId lineCount() const { return static_cast<server::LineId>(wires_.size()); }
    size_t sentPackets = 0, sentBytes = 0;  ///< by the service
    size_t takenBytes = 0;                  ///< from all games

    // --- for the service and the games
    double now() const override { return now_; }
    uint32_t addressOf(server::LineId line) const override { return wires_.at(line)->address; }
    void send(server::LineId to, const platform::Bytes& message, server::wire::Delivery way) override {
        ++sentPackets, sentBytes += message.size();
        post(*wires_.at(to), wires_.at(to)->down, message, way);
    }
    void hangUp(server::LineId line) override { post(*wires_.at(line), wires_.at(line)->down, {}, Delivery::ordered); }
    std::unique_ptr<platform::Line> dial(const std::string& address) override {
        const server::LineId line = lineCount() + 1;
        auto& wire = wires_[line] = std::make_shared<Wire>();
        wire->address = caller;
        wire->up.heard = wire->down.heard = now_;
        if (!down.empty() && address == down) silence(line, true);
        post(*wire, wire->up, {}, Delivery::ordered);
        return std::make_unique<GameLine>(*this, wire);
    }

private:
    using Delivery = server::wire::Delivery;
    struct Packet {
        double due;
        platform::Bytes message;  // an empty one opens or ends a line
        Delivery way;
    };
    struct Way {
        std::deque<Packet> packets;  // in the order of their arrival
        double lastOrdered = 0;
        double heard = 0;  // s, the last sign of life
    };
    struct Wire {
        Way up, down;
        bool isOpen = false, isEnded = false, isSilent = false;
        uint32_t address = 0;
    };

    class GameLine : public platform::Line {
    public:
        GameLine(MemoryHost& host, std::shared_ptr<Wire> wire) : host_(host), wire_(std::move(wire)) {}
        ~GameLine() override { host_.post(*wire_, wire_->up, {}, Delivery::ordered); }
        State state() const override {
            return wire_->isEnded ? State::ended : wire_->isOpen ? State::open : State::dialling;
        }
        void send(const platform::Bytes& message, Delivery way) override {
            host_.takenBytes += message.size();
            host_.post(*wire_, wire_->up, message, way);
        }
        std::optional<Message> receive() override {
            auto& packets = wire_->down.packets;
            if (packets.empty() || packets.front().due > host_.now_) return {};
            Message message{std::move(packets.front().message), packets.front().due};
            packets.pop_front();
            if (!message.bytes.empty()) return message;
            wire_->isEnded = true;
            return {};
        }

    private:
        MemoryHost& host_;
        std::shared_ptr<Wire> wire_;
    };

    bool isLost() { return random_.fraction() < weather.loss; }

    void post(const Wire& wire, Way& way, platform::Bytes message, Delivery delivery) {
        if (delivery == Delivery::latest && (isLost() || wire.isSilent)) return;
        double due = now_ + weather.delay + weather.jitter * random_.fraction();
        if (delivery == Delivery::ordered) {
            while (isLost()) due += 2 * (weather.delay + weather.jitter);  // until its answer is missed
            if (wire.isSilent) due = never;
            due = way.lastOrdered = std::max(due, way.lastOrdered);
        }
        const auto place = std::upper_bound(way.packets.begin(), way.packets.end(), due,
                                            [](double time, const Packet& packet) { return time < packet.due; });
        way.packets.insert(place, {due, std::move(message), delivery});
    }

    /// Both ends say that they are there, even when nothing else is said. Whoever hears nothing gives the line up.
    bool isGivenUp(Wire& wire, bool isTimeForSigns) {
        for (Way* way : {&wire.up, &wire.down})
            if (isTimeForSigns && !wire.isSilent && !isLost()) way->heard = now_;
        return now_ - std::min(wire.up.heard, wire.down.heard) > server::wire::longestSilence;
    }

    void deliver() {
        constexpr double pause = 0.5;  // s between two signs of life
        const bool isTimeForSigns = now_ >= nextSigns_;
        if (isTimeForSigns) nextSigns_ += pause;
        for (size_t i = 1; i <= wires_.size(); ++i) {
            const auto line = static_cast<server::LineId>(i);
            Wire& wire = *wires_.at(line);
            if (!wire.isSilent) release(wire.up), release(wire.down);
            if (!wire.isEnded && isGivenUp(wire, isTimeForSigns)) {
                wire.isEnded = true;
                if (wire.isOpen) service.ended(line);
            }
            while (!wire.isEnded && !wire.up.packets.empty() && wire.up.packets.front().due <= now_) {
                const Packet packet = std::move(wire.up.packets.front());
                wire.up.packets.pop_front();
                if (!packet.message.empty())
                    service.received(line, packet.message);
                else if (std::exchange(wire.isOpen, true))
                    wire.isEnded = true, service.ended(line);
                else
                    service.opened(line);
            }
        }
    }

    /// What waited for a silent line to live again.
    void release(Way& way) {
        if (way.lastOrdered != never) return;
        way.lastOrdered = now_;
        for (Packet& packet : way.packets) packet.due = std::min(packet.due, now_);
    }

    static constexpr double never = 1e300;
    double now_ = 0, turned_ = 0;  // s; the second in any steps
    double nextSigns_ = 0;         // s
    platform::Random random_{7};
    std::map<server::LineId, std::shared_ptr<Wire>> wires_;
};
