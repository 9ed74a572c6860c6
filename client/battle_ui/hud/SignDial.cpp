#include "client/battle_ui/hud/SignDial.h"

#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/units/StoryFight.h"
#include "client/presentation/UtilScene.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"

namespace game {

bool isHandExplained() { return !isNewUpTo(1, 2) || PlayerPrefsScript::GetInt(StoredKeys::Saw("Danger_Stop")) != 0; }

// Returns the colour of the sign's gauge and of the burst behind it.
static Color colorOf(const UnitSign& sign) {
    // In the order of UnitSign::Meaning.
    static const Color colors[] = {themeColor("threat"), themeColor("golden"), themeColor("ready")};
    static const Color answered = themeColor("answered");
    const auto meaning = sign.IsForbidden() ? UnitSign::Meaning::Danger : sign.meaning;
    return sign.isBeingStopped ? answered : colors[static_cast<size_t>(meaning)];
}

// Shows the shape behind the dial: a burst for an announced attack, a plate for something carried, such as a bomb.
static void showShape(Object& dial, const UnitSign& sign) {
    const bool isDanger = sign.meaning == UnitSign::Meaning::Danger;
    for (const auto& [name, isUsed] :
         {std::pair("Burst", isDanger && !sign.isCarried), std::pair("Plate", sign.isCarried)})
        if (Object* shape = UtilFunctions::FindChild(&dial, name)) shape->show(isUsed);
    static const Color onHero = themeColor("carried"), onFoe = themeColor("golden");
    Sprite* paint = nullptr;
    for (const char* name : {"Flash", "Burst"})
        if (UtilFunctions::GetChildComponentByName(&dial, name, paint)) paint->color = colorOf(sign);
    if (sign.isCarried && UtilFunctions::GetChildComponentByName(&dial, "Paint", paint))
        paint->color = sign.ThreatensHeroes() ? onHero : onFoe;
}

void showOnDial(Object& dial, const UnitSign& sign) {
    Sprite* part = nullptr;
    const bool isStatus = sign.IsStatus() && !sign.isBeingStopped;
    for (const auto& [name, isUsed] : {std::pair("Icon", !isStatus), std::pair("Status", isStatus)}) {
        if (!UtilFunctions::GetChildComponentByName(&dial, name, part)) continue;
        part->object().show(isUsed);
        if (isUsed) part->name = sign.isBeingStopped ? "icon.check" : sign.icon;
        // The finger of "icon.hand" points to the lower right. Turned, it points down at the unit.
        part->transform().setLocalRotation(Quaternion::euler(0, 0, sign.isForFinger ? -45 : 0));
        if (!isStatus) part->color = sign.IsRank() && !sign.IsForbidden() ? themeColor("golden") : Color();
    }
    if (UtilFunctions::GetChildComponentByName(&dial, "Gauge", part)) {
        part->color = sign.isCarried ? Color() : colorOf(sign);
        part->fill = clamp01(sign.ready.value_or(1));
    }
    showShape(dial, sign);
    if (Object* times = UtilFunctions::FindChild(&dial, "Times")) {
        times->show(sign.times > 1);
        times->component<Label>()->text = format("x{0}", sign.times);
    }
    if (Object* bar = UtilFunctions::FindChild(&dial, "Forbidden")) bar->show(sign.IsForbidden());
    if (Object* hand = UtilFunctions::FindChild(&dial, "Stop"))
        hand->show(sign.canBeStopped && !sign.isBeingStopped && isHandExplained());
}

} // namespace game
