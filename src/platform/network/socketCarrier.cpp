#include "platform/network/socketCarrier.h"

#include <charconv>
#include <chrono>
#include <deque>

#include "platform/network/wire/endpoint.h"

namespace platform {

namespace {

constexpr std::chrono::milliseconds pause(3);  // between two looks at what the game wants to send
constexpr double farewell = 0.5;               // s at most, for the last messages of a game that ends
constexpr size_t mostWaiting = 20'000;         // messages; a scene that loads for minutes has lost its line

struct Place {
    std::string name;
    int port = wire::defaultPort;
};

Place placeOf(const std::string& address) {
    const size_t colon = address.rfind(':');
    if (colon == std::string::npos) return {address};
    Place place{address.substr(0, colon)};
    std::from_chars(address.data() + colon + 1, address.data() + address.size(), place.port);
    return place;
}

}  // namespace

/// What the game and the thread know of one line.
struct SocketCarrier::Wire {
    struct Packet {
        Bytes message;
        wire::Delivery delivery;
    };

    const Place place;
    std::mutex mutex{};
    Line::State state = Line::State::dialling;
    bool isGivenUp = false;  // the game has hung up
    std::vector<Packet> outbox{};
    std::deque<Line::Message> inbox{};
};

class SocketCarrier::SocketLine : public Line {
public:
    explicit SocketLine(std::shared_ptr<Wire> wire) : wire_(std::move(wire)) {}
    ~SocketLine() override {
        const std::lock_guard lock(wire_->mutex);
        wire_->isGivenUp = true;
    }

    State state() const override {
        const std::lock_guard lock(wire_->mutex);
        return wire_->inbox.empty() ? wire_->state : State::open;  // the last words may say why it ended
    }
    void send(const Bytes& message, wire::Delivery delivery) override {
        const std::lock_guard lock(wire_->mutex);
        if (wire_->state != State::ended) wire_->outbox.push_back({message, delivery});
    }
    std::optional<Message> receive() override {
        const std::lock_guard lock(wire_->mutex);
        if (wire_->inbox.empty()) return {};
        Message message = std::move(wire_->inbox.front());
        wire_->inbox.pop_front();
        return message;
    }

private:
    std::shared_ptr<Wire> wire_;
};

SocketCarrier::SocketCarrier() : thread_([this](const std::stop_token& stop) { work(stop); }) {}

SocketCarrier::~SocketCarrier() = default;

double SocketCarrier::now() const {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

std::unique_ptr<Line> SocketCarrier::dial(const std::string& address) {
    auto wire = std::make_shared<Wire>(placeOf(address));
    {
        const std::lock_guard lock(mutex_);
        newWires_.push_back(wire);
    }
    dialled_.notify_one();
    return std::make_unique<SocketLine>(std::move(wire));
}

// --- the thread

/// Moves messages between the wires and the sockets, which only this thread touches. Each wire has a socket of its own:
/// the service's last words to a line that was lost would end the next one.
class SocketCarrier::Worker {
public:
    explicit Worker(const SocketCarrier& carrier) : carrier_(carrier) {}

    bool isIdle() const { return calls_.empty(); }

    void dial(const std::shared_ptr<Wire>& wire) {
        auto endpoint = std::make_unique<Endpoint>(Endpoint::Options{.lines = 1});
        const auto address = endpoint->stands() ? Endpoint::find(wire->place.name) : std::nullopt;
        const Endpoint::LineId line = address ? endpoint->dial(*address, wire->place.port) : 0;
        if (line) return calls_.push_back({wire, std::move(endpoint), line});
        const std::lock_guard lock(wire->mutex);
        wire->state = Line::State::ended;
    }

    void send(bool isLast) {
        for (const auto& [wire, endpoint, line] : calls_) {
            const std::lock_guard lock(wire->mutex);
            if (wire->state == Line::State::open)
                for (const Wire::Packet& packet : std::exchange(wire->outbox, {}))
                    endpoint->send(line, packet.message, packet.delivery);
            if (wire->state == Line::State::ended) continue;
            if (!isLast && !wire->isGivenUp && wire->inbox.size() <= mostWaiting) continue;
            wire->state = Line::State::ended;
            endpoint->hangUp(line);
        }
    }

    void receive() {
        for (const auto& [wire, endpoint, line] : calls_)
            while (auto event = endpoint->next()) {
                const std::lock_guard lock(wire->mutex);
                if (wire->state == Line::State::ended) continue;  // it only waits for what was sent to arrive
                if (event->kind == Endpoint::Event::Kind::received)
                    wire->inbox.push_back({std::move(event->message), carrier_.now()});
                else
                    wire->state = event->kind == Endpoint::Event::Kind::opened ? Line::State::open : Line::State::ended;
            }
        std::erase_if(calls_, [](const Call& call) { return call.endpoint->isIdle(); });
    }

private:
    struct Call {
        std::shared_ptr<Wire> wire;
        std::unique_ptr<Endpoint> endpoint;
        Endpoint::LineId line;
    };

    const SocketCarrier& carrier_;
    std::vector<Call> calls_;
};

void SocketCarrier::work(const std::stop_token& stop) {
    const auto rest = [] { std::this_thread::sleep_for(pause); };
    Worker worker(*this);
    while (!stop.stop_requested()) {
        std::vector<std::shared_ptr<Wire>> newWires;
        {
            std::unique_lock lock(mutex_);
            if (worker.isIdle()) dialled_.wait(lock, stop, [this] { return !newWires_.empty(); });
            newWires.swap(newWires_);
        }
        for (const auto& wire : newWires) worker.dial(wire);
        worker.send(false);
        worker.receive();
        if (!worker.isIdle()) rest();
    }
    worker.send(true);
    for (const double end = now() + farewell; !worker.isIdle() && now() < end; rest()) worker.receive();
}

}  // namespace platform
