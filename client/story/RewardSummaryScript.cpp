#include "client/story/RewardSummaryScript.h"

namespace game {

void RewardSummaryScript::Initialize() {}
void RewardSummaryScript::ActiveShow(bool) {}
void RewardSummaryScript::CalculatValue() {}

REGISTER(RewardSummaryScript, Component) {}

} // namespace game
