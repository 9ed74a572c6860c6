#include "client/battle_ui/SignDial.h"

#include <utility>

#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"
#include "client/presentation/UtilScene.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/widgets/Sprite.h"

namespace game {

void showOnDial(Object& dial, const UnitSign& sign) {
    static const Color colors[] = {themeColor("threat"), themeColor("golden"), themeColor("ready")}; // by meaning
    static constexpr Color announced{1, 0.35f, 0.18f, 1}, carried{1, 0.82f, 0.25f, 1};
    const bool isStatus = !sign.icon.starts_with("icon.");
    const bool isCarried = sign.struck == names::Player; // a hero has the bomb that a foe has announced in red
    Sprite* part = nullptr;
    for (const auto& [name, isUsed] : {std::pair("Icon", !isStatus), std::pair("Status", isStatus)}) {
        if (!UtilFunctions::GetChildComponentByName(&dial, name, part)) continue;
        part->object().show(isUsed);
        if (isUsed) part->name = sign.icon;
    }
    if (UtilFunctions::GetChildComponentByName(&dial, "Gauge", part)) {
        part->color = isCarried ? carried : colors[static_cast<size_t>(sign.meaning)];
        part->fill = clamp01(sign.ready.value_or(1));
    }
    if (Object* burst = UtilFunctions::FindChild(&dial, "Burst"))
        burst->show(sign.meaning == UnitSign::Meaning::Danger);
    if (UtilFunctions::GetChildComponentByName(&dial, "Flash", part)) part->color = isCarried ? carried : announced;
}

} // namespace game
