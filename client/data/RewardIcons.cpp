#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

std::string GameDataTable::GetRewardIconPath(REWARD_TYPE reward_type, const std::string& reward_value_0, const std::string& reward_value_1, bool bMail) const { throw NotImplementedError("GameDataTable::GetRewardIconPath"); }
int GameDataTable::GetRewardAmount(REWARD_TYPE reward_type, const std::string& reward_value_0, const std::string& reward_value_1) const { throw NotImplementedError("GameDataTable::GetRewardAmount"); }

} // namespace game
