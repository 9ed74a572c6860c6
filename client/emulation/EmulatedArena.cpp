#include <algorithm>

#include "client/data/Arena.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/emulation/ArenaLeague.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedArenaRequests.h"
#include "client/model/BattleBonus.h"
#include "client/model/Money.h"
#include "client/model/PartyRules.h"
#include "client/model/requests/PartyRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Random.h"

namespace game {

// ---- Standing and opponents ----

Request<bool> EmulatedArenaRequests::GetArenaInfo(Callback<bool> response_perfectrefresh, bool ignoreFailureMessage) {
    co_await WaitForRandom();
    const bool hasBeatenAll = ArenaLeague::Of(*this).RenewWhenDue();
    arenaInfomation = ArenaLeague::Of(*this).Standing();
    arenaInfomation->topRankInfos = LeagueLeaders();
    response_perfectrefresh(hasBeatenAll);
    co_await nextFrame();
}

Request<> EmulatedArenaRequests::RefreshArenaOpponents() {
    co_await WaitForRandom();
    ArenaLeague& league = ArenaLeague::Of(*this);
    const auto tier = GameDataTable::Instance().GetArenaInfo(league.Standing()->grade);
    const Price price = {{REWARD_TYPE::CASH, tier ? tier->ResetCash : 0}};
    if (const std::string why = whyNotPay(*this, price); !why.empty()) co_return co_await MessageBox::Tell(why);
    pay(*this, price);
    league.RenewOpponents();
    if (arenaInfomation) arenaInfomation->opponents = league.Standing()->opponents;
}

Request<Shared<Party>> EmulatedArenaRequests::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    co_await parties().GetPartyInfo();
    const Shared<Party> saved = GetParty(PARTY_TYPE::ARENA_DEFENCE);
    response(saved->Count() > 0 ? saved : make<Party>(ArenaLeague::Of(*this).Defence()));
}

Request<> EmulatedArenaRequests::SetArenaDefenceParty(Shared<Party> defenceParty) {
    return parties().SetParty(PARTY_TYPE::ARENA_DEFENCE, 0, defenceParty);
}

// ---- Parties of other players ----

std::vector<Shared<CharacterInformation>> UserDataManagerStandalone::StrongestHeroes() const {
    return charInfo ? strongestHeroes(*charInfo, {.places = 5}) : std::vector<Shared<CharacterInformation>>();
}

// Gives `hero` items like those of `equal`, one of the player's heroes. Where `equal` wears nothing, `hero` gets a
// plain item if `hasPlainItems` is true.
static void equipLike(CharacterInformation& hero, CharacterInformation* equal,
                      OrderedMap<int64_t, Shared<NewItemInformation>>& items, const ById<NewItemInformation>& own,
                      bool hasPlainItems) {
    static constexpr std::array sets = {ITEM_SET::SetATK,     ITEM_SET::SetDEF,      ITEM_SET::SetHP,
                                        ITEM_SET::SetCriRate, ITEM_SET::SetRecovery, ITEM_SET::SetCriDmg};
    int type = static_cast<int>(ITEM_TYPE::SWORD);
    for (size_t slot = 0; int64_t* place : hero.itemSlots()) {
        const auto like = equal && own ? own->valueOr(*equal->itemSlots()[slot], nullptr) : nullptr;
        const ITEM_SET set = like ? like->set_type : sets.at(slot);
        slot++;
        const auto kind = static_cast<ITEM_TYPE>(type++);
        if (!like && !hasPlainItems) continue;
        auto item = UserDataManagerStandalone::CreateItemNew(set, kind, like ? like->grade : ITEM_GRADE::NORMAL,
                                                             like ? like->star_rate : 1, like ? like->level : 1);
        item->equip_char_id = hero.id;
        *place = item->id;
        items.set(item->id, item);
    }
}

Shared<Party> UserDataManagerStandalone::MakeArenaOpponentParty(const CharacterInformation* leader) {
    const auto& tables = GameDataTable::Instance();
    const auto best = StrongestHeroes();
    int stars = 4; // opponents get no heroes who begin with more than 4 stars, unless the player has such heroes
    for (auto& hero : best) stars = std::max(stars, hero->proto()->StartStarRate);
    Rows<CHeroData> kinds;
    for (auto& kind : tables.GetHeroInfos())
        if (kind->Appearance && kind->SkillEnable && kind->vnum % 10 == 0 && kind->StartStarRate <= stars)
            kinds.push_back(kind); // first forms of heroes who can fight
    gameRandom().shuffle(kinds);

    auto party = make<Party>();
    const int members = best.empty() ? 5 : static_cast<int>(best.size());
    party->leader = gameRandom().range(0, members);
    const auto first = leader ? tables.GetHeroInfo(leader->vnum) : nullptr;
    if (first) {
        std::erase_if(kinds, [&](auto& kind) { return characterOf(kind->vnum) == characterOf(first->vnum); });
        kinds.insert(kinds.begin() + party->leader, first);
    }
    for (int slot = 0; slot < members; slot++) {
        const CHeroData& kind = *kinds.at(static_cast<size_t>(slot));
        CharacterInformation* equal = best.empty() ? nullptr : best[static_cast<size_t>(slot) % best.size()].get();
        Shared<CharacterInformation> hero;
        if (equal) {
            const auto forms = tables.GetSelectHeroAwakeInfos(kind.vnum);
            const auto form = static_cast<size_t>(equal->vnum % 10); // the last digit counts awakenings
            const bool leads = first && slot == party->leader;
            hero = CreateCharacter(leads ? kind.vnum : forms.at(std::min(form, forms.size() - 1))->vnum,
                                   equal->star_rate, equal->level);
            auto train = [](int& level, int most, int like) { level = std::clamp(like, level, std::max(level, most)); };
            train(hero->skill_level_0, hero->skill_max_level_0, equal->skill_level_0);
            train(hero->skill_level_1, hero->skill_max_level_1, equal->skill_level_1);
            train(hero->skill_level_2, hero->skill_max_level_2, equal->skill_level_2);
        } else {
            hero = CreateCharacter(kind.vnum, kind.StartStarRate, 20);
        }
        equipLike(*hero, equal, *arenaOpponentItems, newItemInfo, !equal || beginning->HasPast());
        hero->ITEMS = arenaOpponentItems;
        hero->RUNES = arenaOpponentRunes;
        arenaOpponentHeroes->set(hero->id, hero);
        party->Set(slot, hero->id);
    }
    return party;
}

Request<Shared<Party>, ById<CharacterInformation>> EmulatedArenaRequests::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await WaitForRandom();
    if (target_pzguid == userinfo->pzguid) response(make<Party>(ArenaLeague::Of(*this).Defence()), charInfo);
    else response(ArenaPartyOf(target_pzguid), arenaOpponentHeroes);
    co_await nextFrame();
}

// ---- A fight ----

static WorldDungeonRewardData arenaStage() {
    return GameDataTable::Instance().GetStageRewardInfo(WORLD_TYPE::ARENA_OFFENSE, 1, 1, DUNGEON_DIFFICULTY::EASY);
}

Request<bool> EmulatedArenaRequests::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                                Callback<bool> response) {
    co_await WaitForRandom();
    const Price price = {{REWARD_TYPE::ARENA_KEY, arenaStage().cost}};
    if (const std::string why = whyNotPay(*this, price); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return response(false);
    }
    pay(*this, price);
    ArenaLeague::Of(*this).Enter(target_pzguid, bRevenge, battleID);
    response(true);
}

Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> EmulatedArenaRequests::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await WaitForRandom();
    const auto change = ArenaLeague::Of(*this).Leave(result, battleStatistics);
    if (!change) co_return; // no fight was entered
    const auto reward = beginning->ArenaPay(result == ArenaLeague::Won);
    reward->GOLD = raisedGold(*this, reward->GOLD);
    reward->EXP = raisedExp(*this, reward->EXP);
    giveReward(*this, *reward);
    give(*this, REWARD_TYPE::HONOR, change->bonus_honor);
    CountBattle(arenaStage(), result == ArenaLeague::Won, playData.get(), reward->GOLD);
    NoteGrowingHeroes();
    for (int64_t id : ActiveParty()->GetPartySlotArr())
        if (auto hero = charInfo->valueOr(id, nullptr)) hero->PushExp(reward->EXP);
    RewardHighestLevels();
    if (lobbyNewInfo) lobbyNewInfo->arenaReward = ArenaLeague::Of(*this).HasReward();
    response(reward, change);
}

Request<std::optional<std::string>> EmulatedArenaRequests::GetArenaReplayData(
    bool bDefence, int64_t battleId, Callback<std::optional<std::string>> response) {
    co_await WaitForRandom();
    response(ArenaLeague::Of(*this).Replay(battleId));
}

Request<ListOf<ArenaOpponentInformation>> EmulatedArenaRequests::GetArenaDefenceList(
    Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await WaitForRandom();
    response(make<std::vector<Shared<ArenaOpponentInformation>>>(ArenaLeague::Of(*this).DefenceLog()));
}

// ---- The reward of a season ----

Request<Shared<ArenaInfomation>, Shared<RewardInformation>> EmulatedArenaRequests::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    co_await WaitForRandom();
    const auto season = ArenaLeague::Of(*this).TakeReward();
    if (lobbyNewInfo) lobbyNewInfo->arenaReward = ArenaLeague::Of(*this).HasReward();
    if (!season) co_return response(nullptr, make<RewardInformation>());
    response(season->standing, GiveRewards(season->reward));
    co_await nextFrame();
}

} // namespace game
