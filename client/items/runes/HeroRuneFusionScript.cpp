#include "client/items/runes/HeroRuneFusionScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Runes.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/RuneSlot.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

static const RuneInformation& runeOf(const BaseInformation& record) {
    return dynamic_cast<const RuneInformation&>(record);
}

Shared<BaseInformation> HeroRuneFusionScript::Find(int64_t id) const { return ownRune(id); }
int HeroRuneFusionScript::NeededExp(const BaseInformation& target, int level) const {
    return GameDataTable::Instance().GetRuneMaxExp(runeOf(target).grade, level);
}
int HeroRuneFusionScript::PriceFor(const BaseInformation& target) const { return runeOf(target).BUILD_PRICE(); }
std::string HeroRuneFusionScript::NameOfBetter(const BaseInformation& thing, const BaseInformation& target) const {
    const RuneInformation &rune = runeOf(thing), &improved = runeOf(target);
    return rune.grade > improved.grade || rune.level > improved.level ? rune.RUNE_NAME() : "";
}

// Returns whether the rune's main stat grows with its level. Some main stats only grow with the grade.
static bool growsWithLevels(const RuneInformation& rune) {
    return rune.main_stat != RUNE_STAT::NONE &&
           GameDataTable::Instance().GetRuneStatInfo(rune.main_stat, false)->Highest(rune.grade) > 0;
}

std::vector<std::string> HeroRuneFusionScript::Gains(const BaseInformation& target, int level) const {
    std::vector<RUNE_ENHANCEMENT_TYPE> gains;
    for (int next = target.level + 1; next <= level; next++) {
        const auto row = GameDataTable::Instance().GetRuneBuildData(runeOf(target).grade, next);
        for (const auto gain : {row->Main, row->Option1, row->Option2, row->Option3, row->Option4})
            if (gain != RUNE_ENHANCEMENT_TYPE::NONE && !std::ranges::count(gains, gain)) gains.push_back(gain);
    }
    std::ranges::sort(gains);
    std::vector<std::string> keys;
    for (const auto gain : gains)
        keys.push_back(gain == RUNE_ENHANCEMENT_TYPE::MainAdd && !growsWithLevels(runeOf(target))
                           ? "Text_Rune_MainTraitStays"
                           : "Text_Rune_RUNESTAT_LEVELUP_" + enumText(gain));
    return keys;
}

void HeroRuneFusionScript::Mark(int64_t id, bool on) {
    if (runeScript && runeScript->Inventory()) runeScript->Inventory()->SelectItem(id, on);
}
void HeroRuneFusionScript::ShowMaterial(const Shared<BaseInformation>& thing) {
    const Ref<RuneSlot> card = runeScript ? runeScript->MaterialInfo : nullptr;
    setShown(card, thing != nullptr);
    if (!card || !thing) return;
    restartTweens(card->object());
    card->Initialize(thing);
}

Task<> HeroRuneFusionScript::RequestEnhancement(int64_t target, std::vector<int64_t> materials) {
    co_await user().items().EnhanceRune(target, materials);
}

void HeroRuneFusionScript::Improved(const Shared<BaseInformation>&) {
    if (!runeScript) return;
    runeScript->RefreshEquippedSlots();
    runeScript->RefreshInventory(false);
}

REGISTER(HeroRuneFusionScript, EnhancementScript) { FIELDS(runeScript); }

} // namespace game
