#include "platform/network/remoteSettings.h"

#include <nlohmann/json.hpp>

#include "platform/engine.h"

namespace platform {

namespace {

constexpr double patience = 5;  // s
constexpr char lastSettings[] = "remoteSettings";

template <class T>
T read(const std::string& json, std::string_view key, T fallback) {
    const auto all = nlohmann::json::parse(json, nullptr, false);
    const auto found = all.is_object() ? all.find(key) : all.end();
    if (found == all.end()) return fallback;
    if (const auto* held = found->template get_ptr<const T*>()) return *held;
    return fallback;
}

}  // namespace

bool RemoteSettings::Fetched::flag(std::string_view key, bool fallback) const {
    return read(json, key, fallback);
}
int RemoteSettings::Fetched::number(std::string_view key, int fallback) const {
    return static_cast<int>(read<int64_t>(json, key, fallback));
}
std::string RemoteSettings::Fetched::text(std::string_view key, std::string_view fallback) const {
    return read(json, key, std::string(fallback));
}

Answer<RemoteSettings::Fetched> RemoteSettings::fetch() {
    if (network_.regions.empty()) return Fetched{own.empty() ? Origin::builtIn : Origin::remote, own};
    if (!line_) {
        answer_ = {};
        line_ = network_.carrier().dial(network_.regions.front().address);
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
        return finish({Origin::remote, settings->json});
    }
    if (line_->state() != Line::State::ended && network_.carrier().now() - asked_ < patience) return;
    const std::string last = network_.engine().store.getText(lastSettings);
    finish({last.empty() ? Origin::builtIn : Origin::cached, last});
}

void RemoteSettings::finish(Fetched fetched) {
    line_.reset();
    answer_.give(std::move(fetched));
}

}  // namespace platform
