/*
 * Puts a seal around another line: the constructor sends this end's half, and receive() closes the
 * seal with the other's. From then on messages are wrapped and unwrapped; those sent earlier wait
 * in early_.
 */
#include "platform/network/sealedLine.h"

namespace platform {

SealedLine::SealedLine(std::unique_ptr<Line> open) : line_(std::move(open)) {
    line_->send(seal_.half(), wire::Delivery::ordered);
}

Line::State SealedLine::state() const {
    const State state = line_->state();
    // Whoever waits for State::open must keep calling receive(), which alone closes the seal.
    return state == State::open && !seal_.isClosed() ? State::dialling : state;
}

void SealedLine::send(const Bytes& message, wire::Delivery delivery) {
    if (seal_.isClosed())
        line_->send(seal_.wrap(message, delivery), delivery);
    else
        early_.emplace_back(message, delivery);
}

std::optional<Line::Message> SealedLine::receive() {
    while (auto message = line_->receive()) {
        if (seal_.isClosed()) {
            auto bytes = seal_.unwrap(message->bytes);
            // A message that can't be unwrapped is dropped, and the next one is tried.
            if (bytes) return Message{std::move(*bytes), message->arrived};
        } else if (seal_.close(message->bytes)) {
            // The seal is closed by now, so send() wraps these instead of queueing them again.
            for (const auto& [said, delivery] : std::exchange(early_, {})) send(said, delivery);
        }
    }
    return {};
}

}  // namespace platform
