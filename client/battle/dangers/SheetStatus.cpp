// The status "Sheet": the unit stands helpless under a wet sheet until a friend comes and pulls it off.
#include "client/battle/statuses/StatusKind.h"

namespace game {

static const StatusKinds sheet({{.type = addMember<EffectType>("Sheet"),
                                 .lasts = true,
                                 .icon = 40,
                                 .body = "effects/status/Sheet",
                                 .isReflected = true,
                                 .stopsSkills = true,
                                 .control = 6,
                                 .motion = "Groggy01",
                                 .endsByFriend = true}});

} // namespace game
