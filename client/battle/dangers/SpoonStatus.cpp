// Somebody has run off with all spoons: without one nobody is healed.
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
                                  .sign = StatusKind::Neither, // soup needs a spoon, and cures nobody of it
                                  .reach = StatusKind::Enemies,
                                  .icon = 11,
                                  .body = "effects/status/NotHeal",
                                  .resistance = StatusKind::Avoids,
                                  .modifier = &noSoup,
                                  .unhealedWords = "Text_Battle_NoSpoon",
                                  .endsWithCaster = true}});

} // namespace game
