#pragma once

namespace game {

class UserDataManager;

// These return `gold` or `exp` of a battle with the bonuses that run now: happy hours, double experience and the
// guild's blessing. Bonuses multiply, so that each gives the percentage that it promises, whatever else is running.
int raisedGold(const UserDataManager& player, int gold);
int raisedExp(const UserDataManager& player, int exp);

} // namespace game
