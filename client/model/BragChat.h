#pragma once

#include "client/Hook.h"
#include "client/data/Enumerations.h"

namespace game {

class CharacterInformation;
class NewItemInformation;

// Chat messages to all players about something that this player has achieved. The chat client sets these hooks.
struct BragChat {
    using Hero = Shared<CharacterInformation>;
    static inline Hook<void(Hero hero)> SendHeroPromote, SendHeroAwaken, SendHeroTranscendence;
    static inline Hook<void(Hero hero, SUMMON_TYPE way)> SendGotHero;
    static inline Hook<void(Shared<NewItemInformation> item)> SendItemMaxLevel;
};

} // namespace game
