/*
 * Loads another player's party and shows it both as slots and as figures on a stage. The two forms
 * of Initialize() set battleSlot and meet in Open(), which stops an earlier load before it starts
 * Load(). Only the form with a list entry passes on a Player, and this decides whether Load()
 * fills in the name, level and score and shows the button to fight. OnBattle() leaves the rest to
 * the ArenaScript above that entry, which closes this screen and begins the fight.
 */
#include "client/arena/ArenaOpponentDefenceDeckInfo.h"

#include "client/arena/ArenaOpponentUserSlot.h"
#include "client/arena/ArenaScript.h"
#include "client/arena/PlayerLooks.h"
#include "client/assets/LoadFaceIcons.h"
#include "client/data/UtilTexts.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/LeaderSkill.h"
#include "client/lobby/LobbyHeroPositionManager.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/presentation/PlacePicture.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ArenaOpponentDefenceDeckInfo::Initialize(int64_t player) {
    // Forgets the entry of an earlier opening, or OnBattle() would begin a fight with that player.
    battleSlot = nullptr;
    Open(player, {});
}

void ArenaOpponentDefenceDeckInfo::Initialize(ArenaOpponentUserSlot* entry) {
    battleSlot = entry;
    const ArenaOpponentInformation& info = *entry->ARENAINFO();
    // The details are copied here, so that Load() does not need the entry after its request.
    Open(info.pzguid, Player{entry->LEADER_FACE(), info.name, info.level, info.score});
}

void ArenaOpponentDefenceDeckInfo::Open(int64_t account, std::optional<Player> player) {
    // Both stay hidden until Load() has the party and knows that there is a Player to show.
    setShown(goBattleBtn, false);
    setShown(labelUserLv, false);
    loading.stop(); // a late answer would show the previous player's party
    loading = start(Load(account, std::move(player)));
}

Task<> ArenaOpponentDefenceDeckInfo::Load(int64_t account, std::optional<Player> player) {
    BusySign busy;
    setShown(arenaDeckContainer, false);
    const auto [party, heroes] = co_await user().arena().GetArenaOpponentPartyInfo(account);
    if (!party || !heroes) co_return OnClose();
    setShown(arenaDeckContainer, true);
    const CharacterInformation* leader = nullptr;
    // Fills at most five slots, or fewer if the template has fewer: 7 slots give 5 positions, 3
    // slots give 3.
    for (int position = 0; position < std::min(5, static_cast<int>(heroSlots.size())); position++) {
        if (!heroSlots[position]) continue;
        HeroSlot& slot = *heroSlots[position];
        // An empty place, or a hero who is not among the loaded ones, becomes null. The slot is
        // still initialized and then disabled, so it does not keep a hero from before.
        const auto hero = heroes->valueOr(party->Get(position), nullptr);
        slot.Initialize(hero);
        slot.SetDisable(!hero);
        slot.SetLeader(hero && position == party->leader);
        // The leader stays null if his place is empty or the template has no slot for it.
        if (position == party->leader) leader = hero.get();
    }
    ShowFigures(*party, *heroes);
    showLeaderSkill(leader, leaderSkilIcon, leaderSkillName, leaderSkillDesc);
    setShown(leaderSkillContainer, true);
    if (!player) co_return;
    setShown(labelUserLv, true);
    setText(labelUserLv, format("Lv.{0}", player->level));
    setName(labelUserName, player->name);
    setText(labelScore, UtilFunctions::GetMoneyUnit(player->score));
    setTexture(texFace, LoadFaceIcons().GetFace(player->face));
    setShown(goBattleBtn, true);
}

void ArenaOpponentDefenceDeckInfo::ShowFigures(const Party& party,
                                               const OrderedMap<int64_t, Shared<CharacterInformation>>& heroes) {
    Object* scenery = stage ? stage->shown() : nullptr;
    if (!scenery) return;
    std::vector<Ref<Object>> standing; // all heroes on the stage, the leader first
    for (int slot = 0, others = 0; slot < 5; slot++) {
        const bool isLeader = slot == party.leader;
        // The other heroes are numbered without a gap for the leader. With the leader in slot 2,
        // the slots 0 to 4 use Hero1, Hero2, Leader, Hero3 and Hero4.
        Object* spot = scenery->find(isLeader ? "Leader" : format("Hero{0}", ++others));
        const auto hero = heroes.valueOr(party.Get(slot), nullptr);
        if (auto* figure = spot ? spot->component<HeroFigure>() : nullptr) figure->Show(hero ? modelOf(*hero) : "");
        // The leader is inserted at the front whenever his turn comes, and the others keep their
        // order. Empty places are left out.
        if (spot && hero) standing.emplace(isLeader ? standing.begin() : standing.end(), *spot);
    }
    if (auto* places = scenery->component<LobbyHeroPositionManager>()) {
        places->SetHeroes(std::move(standing));
        places->Setup();
    }
}

void ArenaOpponentDefenceDeckInfo::OnBattle() {
    // The search starts at the entry, because it is the entry that lies below the arena screen.
    ArenaScript* league = battleSlot ? battleSlot->object().above<ArenaScript>() : nullptr;
    if (league) league->OnBattle_DefenceInfo(*this);
}

void ArenaOpponentDefenceDeckInfo::OnClose() { CloseScreen(object()); }

REGISTER(ArenaOpponentDefenceDeckInfo, Component) {
    FIELDS(stage, arenaDeckContainer, leaderSkillContainer, goBattleBtn, heroSlots, leaderSkilIcon, texFace,
           leaderSkillName, leaderSkillDesc, labelUserLv, labelUserName, labelScore);
    OPERATIONS(OnBattle, OnClose);
}

} // namespace game
