/*
 * Writes and reads the texts of the party. A member travels as ten fields, each led by "!", which
 * blockOf writes and readMember takes back; both walk the table of numbers, so its order is part
 * of the format. The readers split a message, check its first word and return nothing when a field
 * is missing or malformed, whereas numbers out of range are only pulled into it by sound().
 */
#include "online/partyMessages.h"

#include <algorithm>
#include <charconv>

namespace game::party {

namespace {

// The userID, the name and the eight entries of numbers; it has to change together with that
// table.
constexpr size_t fieldsOfMember = 10;

/// The numbers of a member, in the order in which they travel.
constexpr int playerValue::*numbers[] = {
    &playerValue::mpRank,     &playerValue::rarity,     &playerValue::number,        &playerValue::rarityChar,
    &playerValue::numberChar, &playerValue::charSkinID, &playerValue::upgradeNumber, &playerValue::colorID};

std::string blockOf(const Member& member) {
    // cleanName takes "!" out of the name, which would otherwise shift all fields after it.
    std::string block = '!' + member.userID + '!' + cleanName(member.value.name);
    for (const auto number : numbers) block += '!' + std::to_string(member.value.*number);
    return block;
}

/// A member from the ten fields that begin there.
std::optional<Member> readMember(const std::vector<std::string>& fields, size_t from) {
    if (fields.size() < from + fieldsOfMember || fields[from].empty()) return {};
    Member member{fields[from], {}};
    member.value.name = fields[from + 1];
    for (size_t i = 0; i < std::size(numbers); ++i) {
        const std::string& text = fields[from + 2 + i];
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), member.value.*numbers[i]);
        // The whole field has to be a number: "12x" would give 12, but reading stops before its
        // end, so the member is refused.
        if (error != std::errc() || end != text.data() + text.size()) return {};
    }
    member.value = sound(std::move(member.value));
    return member;
}

}  // namespace

std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    // With <= a separator at the end yields one more, empty part: "a!" gives "a" and "". An empty
    // text gives one empty part, so callers may read fields[0] unchecked.
    for (size_t from = 0; from <= text.size();) {
        const size_t end = std::min(text.find(separator, from), text.size());
        parts.emplace_back(text.substr(from, end - from));
        from = end + 1;
    }
    return parts;
}

std::string invitation() {
    return "invite";
}
std::string acceptance(const Member& me) {
    return "accept" + blockOf(me);
}
std::string order(std::string_view word, std::string_view argument) {
    return std::string(word) + '!' + std::string(argument);
}

std::string update(const std::vector<Member>& members) {
    std::string text = "updateParty";
    // A "#" stands between two members and "@" after the last, each as a field of its own.
    for (const Member& member : members) text += (&member == &members.front() ? "" : "!#") + blockOf(member);
    return text + "!@";
}

std::optional<Member> readAcceptance(std::string_view message) {
    const auto fields = split(message, '!');
    if (fields[0] != "accept") return {};
    return readMember(fields, 1);
}

std::optional<std::vector<Member>> readUpdate(std::string_view message) {
    const auto fields = split(message, '!');
    if (fields[0] != "updateParty") return {};
    std::vector<Member> members;
    // Each step is eleven fields, ten of the member and the mark behind them. A list that reaches
    // mostPlayers without "@" is refused whole.
    for (size_t from = 1; members.size() < mostPlayers; from += fieldsOfMember + 1) {
        const auto member = readMember(fields, from);
        if (!member || fields.size() <= from + fieldsOfMember) return {};
        members.push_back(*member);
        const std::string& after = fields[from + fieldsOfMember];
        if (after == "@") return members;
        if (after != "#") return {};
    }
    return {};
}

}  // namespace game::party
