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

// Takes a hero from a mail, and shows him in a copy of the screen `entrance`. `choice` is a vnum for a SELECT_SCROLL,
// and a job for a JOB_SCROLL. Returns false if the server sends no hero.
Task<bool> claimHero(Shared<MailInformation> mail, REWARD_TYPE scroll, std::string choice, SUMMON_TYPE type,
                     Ref<Object> entrance);

} // namespace game
