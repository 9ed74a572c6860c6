#pragma once

#include <algorithm>
#include <string>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Registered.h"
#include "engine/widgets/Localization.h"

namespace game {

// An enumeration of which the game shows the members: each but NONE needs a text. The check of the tables looks for them.
struct MemberTexts : Registered<MemberTexts> {
    MemberTexts(const char* beginning, const EnumTable& members) : beginning(beginning), members(members) {}
    const char* beginning; // of the keys
    const EnumTable& members;
};

template <size_t N>
struct KeyBeginning {
    consteval KeyBeginning(const char (&from)[N]) { std::copy_n(from, N, text); }
    char text[N];
};
template <KeyBeginning beginning, NamedEnum T>
inline const MemberTexts memberTexts(beginning.text, enumTable<T>());

// The text of a member: memberText<"Text_Difficulty_">(DUNGEON_DIFFICULTY::HARD) is that of Text_Difficulty_HARD.
template <KeyBeginning beginning, NamedEnum T, class... Values>
std::string memberText(T member, const Values&... values) {
    return localized(memberTexts<beginning, T>.beginning + enumText(member), values...);
}

} // namespace game
