#pragma once

#include <algorithm>
#include <string>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Registered.h"
#include "engine/widgets/Localization.h"

namespace game {

// An enumeration whose members are shown to players. "./play tables" reports members without a text, except NONE.
struct MemberTexts : Registered<MemberTexts> {
    MemberTexts(const char* beginning, const EnumTable& members) : beginning(beginning), members(members) {}
    const char* beginning; // prefix of the localisation keys, such as "Text_Difficulty_"
    const EnumTable& members;
};

template <size_t N>
struct KeyBeginning {
    consteval KeyBeginning(const char (&from)[N]) { std::copy_n(from, N, text); }
    char text[N];
};
template <KeyBeginning beginning, NamedEnum T>
inline const MemberTexts memberTexts(beginning.text, enumTable<T>());

// Returns the localised text of a member. For example, memberText<"Text_Difficulty_">(DUNGEON_DIFFICULTY::HARD) looks
// up the key Text_Difficulty_HARD.
template <KeyBeginning beginning, NamedEnum T, class... Values>
std::string memberText(T member, const Values&... values) {
    return localized(memberTexts<beginning, T>.beginning + enumText(member), values...);
}

} // namespace game
