#include "client/items/equipment/HeroItemStatScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "client/heroes/StatLines.h"
#include "client/items/ItemSetText.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/NewItemInformation.h"
#include "engine/base/Format.h"
#include "engine/core/Object.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr float shortestShot = 2; // metres; a hero with a shorter range fights hand to hand

void HeroItemStatScript::Initialize(const CharacterInformation& info, const CharacterStatInfo& stat,
                                    const CharacterStatInfo* newStat) {
    if (stats && newStat) stats->Compare(stat, *newStat);
    else if (stats) stats->ShowOver(stat, *info.PureSTAT());

    std::vector<ITEM_SET> worn;
    const auto& items = *user().newItemInfo;
    for (int64_t id : {info.itemSlot0, info.itemSlot1, info.itemSlot2, info.itemSlot3, info.itemSlot4, info.itemSlot5})
        if (const auto item = id ? items.valueOr(id, nullptr) : nullptr) worn.push_back(item->set_type);
    const auto bonuses = GameDataTable::Instance().GetItemSetCompletes(worn);
    for (size_t i = 0; i < setLabels.size(); i++) {
        setShown(setLabels[i], i < bonuses.size());
        if (i >= bonuses.size()) continue;
        const CItemSetInfo& set = *bonuses[i];
        const auto percent = [](float share) { return static_cast<int>(share * 100); };
        const bool triesTwice = set.SetType == ITEM_SET::SetIgnoreDef && stat.AtkRange < shortestShot;
        setText(setLabels[i],
                format(memberText<"Text_Inv_Item_">(set.SetType),
                       triesTwice ? meleeIgnoreDefChance(set) : percent(set.Value1), percent(set.Value2)));
    }
}

REGISTER(HeroItemStatScript, Component) { FIELDS(stats, setLabels); }

} // namespace game
