// Statuses that monsters of the Old Toll Ruins give to heroes. Ticket: the hero stands in a waiting line. Sneeze: he
// can only sneeze. Echo: his skills cost health. Robbed: he can't use skills.
#include "client/battle/PlayerController.h"
#include "client/battle/statuses/StatusKind.h"
#include "engine/base/Number.h"

namespace game {

// These must stay above the table `toll`, since statics of one file are initialized in order and
// the table copies their values.
static const EffectType TICKET = addMember<EffectType>("Ticket"), SNEEZE = addMember<EffectType>("Sneeze"),
                        ECHO = addMember<EffectType>("Echo"), ROBBED = addMember<EffectType>("Robbed");

// The price of a skill under Echo. It depends on the hero's full health, not on what he has left:
// with a maximum of 800 and an amount of 0.05, he pays 40 even if he is nearly dead.
static int ofFullHealth(const PlayerController& unit, float amount) {
    return share(unit.characterInfo->HPMaximum, amount);
}

// Sneeze is the only one of the four without `endsWithCaster`, so it is not tied to the life of
// the monster that gave it. Echo doesn't stop skills, because a hero must be able to cast in order
// to pay. The motion "Look" of Ticket is also the state to which WaitingLine::Walk() returns a
// hero who has reached his place, so change both together.
static const StatusKinds toll({{.type = TICKET,
                                .lasts = true,
                                .icon = 50,
                                .body = "effects/status/Ticket",
                                .resistance = StatusKind::Avoids,
                                .stopsSkills = true,
                                .control = 6,
                                .motion = "Look",
                                .endsWithCaster = true},
                               {.type = SNEEZE,
                                .lasts = true,
                                .icon = 51,
                                .body = "effects/status/Sneeze",
                                .resistance = StatusKind::Avoids,
                                .stopsSkills = true,
                                .control = 6,
                                .motion = "Sneeze"},
                               {.type = ECHO,
                                .lasts = true,
                                .icon = 52,
                                .resistance = StatusKind::Avoids,
                                .price = ofFullHealth,
                                .priceWords = "Text_Battle_Echoed",
                                .endsWithCaster = true},
                               {.type = ROBBED,
                                .lasts = true,
                                .icon = 53,
                                .resistance = StatusKind::Avoids,
                                .stopsSkills = true,
                                .forbidsSkills = true,
                                .endsWithCaster = true}});

} // namespace game
