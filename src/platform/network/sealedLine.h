#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "platform/network/line.h"
#include "platform/network/wire/seal.h"

namespace platform {

/// A line on which nobody but the service at its other end can listen or speak. What is said before that end has given
/// its half of the seal waits for it.
class SealedLine : public Line {
public:
    explicit SealedLine(std::unique_ptr<Line> open);

    State state() const override;  ///< open from the first call of receive() on that finds the other half
    void send(const Bytes& message, wire::Delivery delivery) override;
    std::optional<Message> receive() override;
    const std::string& name() const { return seal_.line(); }  ///< the same at both ends, and of no other line

private:
    Seal seal_{Seal::End::game};
    std::unique_ptr<Line> line_;
    std::vector<std::pair<Bytes, wire::Delivery>> early_;
};

}  // namespace platform
