#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

struct MailInformation;
struct RewardInfo;

// Returns the first reward of this kind in a mail, or null.
const RewardInfo* findScroll(const MailInformation& mail, REWARD_TYPE scroll);

// Takes the rewards of a mail with the player's choice of a hero or a job, and shows the entrance of the new hero until
// the player closes it. Returns false if the server has refused or sent no hero.
Task<bool> claimHero(Shared<MailInformation> mail, REWARD_TYPE scroll, std::string choice, SUMMON_TYPE type,
                     Ref<Object> entrance);

} // namespace game
