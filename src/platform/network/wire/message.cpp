/*
 * Writes and reads the values whose form takes more than a line: signed numbers, counts, blocks
 * and Value. The reader mirrors the writer step by step, so a change to one needs the same in the
 * other. A failure empties what is left to read, and callers find it in isWhole() at the end.
 */
#include "platform/network/wire/message.h"

namespace platform {

/// Seven bits a byte; the sign goes into the lowest bit, so that small negative numbers stay short too.
void MessageWriter::write(int value) {
    // 0, -1, 1, -2 become 0, 1, 2, 3; so -64 to 63 fit into one byte.
    const auto bits = static_cast<uint32_t>(value);
    writeCount((bits << 1) ^ (value < 0 ? ~0u : 0u));
}

void MessageWriter::writeCount(size_t count) {
    // The high bit says that more follows: 300 becomes 0xAC 0x02.
    for (; count >= 0x80; count >>= 7) bytes_.push_back(static_cast<uint8_t>(count | 0x80));
    bytes_.push_back(static_cast<uint8_t>(count));
}

void MessageWriter::write(const Value& value) {
    bytes_.push_back(static_cast<uint8_t>(value.index()));
    std::visit(
        [&](const auto& held) {
            if constexpr (!std::is_same_v<std::decay_t<decltype(held)>, std::monostate>) write(held);
        },
        value);
}

std::span<const uint8_t> MessageReader::readBlock(size_t size) {
    // fail() has emptied bytes_ by the time it is returned, so the caller gets an empty block.
    if (size > bytes_.size()) return fail(), bytes_;
    const auto block = bytes_.first(size);
    bytes_ = bytes_.subspan(size);
    return block;
}

size_t MessageReader::readCount(size_t atMost) {
    uint64_t count = 0;
    // Five bytes are enough for 32 bits; a sixth is never read.
    for (int shift = 0; shift < 35; shift += 7) {
        const auto byte = readPlain<uint8_t>();
        count |= uint64_t{byte & 0x7Fu} << shift;
        if (byte & 0x80) continue;
        if (count > atMost) break;
        return count;
    }
    fail();
    return 0;
}

void MessageReader::read(bool& value) {
    const auto byte = readPlain<uint8_t>();
    value = byte == 1;
    if (byte > 1) fail();
}

void MessageReader::read(int& value) {
    const auto bits = static_cast<uint32_t>(readCount(0xFFFFFFFFu));
    value = static_cast<int>((bits >> 1) ^ (bits & 1 ? ~0u : 0u));
}

void MessageReader::read(Value& value) {
    // The number is the index that write() took from the variant, so the order of Value's
    // alternatives is part of the format.
    const bool known = holdNumber(value, readPlain<uint8_t>(), [this](auto& held) {
        if constexpr (!std::is_same_v<std::decay_t<decltype(held)>, std::monostate>) read(held);
    });
    if (!known) fail();
}

}  // namespace platform
