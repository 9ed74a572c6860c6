// Reads answers into records. A newer server may send heroes, items, runes, grinders and costumes that the tables of
// this client lack. They are left out, so that no other code has to expect them.
#include "client/data/GameDataTable.h"
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Log.h"
#include "engine/store/Json.h"

namespace game {

template <class T>
static bool lacksRow(const ClassInfo& kind, const void* record) {
    return kind.isA(registered<T>) && !GameDataTable::Instance().Knows(*static_cast<const T*>(record));
}

// Whether the record is a hero without any data: some servers write {} for an empty slot.
static bool isNobody(const ClassInfo& kind, const void* record) {
    if (!kind.isA(registered<CharacterInformation>)) return false;
    const auto& hero = *static_cast<const CharacterInformation*>(record);
    return hero.vnum == 0 && hero.id == 0;
}

// Whether the tables know the hero, item, rune, grinder or costume. Also removes an unknown costume from a hero.
static bool hasRow(const ClassInfo& kind, void* record) {
    if (kind.isA(registered<CharacterInformation>)) {
        auto& hero = *static_cast<CharacterInformation*>(record);
        if (hero.cnum != 0 && !GameDataTable::Instance().Knows(CostumeInformation{hero.cnum})) hero.cnum = 0;
    }
    return !lacksRow<CharacterInformation>(kind, record) && !lacksRow<CostumeInformation>(kind, record) &&
           !lacksRow<NewItemInformation>(kind, record) && !lacksRow<RuneInformation>(kind, record) &&
           !lacksRow<GrinderInformation>(kind, record);
}

static std::string described(const ClassInfo& kind, const void* record) {
    if (kind.isA(registered<CharacterInformation>))
        return format("hero {0}", static_cast<const CharacterInformation*>(record)->vnum);
    if (kind.isA(registered<CostumeInformation>))
        return format("costume {0}", static_cast<const CostumeInformation*>(record)->cnum);
    return format("{0} {1}", kind.name(), static_cast<const BaseInformation*>(record)->id);
}

bool UserDataManagerNetwork::ReadAnswer(const NetworkResponse& res, const Type& type, void* into) {
    std::string unknown;
    const auto accepts = [&](const ClassInfo& kind, void* record) {
        if (isNobody(kind, record)) return false;
        const bool isKnown = hasRow(kind, record);
        if (!isKnown) unknown += (unknown.empty() ? "" : ", ") + described(kind, record);
        return isKnown;
    };
    auto habits = NetworkResponse::Habits();
    habits.accepts = accepts;
    try {
        detail::readJson(res.jsonString, type, into, habits);
    } catch (const Error&) {
        log::exception("Unreadable answer " + res.jsonString);
        return false;
    }
    if (!unknown.empty()) log::warning("The tables lack what an answer contains: {0}", unknown);
    return true;
}

void UserDataManagerNetwork::LogMissing(const std::string& act, const ClassInfo& kind, const void* answer,
                                        const void* member) {
    for (auto& field : kind.fields())
        if (field.in(answer) == member) log::error("The answer to {0} lacks \"{1}\"", act, field.name.text());
}

} // namespace game
