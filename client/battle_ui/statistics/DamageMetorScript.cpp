/*
 * Runs the developers' table of damage and healing. Initialize gives each hero a MemberInfos entry
 * and binds entry i to row i of both Slots and SlotDots. While the table is open, DamageUpdate
 * calls Refresh again and again, which copies numbers from BattleReportTableScript into the rows,
 * adds them up and then has the rows show their shares. MetorType decides whether a pass handles
 * damage or healing.
 */
#include "client/battle_ui/statistics/DamageMetorScript.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"

namespace game {

void DamageMetorScript::onStarted() {
    // Initialize may already have been called from outside, and a second run would reset MetorType
    // and the rows.
    if (!bInit) Initialize();
}

void DamageMetorScript::Initialize() {
    // Outside DevMode the whole object is removed, and bInit stays false.
    if (!ServerInfo::Current().DevMode) {
        object().hide();
        object().destroy();
        return;
    }
    object().show();
    setShown(Button, true);
    MemberInfos.clear();
    MetorType = BattleReportTableScript::ReportType::DAMAGE;
    const Battle* battle = Battle::Current();
    // Without heroes the rows stay uninitialized, and Refresh skips them.
    if (!battle || battle->Players().empty()) {
        log::error("Initialzie Error -> Player.Length 0!!");
        return;
    }
    // Heroes whose Id is 0 get 1, 2 and so on instead, so that they don't all share one id. Ids of
    // 0, 57 and 0 become 1, 57 and 2.
    int64_t nameless = 0;
    for (const auto& hero : battle->Players()) {
        const PlayerController* unit = unitOf(hero.get());
        if (!unit || !unit->characterInfo) continue;
        const CharacterStatInfo& info = *unit->characterInfo;
        AddData(info.Id != 0 ? info.Id : ++nameless, info.No, unit->Friend || info.scenarioHero);
    }

    // The total uses number 0, so its label reads "0. Total", and the heroes below are numbered
    // from 1.
    with(TotalSlot, [](DamageMetorSlotScript& total) {
        total.object().show();
        total.Initialize(0, PROPERTY_TYPE::None, "Total");
    });
    for (const auto* rows : {&Slots, &SlotDots}) {
        // Rows beyond the number of heroes are hidden, and heroes beyond the number of rows get
        // none.
        for (size_t i = 0; i < rows->size(); i++) {
            const bool isUsed = i < MemberInfos.size();
            setShown((*rows)[i], isUsed);
            if (isUsed) (*rows)[i]->Initialize(static_cast<int>(i) + 1, MemberInfos[i]);
        }
    }
    bInit = true;
}

void DamageMetorScript::AddData(int64_t id, int64_t vnum, bool bFriendOrScenario) {
    DamagemetorInfo info{.id = id, .vnum = vnum, .bFriendOrScenario = bFriendOrScenario};
    // If the hero isn't found, the entry is still added, with an empty name and the default
    // HeorType, so the row keeps its id for the lookups in Refresh.
    if (const auto hero = GameDataTable::Instance().GetHeroInfo(static_cast<int>(vnum))) {
        info.name = hero->NAME();
        info.HeorType = hero->Prop;
    }
    MemberInfos.push_back(info);
}

// The choice depends on the label's text; other texts leave the type as it is. An open table
// follows at its next refresh.
void DamageMetorScript::SetMetorType(Label* name) {
    if (name->text == "Damage") MetorType = BattleReportTableScript::ReportType::DAMAGE;
    else if (name->text == "Heal") MetorType = BattleReportTableScript::ReportType::HEAL;
}

void DamageMetorScript::OnOpen() {
    // Returning while the table is shown keeps a second DamageUpdate loop from starting beside the
    // first.
    if (!DataTabelObject || DataTabelObject->isShown()) return;
    DataTabelObject->show();
    start(DamageUpdate());
}

void DamageMetorScript::OnClose() {
    setShown(DataTabelObject, false);
    // DamageUpdate never ends by itself, so closing has to stop it.
    stopTasks();
}

Task<> DamageMetorScript::DamageUpdate() {
    for (;;) {
        Refresh();
        co_await seconds(0.1);
    }
}

// Works in two passes, because a row's share needs the total of all rows: first the numbers are
// stored in the rows and summed, then each row is drawn.
void DamageMetorScript::Refresh() {
    auto* report = BattleReportTableScript::Instance();
    const Battle* battle = Battle::Current();
    if (!report || !battle) return;
    const bool isHealing = MetorType == BattleReportTableScript::ReportType::HEAL;
    const float time = battle->PlayTime();
    int total = 0, perSecond = 0;
    // Skips empty references and rows that never got a hero.
    const auto each = [](const std::vector<Ref<DamageMetorSlotScript>>& rows, auto&& f) {
        for (const auto& row : rows)
            if (row && row->bInit) f(*row);
    };
    each(Slots, [&](DamageMetorSlotScript& row) {
        const auto& hero = row.DamageInfo;
        const auto info = report->GetBattleInfo(hero.id, hero.bFriendOrScenario, true, time);
        if (!info) return;
        (isHealing ? row.Heal : row.Damage) = isHealing ? info->Heal : info->Damage;
        (isHealing ? row.HPS : row.DPS) = isHealing ? info->Hps : info->Dps;
        total += isHealing ? info->Heal : info->Damage;
        perSecond += isHealing ? info->Hps : info->Dps;
    });
    // Damage over time comes on top of the direct damage in Slots and counts toward the same
    // total. It has no healing counterpart, so these rows are left alone in that mode.
    if (!isHealing)
        each(SlotDots, [&](DamageMetorSlotScript& row) {
            const auto& hero = row.DamageInfo;
            const auto info = report->GetBattleInfo_DOT(hero.id, hero.bFriendOrScenario, true, time);
            if (!info) return;
            total += row.Damage = info->DamageDot;
            perSecond += row.DPS = info->DpsDot;
        });

    with(TotalSlot, [&](DamageMetorSlotScript& row) { row.DataUpdate(total, perSecond, total != 0 ? 100.0f : 0.0f); });
    // A percentage from 0 to 100: 30 of 120 gives 25. A total of 0 gives 0 rather than a division
    // by zero.
    const auto share = [&](int value) {
        return value != 0 && total != 0 ? static_cast<float>(value) / static_cast<float>(total) * 100 : 0;
    };
    each(Slots,
         [&](DamageMetorSlotScript& row) { row.DataUpdate(share(isHealing ? row.Heal : row.Damage), !isHealing); });
    if (!isHealing) each(SlotDots, [&](DamageMetorSlotScript& row) { row.DataUpdate(share(row.Damage), true); });
}

REGISTER(DamageMetorScript, Component) {
    FIELDS(TotalSlot, Slots, SlotDots, DataTabelObject, Button);
    OPERATIONS(SetMetorType, OnOpen, OnClose);
}

} // namespace game
