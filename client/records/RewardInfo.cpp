/*
 * Registers the reward type and its five text values as fields.
 */
#include "client/records/RewardInfo.h"

#include "engine/core/Class.h"

namespace game {

RECORD(RewardInfo) { FIELDS(reward, value0, value1, value2, value3, value4); }

} // namespace game
