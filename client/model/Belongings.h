#pragma once

#include <algorithm>
#include <vector>

#include "client/model/UserDataManager.h"
#include "engine/base/Format.h"

// Functions that change the player's heroes, items and runes. They keep two rules: an item or a rune is in the slot of
// at most one hero, and parties and favourites name only heroes that the player has.
namespace game {

// These return null for an unknown id. During a visit to another player, heroes, items and runes are those of the host.
Shared<CharacterInformation> ownHero(int64_t id);
Shared<NewItemInformation> ownItem(int64_t id);
Shared<RuneInformation> ownRune(int64_t id);
Shared<GrinderInformation> ownGrinder(int64_t id);
std::vector<Shared<CharacterInformation>> ownHeroes();
bool ownsCostume(const UserDataManager& player, int costume);
bool isCostumeSold(int costume); // whether the shop offers it now

// Returns the objects that a request consumes. Throws if one is missing, listed twice or the target itself, so call it
// before the request changes anything.
template <class T>
std::vector<Shared<T>> findMaterials(const ById<T>& owned, const std::vector<int64_t>& ids, int64_t target = 0) {
    std::vector<Shared<T>> materials;
    for (int64_t id : ids) {
        auto& material = owned->at(id);
        if (id == target) throw ArgumentError(format("{0} is a material of itself", id));
        if (std::find(materials.begin(), materials.end(), material) != materials.end())
            throw ArgumentError(format("The material {0} is listed twice", id));
        materials.push_back(material);
    }
    return materials;
}

// These remove an object if the player has it. A removed hero leaves its items and runes to the player.
void removeHero(UserDataManager& player, int64_t id);
void removeItem(UserDataManager& player, int64_t id);
void removeRune(UserDataManager& player, int64_t id);
void removeHeroes(UserDataManager& player, const std::vector<int64_t>& ids);
void removeItems(UserDataManager& player, const std::vector<int64_t>& ids);
void removeRunes(UserDataManager& player, const std::vector<int64_t>& ids);

void takeOff(UserDataManager& player, NewItemInformation& item);
void takeOff(UserDataManager& player, RuneInformation& rune);
// Marks an item or a rune as worn by the hero, and as not new. The caller puts it into the hero's slot.
void putOn(NewItemInformation& item, int64_t hero);
void putOn(RuneInformation& rune, int64_t hero);

// Replaces a hero's id in parties, in favourites, in the items and runes that he wears, and as the player's champion.
void renameHero(UserDataManager& player, int64_t from, int64_t to);

// Replaces a hero by his new form, for example the awakened one. The new form gets his items and runes, and takes his
// place in parties and favourites even if it has another id.
void replaceHero(UserDataManager& player, const CharacterInformation& old, const Shared<CharacterInformation>& hero);

} // namespace game
