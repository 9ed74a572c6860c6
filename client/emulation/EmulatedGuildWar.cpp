// The guild war in a game without a server: taking part, defending and attacking.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/model/BattleKind.h"
#include "client/model/PlayerSession.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Random.h"

namespace game {

static Shared<GuildWarGuildInfo> shown(const GuildInfo& guild) {
    return make<GuildWarGuildInfo>(GuildWarGuildInfo{guild.id, guild.name, guild.emblem});
}

Request<Shared<WarInfo>> EmulatedGuildRequests::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    const auto war = wars.Present();
    if (!war) co_return onResponse(nullptr);
    auto answer = make<WarInfo>();
    answer->myGuildInfo = shown(*Guilds::Of(*this).own);
    answer->myGuildWarInfo = wars.StandingOf(war->today.own);
    if (war->today.opponent) {
        answer->opponentGuildInfo = shown(*war->today.opponent);
        answer->opponentGuildWarInfo = wars.StandingOf(war->today.other);
    }
    for (auto& player : war->players) {
        if (player->guildId != war->guild) continue;
        auto member = make<GuildWarMemberInfo>(*war->Member(player->pzguid));
        if (player->pzguid == userinfo->pzguid) {
            member->my_hero_use_ids = wars.guildWarBattleUsedCharVnums;
            if (auto* hero = charInfo->find(userinfo->leaderHeroID))
                player->leaderInfo = leaderOf(player->pzguid, **hero);
        }
        answer->members.push_back(make<MemberOffenceInfo>(MemberOffenceInfo{player, member}));
    }
    // Members who have taken the most flags this season come first, since the screen gives medals to the first three.
    std::ranges::stable_sort(answer->members, std::greater(),
                             [](auto& member) { return member->memberWarInfo->take_flags_season; });
    answer->myGuildWarInfo->join_members.clear();
    for (auto& member : answer->members)
        answer->myGuildWarInfo->join_members.push_back(std::to_string(member->playerInfo->pzguid));
    const auto self = war->Member(userinfo->pzguid);
    userinfo->guildWarOpponent = answer->myGuildWarInfo->opponent_guild_id;
    userinfo->myGuildWarTodayAttackCount = self ? self->attack_cnt_today : 0;
    onResponse(answer);
}

// Whether somebody is attacking this member now. This is drawn anew every three minutes, the length of a fight.
static bool isAttackedNow(int64_t member) {
    const auto moment = static_cast<uint64_t>((UserDataManager::Now() - DateTime()).totalMinutes() / 3);
    return Random(static_cast<uint64_t>(member) ^ (moment << 32)).chance(0.2f);
}

Request<Shared<GuildWarSituation>> EmulatedGuildRequests::GetGuildWarBattleInfo(
    int camp, Callback<Shared<GuildWarSituation>> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    const auto war = wars.Present();
    if (!war) co_return onResponse(nullptr);
    auto situation = make<GuildWarSituation>();
    situation->camp = camp; // 0: own guild, 1: opponent, 2: both
    situation->myGuildWarGuildInfo = shown(*Guilds::Of(*this).own);
    situation->myGuildWarInfo = make<GuildWarInfo>(war->today.own);
    if (war->today.opponent) {
        situation->opponentGuildWarGuildInfo = shown(*war->today.opponent);
        situation->opponentGuildWarInfo = make<GuildWarInfo>(war->today.other);
    }
    for (auto& member : war->members) {
        const bool isOwn = member->guild_id == war->guild;
        if (camp < 0 || camp > 2 || camp == (isOwn ? 1 : 0)) continue;
        auto state = make<GuildWarMemberInfo>(*member);
        const bool isSelf = member->member == userinfo->pzguid;
        if (isSelf) state->my_hero_use_ids = wars.guildWarBattleUsedCharVnums;
        else state->is_defence = member->defence_deck_flags0 > 0 && isAttackedNow(member->member);
        situation->memberInfos.push_back(state);
    }
    for (auto& player : war->players)
        if (camp == 2 || (camp == 0) == (player->guildId == war->guild)) situation->playerInfos.push_back(player);
    onResponse(situation);
}

// ---- Taking part ----

Request<Shared<std::vector<int>>> EmulatedGuildRequests::GetGuildWarBannedHeroesInfo(
    Callback<Shared<std::vector<int>>> onResponse) {
    co_await WaitForRandom();
    onResponse(make<std::vector<int>>(GuildWars::Of(*this).BannedHeroes()));
}

Request<bool> EmulatedGuildRequests::GetGuildWarJoinIn(Callback<bool> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    if (wars.Present()) onResponse(wars.guildWarJoinInForTest);
    co_await nextFrame();
}

Request<> EmulatedGuildRequests::SetGuildWarJoinIn(bool bJoinIn) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    // Present() begins today's war, so the new choice counts from tomorrow on.
    if (!wars.Present()) co_return;
    if (Guilds::Of(*this).own->owner == userinfo->pzguid) wars.guildWarJoinInForTest = bJoinIn;
    else MessageBox::Tell("Text_GuildWar_OnlyGuildOwnerCanSetToJoinIn");
    co_await nextFrame();
}

// ---- Defence ----

Request<> EmulatedGuildRequests::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    co_await WaitForRandom();
    co_await parties().GetPartyInfo();
}

// Whether the party has neither banned heroes nor a hero twice. All forms of a hero count as one.
static bool mayDefend(const UserDataManager& player, const Party& party, const std::vector<int>& banned) {
    const GameDataTable& tables = GameDataTable::Instance();
    std::vector<int> blocked;
    auto block = [&](int vnum) {
        for (auto& form : tables.GetSelectHeroAwakeInfos(vnum)) blocked.push_back(form->vnum);
    };
    for (int vnum : banned) block(vnum);
    for (int64_t id : party.GetPartySlotArr()) {
        const auto hero = player.charInfo->valueOr(id, nullptr);
        if (!hero) continue;
        if (std::ranges::find(blocked, hero->vnum) != blocked.end()) return false;
        block(hero->vnum);
    }
    return true;
}

Request<bool> EmulatedGuildRequests::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex,
                                                             Callback<bool> response) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    if (!wars.Present()) co_return;
    if (!IsGuildWarDefenceTime()) {
        MessageBox::Tell("Text_NotAvailableTimeToSetGuildWarDefenceParty");
    } else if (!mayDefend(*this, *defenceParty, wars.BannedHeroes())) {
        MessageBox::Tell("Text_NotAvailableHeroForGuildWarDefenceParty");
    } else {
        co_await parties().SetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, partyIndex, defenceParty);
        response(true);
    }
}

Request<Shared<Party>, ById<CharacterInformation>> EmulatedGuildRequests::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    if (!wars.Present()) co_return;
    if (target == userinfo->pzguid) {
        co_await parties().GetPartyInfo();
        onResponse1(make<Party>(*GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 0)), charInfo);
        onResponse2(make<Party>(*GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, 1)), charInfo);
    } else {
        onResponse1(wars.DeckOf(target, 0), arenaOpponentHeroes);
        onResponse2(wars.DeckOf(target, 1), arenaOpponentHeroes);
    }
    co_await nextFrame();
}

// ---- Attack ----

// Returns the text key of the reason against this attack. Null: the attack is allowed.
static const char* whyNotAttack(const UserDataManager& player, const GuildWarLife& war, int64_t target, int deck,
                                const Party& party, const std::vector<int>& used) {
    const auto self = war.Member(player.userinfo->pzguid), defender = war.Member(target);
    if (!player.IsGuildWarOffenceTime()) return "Text_GuildWar_NotAvailableTimeToAttack";
    if (!self) return "Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu";
    if (!defender) return "Text_GuildWar_Over"; // the target belongs to yesterday's war
    if (self->attack_cnt_today >= Constants::MAX_GUILDWAR_COST) return "Text_GuildWar_AlreadyUsedAllAttackCount";
    if (flagsOf(*defender, deck) <= 0) return "Text_GuildWar_NoRemainingBattleFlag";
    for (int slot = 0; slot < placesIn(PARTY_TYPE::GUILD_ARENA_OFFENCE); slot++) {
        const auto hero = player.charInfo->valueOr(party.Get(slot), nullptr);
        const bool isUsed = hero && std::ranges::any_of(used, [&](int vnum) { return vnum / 10 == hero->vnum / 10; });
        if (isUsed) return "Text_GuildWar_NotAvailableHeroInOffenceParty";
    }
    return nullptr;
}

Request<bool> EmulatedGuildRequests::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                         Shared<Party> offenceParty, Callback<bool> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    if (wars.war) wars.war->fight = {}; // an error may have ended the last fight without LeaveGuildWarBattle
    const auto war = wars.Present();
    if (!war) co_return;
    if (const char* why = whyNotAttack(*this, *war, target_pzguid, defencePartyIndex, *offenceParty,
                                       wars.guildWarBattleUsedCharVnums)) {
        MessageBox::Tell(why);
        co_return;
    }
    onResponse(true);
}

// Called when the battle has been loaded. From now on its heroes are used for today, and giving up counts as a defeat.
Request<bool> EmulatedGuildRequests::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                              Shared<Party> offenceParty, Callback<bool> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    const auto war = wars.Present();
    if (!war) co_return;
    war->fight = {target_pzguid, defencePartyIndex, PlayerSession::Number()};
    for (int slot = 0; slot < placesIn(PARTY_TYPE::GUILD_ARENA_OFFENCE); slot++)
        if (const auto hero = charInfo->valueOr(offenceParty->Get(slot), nullptr))
            wars.guildWarBattleUsedCharVnums.push_back(hero->vnum);
    onResponse(true);
}

Request<Shared<RewardInformation>, Shared<BattleResultInformation>> EmulatedGuildRequests::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    const auto war = wars.Present();
    const auto outcome = static_cast<BattleResult>(result);
    const bool won = outcome == BattleResult::WIN;
    auto reward = make<RewardInformation>();
    auto answer = make<BattleResultInformation>();
    const auto fight = war ? std::exchange(war->fight, {}) : GuildWarLife::Fight();
    const auto record = war ? war->Attack(userinfo->pzguid, fight.target, fight.deck,
                                          GuildWarGoals(outcome, playData.get()).flags(), outcome, Now())
                            : nullptr;
    if (record) { // null: the war of that day is over
        war->reports[record->battle_id] = battleStatistics;
        answer->take_flags = record->take_flags;
        answer->opponent_info =
            make<BattleOpponentInformation>(BattleOpponentInformation{record->opponent_level, record->opponent_name});
        wars.attacks = war->Member(userinfo->pzguid)->attack_cnt_today;
        userinfo->myGuildWarTodayAttackCount = wars.attacks;
    }
    WorldDungeonRewardData gain;
    gain.world = WORLD_TYPE::GUILDARENA;
    gain.winPoint = 10;
    reward->GuildContribution = Guilds::Of(*this).Contribute(gain, won);
    if (record) CountBattle(gain, won, playData.get(), 0);
    response(reward, answer);
    co_await nextFrame();
}

} // namespace game
