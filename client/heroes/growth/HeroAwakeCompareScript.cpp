/*
 * Puts two forms of a hero side by side, as cards and as a comparison of their stats. Without both
 * heroes nothing changes.
 */
#include "client/heroes/growth/HeroAwakeCompareScript.h"

#include "client/data/Heroes.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void HeroAwakeCompareScript::Initialize(const Shared<CharacterInformation>& baseInfo,
                                        const Shared<CharacterInformation>& resultInfo) {
    if (!baseInfo || !resultInfo) return;
    const bool isSecond = resultInfo->proto()->Awaken == 2;
    setText(title, localized(isSecond ? "Text_HeroAwake_Second" : "Text_HeroAwake_First"));
    // Overwrites the six item slots of resultInfo itself, not of a copy. This has to come before
    // the cards and STAT() are used, so that the difference in stats comes from the form and not
    // from the equipment.
    for (size_t i = 0; i < 6; i++) *resultInfo->itemSlots()[i] = *baseInfo->itemSlots()[i];
    with(baseSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(baseInfo)); });
    with(resultSlot, [&](HeroSlot& card) { card.Initialize(Shared<BaseInformation>(resultInfo)); });
    if (stats) stats->Compare(*baseInfo->STAT(), *resultInfo->STAT());
}

void HeroAwakeCompareScript::OnClose() { object().hide(); }

REGISTER(HeroAwakeCompareScript, Component) {
    FIELDS(baseSlot, resultSlot, title, stats);
    OPERATIONS(OnClose);
}

} // namespace game
