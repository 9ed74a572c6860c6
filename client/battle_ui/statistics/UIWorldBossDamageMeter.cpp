#include "client/battle_ui/statistics/UIWorldBossDamageMeter.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/battle_ui/statistics/UIDamageMeterHeroInfo.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void UIWorldBossDamageMeter::Init(const std::vector<Shared<Party>>& parties, int maxIndex) {
    Battle* battle = Battle::Current();
    if (battle) battle->remindHero.clear();
    if (!baseHeroMeter || !grid) return;
    const auto* own = UserDataManager::Instance ? user().charInfo.get() : nullptr;
    for (const auto& party : parties) {
        for (int slot = 0; party && slot < maxIndex; slot++) {
            const int64_t id = party->Get(slot);
            if (id == 0) continue;
            if (battle) battle->remindHero.insert(id);
            const auto* hero = own ? own->find(id) : nullptr;
            if (!hero || dicDamageMeter.contains(id)) continue;
            auto* row = grid->addChild(baseHeroMeter->object()).component<UIDamageMeterHeroInfo>();
            const auto kind = GameDataTable::Instance().GetHeroInfo((*hero)->vnum);
            row->Init((*hero)->FACE(), kind ? kind->Prop : PROPERTY_TYPE::None, (*hero)->level);
            dicDamageMeter.set(id, row);
        }
    }
    baseHeroMeter->object().hide();
    grid->RepositionLater();
}

static float shareOf(int damage, int64_t total) {
    return total > 0 ? static_cast<float>(static_cast<double>(damage) / static_cast<double>(total)) : 0;
}

void UIWorldBossDamageMeter::UpdateDamageMeter(int64_t hero, int64_t total, int damage) {
    if (auto* row = dicDamageMeter.find(hero)) (*row)->UpdateDPS(shareOf(damage, total), damage);

    std::vector<std::pair<int64_t, UIDamageMeterHeroInfo*>> rows;
    for (const auto& [id, row] : dicDamageMeter) rows.emplace_back(id, &*row);
    // Living heroes who have done damage come first, because only half of the rows can be seen at once.
    std::ranges::stable_sort(rows, std::ranges::greater(), [](const auto& row) {
        return std::pair(!row.second->bDie && row.second->damage > 0, row.second->damage);
    });
    for (int place = 0; auto& [id, row] : rows) {
        if (id != hero) row->UpdateDieHeroDPS(shareOf(row->damage, total));
        row->object().setSiblingIndex(place++);
    }
    with(grid, [](Grid& rows) { rows.RepositionLater(); });
}

void UIWorldBossDamageMeter::Refresh(int64_t hero, bool isFriend, int64_t total) {
    const auto* report = BattleReportTableScript::Instance();
    if (const auto row = report ? report->GetBattleInfo(hero, isFriend) : nullptr)
        UpdateDamageMeter(hero, total, row->Damage + row->DamageDot);
}

void UIWorldBossDamageMeter::DieHero(int64_t hero) {
    if (auto* row = dicDamageMeter.find(hero)) {
        (*row)->bDie = true;
        setShown((*row)->disabelSprite, true);
    }
}

REGISTER(UIWorldBossDamageMeter, Component) { FIELDS(baseHeroMeter, grid); }

} // namespace game
