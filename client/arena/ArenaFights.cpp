// The part of ArenaScript that begins fights and shows the statistics of past ones.
#include <algorithm>

#include "client/arena/ArenaOpponentDefenceDeckInfo.h"
#include "client/arena/ArenaOpponentDefenceSlot.h"
#include "client/arena/ArenaScript.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_ui/statistics/BattleReportScript.h"
#include "client/battle_ui/statistics/StoredReport.h"
#include "client/model/PartyScreen.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/party/PartyScript.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Other players' parties ----

void ArenaScript::OnOpponentBattleDeckInfo(ArenaOpponentUserSlot* entry) {
    OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", entry);
}
void ArenaScript::OnOpponentBattleDeckInfoRanker(int64_t player) {
    OpenScreen<ArenaOpponentDefenceDeckInfo>("ArenaDeck", player);
}
// Takes the opponent from attack, which ChooseParty() sets once it has found fighters in his
// party.
void ArenaScript::OpenOpponentBattleDeckInfo() { OnOpponentBattleDeckInfoRanker(attack.targetBattlePZGUID); }

void ArenaScript::OnBattle_DefenceInfo(ArenaOpponentDefenceDeckInfo& deck) {
    if (!deck.battleSlot) return;
    // The entry is held in a local reference, so that nothing is read from the deck after
    // OnClose(). A deck opened with only a player ID has no entry and begins no fight.
    const Ref<ArenaOpponentUserSlot> entry = deck.battleSlot;
    deck.OnClose();
    OnBattle(entry.get());
}

// ---- A fight ----

static bool hasFighters(const Party& party, const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes) {
    // True if at least one place holds the ID of a loaded hero and no loaded hero is null or has
    // the ID 0. Places 0, 7, 0, 0, 0 with a valid hero 7 pass; a further null hero under ID 9
    // makes the whole party fail, although no place refers to it.
    const auto ids = party.GetPartySlotArr();
    return std::ranges::any_of(ids, [&](int64_t id) { return id != 0 && heroes.contains(id); }) &&
           std::ranges::none_of(heroes, [](auto& hero) { return !hero.second || hero.second->id == 0; });
}

void ArenaScript::OnBattle(ArenaOpponentUserSlot* entry) { start(ChooseParty(*entry)); }

Task<> ArenaScript::ChooseParty(Ref<ArenaOpponentUserSlot> entry) {
    // A second tap while the first request is still running ends here, so the party screen is not
    // opened twice.
    if (isChoosing || !arenaInfo) co_return;
    const During choosing(isChoosing);
    NoteScroll();
    const ARENA_TIER tier = arenaInfo->grade; // copied: arenaInfo can be replaced during the request below
    // Everything needed from the entry is read before the request, because the lists may be
    // rebuilt while the answer is awaited.
    const Attack chosen = {entry->TARGET(), entry->ARENAINFO()->name, entry->BATTLE_TARGET(),
                           dynamic_cast<ArenaOpponentDefenceSlot*>(entry.get()) != nullptr};
    // A search without a match ends at the size of the list: among 10 opponents, an attacker gets
    // the index 10, isListed becomes false and lastOpponent keeps its value.
    const auto index = std::ranges::find(OpponentList, &entry->object(), &Ref<Object>::get) - OpponentList.begin();
    const bool isListed = index < std::ssize(OpponentList); // false for attackers, who are in another list
    const auto [party, heroes] = co_await user().arena().GetArenaOpponentPartyInfo(chosen.targetBattlePZGUID);
    if (!party || !heroes) co_return;
    if (!hasFighters(*party, *heroes)) {
        co_await MessageBox::Tell("Text_Arena_Revenge_EnemyEmpty", "Text_OK");
        co_return;
    }
    // Stored only now, so that a failed request or an empty party leaves the previous attack and
    // lastOpponent as they were.
    attack = chosen;
    if (isListed) lastOpponent = index;
    // Ends the automatic repetition of battles, which would keep the party screen hidden.
    setBattleRepeated(false);
    PartyScreen::Open({.world = WORLD_TYPE::ARENA_OFFENSE,
                       .act = 1,
                       .stage = static_cast<int>(tier),
                       .difficulty = DUNGEON_DIFFICULTY::EASY,
                       .function_enter = [tier, chosen](Shared<Party> own) {
                           // The function holds copies of tier and chosen and runs the task on the
                           // user's data instead of this screen, so it does not depend on the
                           // arena screen still existing when the player confirms his party. A
                           // null party begins nothing.
                           if (own) user().start(EnterDelegate(tier, chosen, own));
                       }});
}

// Loads the opponent's party again, because he may have changed it in the meantime, and begins the fight.
Task<> ArenaScript::EnterDelegate(ARENA_TIER tier, Attack attack, Shared<Party> own) {
    auto& player = user();
    player.GetParty(PARTY_TYPE::ARENA_OFFENSE);
    const auto [party, heroes] = co_await player.arena().GetArenaOpponentPartyInfo(attack.targetBattlePZGUID);
    // Separates a failed request from an empty party. Both give the party screen back and end the
    // attempt, but only the empty party is explained by a message here.
    const bool isKnown = party && heroes;
    if (!isKnown || !hasFighters(*party, *heroes)) { // without opponents the fight would be won at once
        if (isKnown) co_await MessageBox::Tell("Text_Arena_Revenge_EnemyEmpty", "Text_OK");
        PartyScreen::GiveBack();
        co_return;
    }
    if (EnterStageScript* loader = PartyScript::MakeLoader())
        loader->InitializeArena(tier, own, player.charInfo, party, heroes, attack.bRevenge, attack.battleID,
                                attack.targetBattlePZGUID, attack.targetName);
    else
        log::error(UtilFunctions::GetUIRoot() ? "[ArenaScript.BattleProcess]worldmapScript is null"
                                              : "[ArenaScript.BattleProcess]uiRoot is null");
}

// ---- Statistics ----

void ArenaScript::OnBattleStats(ArenaOpponentUserSlot* entry) { start(ShowStatistics(entry->BATTLE_TARGET(), false)); }
// Differs from OnBattleStats() only in the flag, which goes both to the request and to the display
// of the report.
void ArenaScript::OnBattleDefenseStats(ArenaOpponentUserSlot* entry) {
    start(ShowStatistics(entry->BATTLE_TARGET(), true));
}

Task<> ArenaScript::ShowStatistics(int64_t battle, bool isDefence) {
    if (bReplayReporting) co_return;
    const During openingReplay(bReplayReporting);
    // A failed request is treated as an empty report. A missing report screen and a text that
    // cannot be shown lead to the same message.
    const std::string text = (co_await user().arena().GetArenaReplayData(isDefence, battle)).value_or("");
    if (!battleReportScript || !showStoredReport(*battleReportScript, text, isDefence))
        co_await MessageBox::Tell("Text_Err_ReplayData");
}

} // namespace game
