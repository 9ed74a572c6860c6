// The status "Spoonless": nobody can heal the unit, since a thief has stolen its spoon.
#include "client/battle/statuses/Modifier.h"
#include "client/battle/statuses/StatusKind.h"

namespace game {

static const EffectType SPOONLESS = addMember<EffectType>("Spoonless");

namespace {
struct NoSoup : Modifier {
    int HealAmount(PlayerController&, int) override { return 0; }
};
} // namespace
static const Shared<Modifier> noSoup = make<NoSoup>();

static const StatusKinds spoons({{.type = SPOONLESS,
                                  .lasts = true,
                                  .sign = StatusKind::Neither, // not Bad, so that no cure ends it
                                  .reach = StatusKind::Enemies,
                                  .icon = 11,
                                  .body = "effects/status/NotHeal",
                                  .resistance = StatusKind::Avoids,
                                  .modifier = &noSoup,
                                  .unhealedWords = "Text_Battle_NoSpoon",
                                  .endsWithCaster = true}});

} // namespace game
