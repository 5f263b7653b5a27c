/*
 * Packs a list of texts into one string and unpacks it again. joinTexts writes a base64 header,
 * made of a mark byte and one length byte per text, then a bar and the texts run together.
 * splitTexts decodes the header and cuts the rest up by those lengths. They count UTF-8
 * characters, not bytes, so both directions must count alike.
 */
#include "platform/store/textList.h"

namespace platform {

namespace {

constexpr const char* base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string toBase64(std::string_view bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        unsigned group = 0;
        for (size_t j = 0; j < 3; ++j)
            group = group << 8 | (i + j < bytes.size() ? static_cast<unsigned char>(bytes[i + j]) : 0);
        // n bytes need n + 1 digits, the rest of the four is padding: the single byte 3 gives
        // "Aw==".
        for (size_t j = 0; j < 4; ++j) text += i + j <= bytes.size() ? base64Digits[group >> (18 - 6 * j) & 63] : '=';
    }
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    while (text.ends_with('=')) text.remove_suffix(1);
    std::string bytes;
    unsigned group = 0, bits = 0;
    for (char c : text) {
        const size_t digit = std::string_view(base64Digits).find(c);
        if (digit == std::string_view::npos) return {};
        group = group << 6 | static_cast<unsigned>(digit);
        bits += 6;
        // Fewer than eight bits wait in group for the next digit; what is left at the end is
        // padding and is dropped.
        if (bits < 8) continue;
        bits -= 8;
        bytes += static_cast<char>(group >> bits & 255);
    }
    return bytes;
}

bool startsCharacter(char c) {
    return (static_cast<unsigned char>(c) & 0xC0) != 0x80;
}

size_t countCharacters(std::string_view utf8) {
    size_t count = 0;
    for (char c : utf8) count += startsCharacter(c);
    return count;
}

/// Cuts the first `count` characters off `utf8`; none when there are fewer.
std::optional<std::string> takeCharacters(std::string_view& utf8, size_t count) {
    // The loop runs on after count reaches zero, over continuation bytes, so that the last
    // character is taken whole.
    size_t end = 0;
    while (end < utf8.size() && (count > 0 || !startsCharacter(utf8[end]))) count -= startsCharacter(utf8[end++]);
    if (count > 0) return {};
    std::string taken(utf8.substr(0, end));
    utf8.remove_prefix(end);
    return taken;
}

constexpr char textListMark = 3;  // first byte of the header of a text list
// A length has to fit into one header byte.
constexpr size_t longestEntry = 255;

}  // namespace

std::optional<std::string> joinTexts(const std::vector<std::string>& texts) {
    std::string header(1, textListMark), joined;
    for (const std::string& text : texts) {
        const size_t length = countCharacters(text);
        if (length > longestEntry) return {};
        header += static_cast<char>(length);
        joined += text;
    }
    // {"ab", "é"} has the header bytes 3, 2, 1 and becomes "AwIB|abé".
    return toBase64(header) + "|" + joined;
}

std::optional<std::vector<std::string>> splitTexts(std::string_view stored) {
    // Base64 has no bar, so the first one ends the header and later ones belong to the texts.
    const size_t bar = stored.find('|');
    if (bar == std::string_view::npos) return {};
    const auto header = fromBase64(stored.substr(0, bar));
    if (!header || header->empty() || header->front() != textListMark) return {};
    std::string_view joined = stored.substr(bar + 1);
    std::vector<std::string> texts;
    for (size_t i = 1; i < header->size(); ++i) {
        auto entry = takeCharacters(joined, static_cast<unsigned char>((*header)[i]));
        if (!entry) return {};
        texts.push_back(std::move(*entry));
    }
    if (!joined.empty()) return {};
    return texts;
}

}  // namespace platform
