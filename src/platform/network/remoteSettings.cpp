/*
 * Asks every region of the service for one JSON object of settings and reads typed values out of
 * it. fetch() opens the lines and sends the question; receive() must then be called again and
 * again until a settings notice comes or time runs out, and finish() closes the lines and gives
 * the answer. What arrives is stored, so that a later question that nobody answers falls back on
 * it.
 */
#include "platform/network/remoteSettings.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/engine.h"

namespace platform {

namespace {

constexpr double patience = 5;  // s
constexpr char lastSettings[] = "remoteSettings";

template <class T>
T read(const std::string& json, std::string_view key, T fallback) {
    // The last argument turns exceptions off: broken or empty text becomes a discarded value,
    // which is no object, and so leads to the fallback.
    const auto all = nlohmann::json::parse(json, nullptr, false);
    const auto found = all.is_object() ? all.find(key) : all.end();
    if (found == all.end()) return fallback;
    // Nothing is converted: where a whole number is wanted, 2.5 or "3" gives the fallback.
    if (const auto* held = found->template get_ptr<const T*>()) return *held;
    return fallback;
}

/// To every region at once: whichever answers first will do, so that one that is down closes the online mode for
/// nobody.
class LineToAll : public Line {
public:
    LineToAll(Network& network, const std::vector<ServiceRegion>& regions) {
        for (const ServiceRegion& region : regions) lines_.push_back(network.dial(region.address));
    }
    State state() const override {
        const bool allEnded =
            std::all_of(lines_.begin(), lines_.end(), [](const auto& line) { return line->state() == State::ended; });
        return allEnded ? State::ended : State::open;
    }
    void send(const Bytes& message, wire::Delivery way) override {
        for (const auto& line : lines_) line->send(message, way);
    }
    std::optional<Message> receive() override {
        // One message a call; regions earlier in the list are heard first.
        for (const auto& line : lines_)
            if (auto message = line->receive()) return message;
        return {};
    }

private:
    std::vector<std::unique_ptr<Line>> lines_;
};

}  // namespace

bool RemoteSettings::Fetched::flag(std::string_view key, bool fallback) const {
    return read(json, key, fallback);
}
int RemoteSettings::Fetched::number(std::string_view key, int fallback) const {
    // The JSON library holds whole numbers as int64_t, and get_ptr() wants the held type, so an
    // int can't be asked for directly.
    return static_cast<int>(read<int64_t>(json, key, fallback));
}
std::string RemoteSettings::Fetched::text(std::string_view key, std::string_view fallback) const {
    return read(json, key, std::string(fallback));
}

Answer<RemoteSettings::Fetched> RemoteSettings::fetch() {
    if (network_.regions.empty()) return Fetched{own.empty() ? Origin::builtIn : Origin::remote, own};
    // While a question is open, further calls share its answer. Once finish() has dropped the
    // line, the next call asks anew.
    if (!line_) {
        answer_ = {};
        line_ = std::make_unique<LineToAll>(network_, network_.regions);
        asked_ = network_.carrier().now();
        line_->send(encode<wire::Request>(wire::AskSettings{}), wire::Delivery::ordered);
    }
    return answer_;
}

void RemoteSettings::receive() {
    if (!line_) return;
    while (const auto message = line_->receive()) {
        const auto notice = decode<wire::Notice>(message->bytes);
        const auto* settings = notice ? std::get_if<wire::Settings>(&*notice) : nullptr;
        if (!settings) continue;
        network_.engine().store.set(lastSettings, settings->json);
        // Must return here: finish() destroys line_, which the loop would otherwise use again.
        return finish({Origin::remote, settings->json});
    }
    // Comes after the loop, so that an answer already here counts even if the line has ended
    // since. Asked at 10 s, it gives up at 15 s.
    if (line_->state() != Line::State::ended && network_.carrier().now() - asked_ < patience) return;
    const std::string last = network_.engine().store.getText(lastSettings);
    finish({last.empty() ? Origin::builtIn : Origin::cached, last});
}

void RemoteSettings::finish(Fetched fetched) {
    line_.reset();
    answer_.give(std::move(fetched));
}

}  // namespace platform
