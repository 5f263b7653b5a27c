#pragma once

#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "platform/network/line.h"

namespace platform {

/// Lines over the real network. A thread of its own keeps them alive while a scene loads, and notes when things arrive.
class SocketCarrier : public Carrier {
public:
    SocketCarrier();
    ~SocketCarrier() override;  ///< what was sent before still leaves

    std::unique_ptr<Line> dial(const std::string& address) override;
    double now() const override;

private:
    struct Wire;
    class SocketLine;
    class Worker;
    void work(const std::stop_token& stop);

    std::mutex mutex_;
    std::condition_variable_any dialled_;
    std::vector<std::shared_ptr<Wire>> newWires_;  // which the thread hasn't taken yet
    std::jthread thread_;                          // last, so that it ends first
};

}  // namespace platform
