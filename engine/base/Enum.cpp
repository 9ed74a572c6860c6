#include "engine/base/Enum.h"

#include <algorithm>
#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace engine {

// Reads the members from the declaration of an enumeration. Their values can be calculated from numbers and earlier
// members, for example with | and <<.
class EnumDeclaration {
public:
    EnumDeclaration(std::string_view text, std::vector<EnumTable::Member>& members) : rest(text), members(members) {
        int64_t next = 0;
        for (skipBlanks(); !rest.empty(); next++) {
            std::string name(word());
            if (name.empty()) fail();
            if (take("=")) next = bitwiseOr();
            members.push_back({std::move(name), static_cast<int32_t>(next)});
            if (!take(",") && !rest.empty()) fail();
        }
    }

private:
    int64_t bitwiseOr() {
        int64_t value = shifted();
        while (take("|")) value |= shifted();
        return value;
    }
    int64_t shifted() {
        int64_t value = sum();
        while (take("<<")) value <<= sum();
        return value;
    }
    int64_t sum() {
        int64_t value = operand();
        for (;;) {
            if (take("+")) value += operand();
            else if (take("-")) value -= operand();
            else return value;
        }
    }
    int64_t operand() {
        if (take("-")) return -operand();
        if (take("~")) return ~operand();
        if (take("(")) {
            int64_t value = bitwiseOr();
            if (!take(")")) fail();
            return value;
        }
        std::string_view name = word();
        if (name.empty()) fail();
        if (name[0] >= '0' && name[0] <= '9') return number(name);
        for (auto& member : members)
            if (member.name == name) return member.value;
        fail();
    }
    int64_t number(std::string_view digits) {
        int base = digits.starts_with("0x") || digits.starts_with("0X") ? 16 : 10;
        if (base == 16) digits.remove_prefix(2);
        int64_t value = 0;
        auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
        if (error != std::errc() || end != digits.data() + digits.size()) fail();
        return value;
    }

    std::string_view word() {
        size_t length = 0;
        while (length < rest.size() && isWordCharacter(rest[length])) length++;
        std::string_view found = rest.substr(0, length);
        rest.remove_prefix(length);
        skipBlanks();
        return found;
    }
    static bool isWordCharacter(char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_' || (c & 0x80);
    }
    bool take(std::string_view sign) {
        if (!rest.starts_with(sign)) return false;
        rest.remove_prefix(sign.size());
        skipBlanks();
        return true;
    }
    void skipBlanks() { rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n"), rest.size())); }
    [[noreturn]] void fail() const {
        throw ArgumentError("The declaration of an enumeration cannot be read at \"" + std::string(rest) + "\"");
    }

    std::string_view rest;
    std::vector<EnumTable::Member>& members;
};

static int compareIgnoringCase(std::string_view a, std::string_view b) {
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; };
    for (size_t i = 0; i < a.size() && i < b.size(); i++)
        if (int difference = lower(a[i]) - lower(b[i])) return difference;
    return a.size() < b.size() ? -1 : a.size() > b.size();
}

EnumTable::EnumTable(const char* name, const char* declaration) : name_(name) {
    EnumDeclaration(declaration, members_);
    sort();
}

int32_t EnumTable::add(std::string_view name) {
    if (auto value = exact(name)) return *value;
    uint32_t hash = 2166136261;
    for (unsigned char c : name) hash = (hash ^ c) * 16777619;
    const auto value = static_cast<int32_t>((hash & 0x3FFFFFFF) | 0x40000000);
    if (const Member* other = find(value))
        throw ArgumentError(format("{0}: \"{1}\" has the same value as \"{2}\"", name_, name, other->name));
    members_.push_back({std::string(name), value});
    sort();
    return value;
}

void EnumTable::sort() {
    std::stable_sort(members_.begin(), members_.end(), [](auto& a, auto& b) { return a.value < b.value; });
    byName.resize(members_.size());
    for (size_t i = 0; i < byName.size(); i++) byName[i] = static_cast<uint16_t>(i);
    std::stable_sort(byName.begin(), byName.end(), [this](uint16_t a, uint16_t b) {
        return compareIgnoringCase(members_[a].name, members_[b].name) < 0;
    });
}

const EnumTable::Member* EnumTable::find(int32_t value) const {
    auto at = std::ranges::lower_bound(members_, value, {}, &Member::value);
    return at != members_.end() && at->value == value ? &*at : nullptr;
}

std::string EnumTable::nameOf(int32_t value) const {
    const Member* member = find(value);
    return member ? member->name : std::to_string(value);
}

bool EnumTable::has(int32_t value) const { return find(value) != nullptr; }

// Returns the first entry of byName that has this name in any letter case, or the position where it would stand. If
// names differ only in letter case, the member with the lowest value comes first.
std::vector<uint16_t>::const_iterator EnumTable::firstLike(std::string_view name) const {
    return std::lower_bound(byName.begin(), byName.end(), name, [this](uint16_t index, std::string_view wanted) {
        return compareIgnoringCase(members_[index].name, wanted) < 0;
    });
}

std::optional<int32_t> EnumTable::exact(std::string_view name) const {
    for (auto at = firstLike(name); at != byName.end() && equalsIgnoringCase(members_[*at].name, name); ++at)
        if (members_[*at].name == name) return members_[*at].value;
    return std::nullopt;
}

std::optional<int32_t> EnumTable::ignoringCase(std::string_view name) const {
    auto at = firstLike(name);
    if (at == byName.end() || !equalsIgnoringCase(members_[*at].name, name)) return std::nullopt;
    return members_[*at].value;
}

std::optional<int32_t> EnumTable::nameOrNumber(std::string_view text) const {
    if (auto value = ignoringCase(text)) return value;
    auto number = tryInt64(text);
    if (!number || *number != static_cast<int32_t>(*number)) return std::nullopt;
    return static_cast<int32_t>(*number);
}

} // namespace engine
