/*
 * Shows the result of a fight against the world boss. Initialize keeps the result and the total
 * damage, then starts InitProcess, which counts the scores and the play time up from zero and
 * afterwards builds the slots of the heroes. Each slot takes its damage from the battle report and
 * measures it against worldbossDamage. The slots are sorted by that damage, so they are placed
 * after all of them have been filled.
 */
#include "client/arena/WorldBossResultScript.h"

#include <algorithm>

#include "client/arena/HeroDamageSlot.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Stages.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void WorldBossResultScript::Initialize(const ResultScript::Outcome& outcome) {
    // The later steps read ResultInfo without a test, so nothing is started without it.
    if (!outcome.resultInfo) return;
    ResultInfo = outcome.resultInfo;
    worldbossDamage = outcome.damage;
    ResultScript::StartFor(*this, InitProcess(outcome.playData));
}

// ---- The score ----

void WorldBossResultScript::ShowNumbers(int64_t score, int guildScore, float share) {
    // `share` runs from 0 to 1: at 0.5 a play time of 150 seconds shows as "01:15".
    const int seconds = static_cast<int>(ResultInfo->playTime * share);
    setText(WorldBossScore, UtilFunctions::GetMoneyUnit(static_cast<int64_t>(static_cast<double>(score) * share)));
    setText(GuildScoreLabel, UtilFunctions::GetMoneyUnit(static_cast<int>(static_cast<float>(guildScore) * share)));
    setText(PlayTimeLabel, format("{0:D2}:{1:D2}", seconds / 60, seconds % 60));
}

Task<> WorldBossResultScript::InitProcess(Shared<UserPlayData> playData) {
    ShowNumbers(0, 0, 0);
    const auto& tables = GameDataTable::Instance();
    const auto stages = tables.GetDungeonInfos(WORLD_TYPE::WORLDBOSS);
    if (stages.empty()) co_return log::error("Not Find WorldBoss Info");
    // A player without a guild gets 0, which also hides the GuildScore object below.
    const int guildScore = user().userinfo->guildId != 0 ? stages.front().losePoint : 0;
    setShown(GuildScore, guildScore != 0);
    const ResultPendingInfo& info = *ResultInfo;
    setKey(battleSceneName, tables.GetStageName(info.world, info.Act, info.Stage, info.difficult));
    const int64_t score = playData ? playData->WorldBossScore : 0;
    // Each pass draws one frame and waits for the next. The last step can overshoot CoinLengthT,
    // so the share is capped at 1.
    for (float t = 0; t < CoinLengthT; co_await nextFrame()) {
        t += frameTime();
        ShowNumbers(score, guildScore, std::min(t / CoinLengthT, 1.0f));
    }
    // Sets the final numbers even if CoinLengthT is 0 and the loop never ran.
    ShowNumbers(score, guildScore, 1);
    RefreshHeroSlot();
}

// ---- The heroes ----

void WorldBossResultScript::RefreshHeroSlot() {
    // Slots from an earlier call are destroyed first, otherwise the heroes would appear twice.
    for (auto& slot : HeroSlots) with(slot, [](HeroDamageSlot& old) { old.object().destroy(); });
    HeroSlots.clear();
    if (!heroBaseSlot || !HeroGrid) return;
    for (const auto& hero : ResultInfo->players)
        if (hero.id != 0) ShowHero(hero);
    heroBaseSlot->object().hide();
    // The greatest damage comes first; heroes with equal damage keep their order in the party.
    std::ranges::stable_sort(HeroSlots, std::greater(), [](auto& slot) { return slot->damage; });
    constexpr float width = 120;
    // The slots are set out by hand at x = 0, 120, 240 and so on.
    for (float x = 0; auto& slot : HeroSlots) {
        slot->transform().setLocalPosition({x, 0, 0});
        x += width;
    }
    if (auto* view = HeroGrid->above<ScrollView>()) view->ResetPosition();
}

void WorldBossResultScript::ShowHero(const ResultPendingInfo::PLAYER_INFO& hero) {
    Object& entry = clone(heroBaseSlot->object(), *HeroGrid);
    // The template may already be hidden by an earlier call, so the copy is shown explicitly.
    entry.show();
    HeroSlot& card = *entry.component<HeroSlot>();
    // A hero with a record is shown from it. An own hero without one is shown from the numbers in
    // the result, and someone else's hero as a guest with an icon.
    if (const auto owned = hero.Owned()) {
        card.Initialize(owned);
    } else if (hero.isOwn()) {
        card.Initialize(hero.vnum, hero.level, hero.star_rate, true);
    } else {
        card.Initialize(Shared<BaseInformation>(hero.AsGuest()));
        card.SetFriendOrScenarioIcon(true);
    }
    HeroDamageSlot& share = *entry.component<HeroDamageSlot>();
    const auto* report = BattleReportTableScript::Instance();
    // Direct damage and DamageDot are added up. Without a report or a row the slot keeps its
    // damage of 0 and is still listed, so that it gets a place and is destroyed later.
    if (const auto row = report ? report->GetBattleInfo(hero.id, !hero.isOwn()) : nullptr)
        share.Initialize(row->Damage + row->DamageDot, worldbossDamage);
    HeroSlots.emplace_back(share);
}

REGISTER(WorldBossResultScript, Component) {
    FIELDS(heroBaseSlot, HeroGrid, PlayTimeLabel, GuildScoreLabel, WorldBossScore, GuildScore, battleSceneName,
           CoinLengthT);
    OPERATIONS(Initialize);
}

} // namespace game
