#pragma once

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

#include "platform/math.h"
#include "platform/value.h"

/// How values travel between machines. A message is a struct that names its fields once, for both ways:
///
///     struct JoinNamed {
///         std::string room;
///         void fields(auto&& each) { each(room); }
///     };
///
/// and a `std::variant` of such structs is a language: encode() and decode() carry any of its messages.
namespace platform {

using Bytes = std::vector<uint8_t>;

template <class T>
concept HasFields = requires(T& value) {
    value.fields([](auto&...) {});
};

/// Makes the variant hold its alternative of that number and shows it to `visit`; false where there is none.
template <class Variant, class Visit>
bool holdNumber(Variant& variant, size_t number, Visit&& visit) {
    return [&]<size_t... I>(std::index_sequence<I...>) {
        return ((number == I && (visit(variant.template emplace<I>()), true)) || ...);
    }
    (std::make_index_sequence<std::variant_size_v<Variant>>{});
}

/// Puts values into bytes. Small whole numbers take one byte.
class MessageWriter {
public:
    template <class... T>
    void operator()(const T&... values) {
        (write(values), ...);
    }
    template <class... T>
    void within(const Within&, const T&... values) {
        (*this)(values...);
    }
    Bytes take() { return std::move(bytes_); }

private:
    void write(bool value) { bytes_.push_back(value); }
    void write(uint8_t value) { bytes_.push_back(value); }
    void write(int value);
    void write(float value) { writePlain(std::bit_cast<uint32_t>(value)); }
    void write(double value) { writePlain(std::bit_cast<uint64_t>(value)); }
    void write(const std::string& text) { writeBlock(text); }
    void write(const Bytes& bytes) { writeBlock(bytes); }
    void write(const vec3& v) { (*this)(v.x, v.y, v.z); }
    void write(const quat& q) { (*this)(q.x, q.y, q.z, q.w); }
    void write(const Value& value);
    template <size_t size>
    void write(const std::array<uint8_t, size>& block) {
        bytes_.insert(bytes_.end(), block.begin(), block.end());
    }
    template <class T>
    void write(const std::vector<T>& list) {
        writeCount(list.size());
        for (const T& entry : list) write(entry);
    }
    template <class T>
    void write(const std::map<std::string, T>& table) {
        writeCount(table.size());
        for (const auto& [key, entry] : table) (*this)(key, entry);
    }
    template <class T>
    requires std::is_enum_v<T>
    void write(T value) { bytes_.push_back(static_cast<uint8_t>(value)); }
    template <HasFields T>
    void write(const T& message) {
        const_cast<T&>(message).fields(*this);  // one list of fields serves both ways; this one only looks
    }

    void writeCount(size_t count);
    template <class Block>
    void writeBlock(const Block& block) {
        writeCount(block.size());
        bytes_.insert(bytes_.end(), block.begin(), block.end());
    }
    template <class Word>
    void writePlain(Word word) {
        for (size_t i = 0; i < sizeof word; ++i) bytes_.push_back(static_cast<uint8_t>(word >> 8 * i));
    }

    Bytes bytes_;
};

/// Takes values out of bytes that a stranger may have made up. It never looks past the end; after the first thing that
/// does not fit, everything reads as empty and isWhole() is false.
class MessageReader {
public:
    static constexpr size_t longestBlock = 1024;  ///< bytes of a text
    static constexpr size_t longestList = 256;    ///< entries

    explicit MessageReader(std::span<const uint8_t> bytes) : bytes_(bytes) {}

    template <class... T>
    void operator()(T&... values) {
        (read(values), ...);
    }
    /// The same, and it fails where one of them lies beyond the bounds.
    template <class... T>
    void within(const Within& bounds, T&... values) {
        (*this)(values...);
        if (!(bounds.holds(values) && ...)) fail();
    }
    /// Everything was read, nothing is left, nothing was wrong.
    bool isWhole() const { return !failed_ && bytes_.empty(); }
    void fail() { failed_ = true, bytes_ = {}; }

private:
    void read(bool& value);
    void read(uint8_t& value) { value = readPlain<uint8_t>(); }
    void read(int& value);
    void read(float& value) { value = finite(std::bit_cast<float>(readPlain<uint32_t>())); }
    void read(double& value) { value = finite(std::bit_cast<double>(readPlain<uint64_t>())); }
    void read(std::string& text) { takeBlock(text); }
    void read(Bytes& bytes) { takeBlock(bytes); }
    void read(vec3& v) { (*this)(v.x, v.y, v.z); }
    void read(quat& q) { (*this)(q.x, q.y, q.z, q.w); }
    void read(Value& value);
    template <size_t size>
    void read(std::array<uint8_t, size>& block) {
        const auto source = readBlock(size);
        block = {};
        std::copy(source.begin(), source.end(), block.begin());
    }
    template <class T>
    void read(std::vector<T>& list) {
        list.clear();
        for (size_t left = readCount(longestList); left > 0 && !failed_; --left) read(list.emplace_back());
    }
    template <class T>
    void read(std::map<std::string, T>& table) {
        table.clear();
        for (size_t left = readCount(longestList); left > 0 && !failed_; --left) {
            std::string key;
            read(key);
            read(table[key]);
        }
    }
    template <class T>
    requires std::is_enum_v<T>
    void read(T& value) {  // an enum that travels ends with `count`
        const auto number = readPlain<uint8_t>();
        if (number >= static_cast<uint8_t>(T::count)) return value = T{}, fail();
        value = static_cast<T>(number);
    }
    template <HasFields T>
    void read(T& message) {
        message.fields(*this);
    }

    size_t readCount(size_t atMost);
    std::span<const uint8_t> readBlock(size_t size);  // shorter than asked for only when it failed
    template <class Block>
    void takeBlock(Block& block) {
        const auto source = readBlock(readCount(longestBlock));
        block.assign(source.begin(), source.end());
    }
    template <class Word>
    Word readPlain() {
        const auto source = readBlock(sizeof(Word));
        Word word = 0;
        for (size_t i = 0; i < source.size(); ++i) word = static_cast<Word>(word | Word{source[i]} << 8 * i);
        return word;
    }
    template <class Number>
    Number finite(Number number) {
        if (std::isfinite(number)) return number;
        fail();
        return 0;
    }

    std::span<const uint8_t> bytes_;
    bool failed_ = false;
};

/// A message of a language as bytes: its place in the variant, then its fields.
template <class Language>
Bytes encode(const Language& message) {
    MessageWriter writer;
    writer(static_cast<uint8_t>(message.index()));
    std::visit([&](const auto& held) { writer(held); }, message);
    return writer.take();
}

/// None for anything that is not exactly one whole message of the language.
template <class Language>
std::optional<Language> decode(std::span<const uint8_t> bytes) {
    if (bytes.empty()) return {};
    MessageReader reader(bytes.subspan(1));
    std::optional<Language> message(std::in_place);
    if (!holdNumber(*message, bytes[0], reader) || !reader.isWhole()) message.reset();
    return message;
}

}  // namespace platform
