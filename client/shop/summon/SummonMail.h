#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

struct MailInformation;
struct RewardInfo;

// The first reward of this kind in a mail, or null.
const RewardInfo* findScroll(const MailInformation& mail, REWARD_TYPE scroll);

// Takes a mail whose scroll needs a choice, and shows the hero who comes until the player has seen him. False: the server
// has refused, or there was no hero.
Task<bool> claimHero(Shared<MailInformation> mail, REWARD_TYPE scroll, std::string choice, SUMMON_TYPE type,
                     Ref<Object> entrance);

} // namespace game
