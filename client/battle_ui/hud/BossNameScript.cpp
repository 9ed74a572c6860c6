#include "client/battle_ui/hud/BossNameScript.h"

#include "client/battle/Units.h"
#include "client/data/Heroes.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void BossNameScript::onStarted() {
    if (boss) return;
    eachUnit(names::Monster, [&](PlayerController& unit) {
        if (unit.Boss && !unit.IsDead()) boss = unit;
    });
    const std::string name = boss ? localized(boss->characterInfo->NAME) : "???";
    setText(label, name);
    with(Name, [&](WorldText& text) { text.text = name; });
    for (const auto& star : Stars) setShown(star, false);
}

REGISTER(BossNameScript, Component) { FIELDS(Name, label, Stars); }

} // namespace game
