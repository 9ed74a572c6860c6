// The battle against the world boss. Several parties fight one after the other: a dead hero is replaced by the one in
// the same slot of the next party. Nobody can win; what counts is the damage.
#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/units/BattleConstants.h"
#include "client/model/Belongings.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "engine/base/Log.h"

namespace game {

// ---- The parties ----

int64_t Battle::GetWorldBossParty(int group, int slot) {
    // -1 stands for a missing battle info or an index out of range, 0 for a group without a party.
    // Callers therefore test for an id above 0 before they use it.
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info || group < 0 || group >= std::ssize(info->WorldBossParties) || slot < 0 || slot > 5) return -1;
    const auto& party = info->WorldBossParties[static_cast<size_t>(group)];
    return party ? party->Get(slot) : 0;
}

// Rebuilds the lookup from hero id to group and slot, which SetDeadHero_WorldBossMode needs to
// find a successor. The ids also go into remindHero, from which FightWorldBoss takes them when it
// writes the result lines.
void Battle::SetWorldBossPartySlot() {
    WorldBossPartySlot.clear();
    const EnterBattleInfo* info = BATTLE_INFO();
    const int groups = info ? static_cast<int>(info->WorldBossParties.size()) : 0;
    for (int group = 0; group < groups; group++)
        for (int slot = 0; slot <= 5; slot++)
            if (const int64_t hero = GetWorldBossParty(group, slot); hero > 0) {
                WorldBossPartySlot.set(hero, {group, slot});
                remindHero.insert(hero);
            }
}

// ---- Dead heroes, and those who replace them ----

void Battle::AddResultLine(PlayerController& hero) {
    playerInfo_worldbossMode.push_back(
        {make<CharacterStatInfo>(*hero.characterInfo), hero.RecoveryRate(), hero.Friend});
}

// Only queues the successor; FightWorldBoss brings it in. Empty slots are skipped: if the hero of
// group 0, slot 2 dies and group 1 has nobody in slot 2, {2, 2} is queued. Groups past the end of
// the list give -1 and are skipped too.
void Battle::SetDeadHero_WorldBossMode(int64_t hero, const std::string& templatePath) {
    const auto* place = WorldBossPartySlot.find(hero);
    if (!place) return;
    for (int group = place->group + 1; group <= 3; group++) {
        if (GetWorldBossParty(group, place->index) <= 0) continue;
        nextPartyHero.push_back({group, place->index});
        break;
    }
    if (EnterBattleInfo* info = BATTLE_INFO()) info->LoadedPrefabs.remove(templatePath);
}

// Returns null if the player no longer has the hero, or if the fight ends while the hero's templates are loading.
Task<Ref<Object>> Battle::SetNextPartyHero(int group, int slot) {
    const int64_t id = GetWorldBossParty(group, slot);
    const UserDataManager* player = UserDataManager::Instance.get();
    if (id <= 0 || !player || !player->charInfo) co_return nullptr;
    const auto hero = ownHero(id);
    if (!hero) co_return nullptr;
    co_await LoadHeroTemplates(hero);
    // Fetched again, since the battle may have ended during the loading above.
    const EnterBattleInfo* info = BATTLE_INFO();
    if (!info || !IsPlaying()) co_return nullptr;
    const bool leads = info->WorldBossParties[static_cast<size_t>(group)]->leader == slot;
    Object* object = EnterStageScript::BuildHero(info->LoadedPrefabs, hero, leads, slot, group);
    if (!object) co_return nullptr;
    JoinFight(*unitOf(object));
    if (goReviveFx) clone(*goReviveFx, object->transform().position(), goReviveFx->transform().rotation());
    co_return object;
}

Task<> Battle::CallNextHero(sWorldBossPartySlot next) {
    // Counts the hero as on the way until this task ends, by whichever return. While the count is
    // above 0, FightWorldBoss does not take the fight for lost, so slow loading does not use up
    // the five seconds.
    heroesOnTheWay++;
    Guard done([this] { heroesOnTheWay--; });
    const Ref<Object> object = co_await SetNextPartyHero(next.group, next.index);
    const EnterBattleInfo* info = BATTLE_INFO();
    PlayerController* unit = unitOf(object.get());
    if (!unit || !info) co_return;
    Object* screen = UtilFunctions::GetUIRoot();
    if (auto* display = screen ? screen->component<BattleDisplay>() : nullptr) {
        // The faces are keyed by groups counted from 1, the leader buffs below by groups counted
        // from 0: for group 1, slot 2 the face is under {2, 2} and the buff under 1.
        const auto face = info->nextPartyFace.find({next.group + 1, next.index});
        display->ResetPlayer(next.index, *unit, face == info->nextPartyFace.end() ? "" : face->second);
    }
    if (auto* buff = info->partyBuffInfo.find(next.group)) ShowLeaderSkillParty(*unit, leaderSkillEffect, *buff);
}

// Removes heroes three seconds after their death.
void Battle::RemoveFallenHeroes() {
    bool any = false;
    // Goes backwards, so that an erased entry shifts only those already visited. Entries whose
    // hero is gone by now are just dropped.
    for (size_t i = dieHeroCheckTime.size(); i-- > 0;) {
        const Ref<PlayerController> hero = dieHeroCheckTime[i];
        if (hero && hero->dieCheckTime > battleTime()) continue;
        dieHeroCheckTime.erase(dieHeroCheckTime.begin() + static_cast<std::ptrdiff_t>(i));
        if (!hero) continue;
        // The skills and the battle's lists must let go of the hero first, as destroyNow leaves
        // nothing to work on.
        for (auto* skill : hero->object().all<Skill>()) skill->DeleteHero_EndSkill();
        RemovePlayer(&hero->object());
        hero->object().destroyNow();
        any = true;
    }
    auto& content = AssetBundleManager::Instance();
    if (any) content.start(content.UnloadUnusedAssets(true)); // not awaited, since it takes several frames
}

// ---- The fight ----

Task<> Battle::UpdateWorldBoss() {
    if (!co_await BeginZone()) co_return;
    co_await Opening();
    co_await physicsStep();
    co_await FightWorldBoss();
    StopClock();
    co_await battleSeconds(2);
    PlayEndMusic(false);
    ShowResult(LOSE);
    bLevelEnded = true;
}

// Only sets a flag, which FightWorldBoss reads between physics steps; the usual ending with its
// result then follows. Returns whether the request was accepted.
bool Battle::EndEarly() {
    if (World() != WORLD_TYPE::WORLDBOSS || bLevelEnded) return false;
    return isGivenUp = true;
}

// Ends when the time is over, when the player gives up, or when all heroes have been dead for five seconds.
Task<> Battle::FightWorldBoss() {
    for (; PlayTime() < BattleConstants::WORLDBOSS_PLAYTIME && !isGivenUp; co_await physicsStep()) {
        // Works on a copy of the list, so that CheckSpecialTime may change the original.
        for (auto& monster : std::vector(monsters_objects))
            if (PlayerController* unit = unitOf(monster.get())) unit->CheckSpecialTime(PlayTime());
        // Passes once per step while a hero lives or is on the way. Otherwise it repeats for up to
        // five seconds: if nobody is left at 60, a successor queued at 63 still saves the fight,
        // and at 65 the return leaves the whole function.
        for (const float latest = battleTime() + 5;; co_await physicsStep()) {
            RemoveFallenHeroes();
            // The queue is emptied before the tasks start, so no entry is started twice and new
            // ones wait for the next pass.
            for (auto& next : std::exchange(nextPartyHero, {})) start(CallNextHero(next));
            if (anyAlive(players_objects) || heroesOnTheWay > 0) break;
            if (battleTime() >= latest) co_return;
        }
    }
    for (auto& object : players_objects) {
        PlayerController* hero = unitOf(object.get());
        if (!hero || hero->summon_Hero || hero->charm_summon_Hero) continue;
        // Erasing the id makes sure that a hero gets one line at most, and units outside the
        // parties get none.
        if (remindHero.erase(hero->characterInfo->Id) > 0) AddResultLine(*hero);
    }
    eachAlive(monsters_objects, [](PlayerController& monster) { monster.SetBackToEnd(); });
}

} // namespace game
