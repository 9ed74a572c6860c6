#pragma once

namespace game {

class UserDataManager;

// What raises the pay of battles at present: the happy hours, double experience and the guild's blessing. Each of them keeps
// its word whatever else is running, so the factors multiply.
int raisedGold(const UserDataManager& player, int gold);
int raisedExp(const UserDataManager& player, int exp);

} // namespace game
