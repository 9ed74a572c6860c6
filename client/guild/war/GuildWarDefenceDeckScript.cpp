#include "client/guild/war/GuildWarDefenceDeckScript.h"

#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/data/Constants.h"
#include "client/guild/war/GuildWarDefenceDeckInfo.h"
#include "client/guild/war/GuildWarDefenceDeckSlot.h"
#include "client/guild/war/GuildWarLobbyScript.h"
#include "client/guild/war/GuildWarMemberSlot.h"
#include "client/guild/war/GuildWarScript.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/PartyScreen.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/Party.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NameLabel.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildWarDefenceDeckScript::Initialize(GuildWarMemberSlot* slot, bool bCamp,
                                           const Shared<GuildWarMemberInfo>& myInfo) {
    setShown(defenceDeckContainer, false);
    OnRefresh(slot, bCamp, myInfo);
}

void GuildWarDefenceDeckScript::OnRefresh(GuildWarMemberSlot* slot, bool bCamp,
                                          const Shared<GuildWarMemberInfo>& myInfo) {
    if (!slot || !slot->PLAYER_INFO()) return;
    loading.stop(); // another member may still be loading
    loading = start(ProcessInitialize({slot->NUMBER(), slot->PLAYER_INFO(), slot->MEMBER_INFO()}, bCamp, myInfo));
}

Task<> GuildWarDefenceDeckScript::ProcessInitialize(Target shown, bool bCamp, Shared<GuildWarMemberInfo> myInfo) {
    const BusySign busy;
    Shared<Party> first, second;
    ById<CharacterInformation> heroes;
    auto keep = [&](Shared<Party>& deck) {
        return tiedToTask([&](Shared<Party> party, ById<CharacterInformation> theirs) {
            deck = party;
            heroes = theirs;
        });
    };
    co_await user().guild().GetGuildWarDefenceDeck(shown.player->pzguid, shown.player->guildId, keep(first),
                                                   keep(second));
    if (!first && !second) co_return OnClose();
    target = shown;
    myGuildWarMemberInfo = myInfo;
    setShown(defenceDeckContainer, true);
    auto show = [&](const Ref<GuildWarDefenceDeckSlot>& deck, const Shared<Party>& party, int flags) {
        if (!deck) return;
        deck->Initialize(party ? party : make<Party>(), heroes, flags);
        deck->SetBattleButton(!bCamp);
    };
    show(defenceDeckSlot1, first, shown.member->defence_deck_flags0);
    show(defenceDeckSlot2, second, shown.member->defence_deck_flags1);
    with(heroSlot, [&](HeroSlot& slot) { GuildWarDeck::ShowHero(slot, shown.player->leaderInfo); });
    setName(nameLabel, format("{0}. {1}", shown.number, shown.player->name));
}

void GuildWarDefenceDeckScript::OnClose() {
    if (guildWarScript) guildWarScript->SetSlotsBattleEffect(true);
    object().hide();
}

void GuildWarDefenceDeckScript::ShowOpponentDefenceDeckInfo() {
    if (!target.player) return;
    if (auto* info = OpenScreen<GuildWarDefenceDeckInfo>())
        info->InitializeForOpponent(target.player->pzguid, target.player->guildId, targetPartyIndex);
}

// ---- The attack ----

void GuildWarDefenceDeckScript::OnBattle(Object* button) {
    start(EnterBattle(toIntOr(split(button->name(), '_').front(), 0)));
}

// Returns why the party can't be attacked, as a localisation key. Null: it can be attacked.
static const char* whyNotAttack(const GuildWarMemberInfo& target, int deck, const GuildWarMemberInfo* self) {
    if ((deck == 0 ? target.defence_deck_flags0 : target.defence_deck_flags1) <= 0)
        return "Text_GuildWar_NoRemainingBattleFlag";
    if (target.is_defence) return "Text_GuildWarEnter_CurrentBattle";
    if (!self) return "Text_GuildWar_GuildNewbieCannotEnterGuildWarMenu";
    if (self->attack_cnt_today >= Constants::MAX_GUILDWAR_COST) return "Text_GuildWar_AlreadyUsedAllAttackCount";
    return nullptr;
}

Task<> GuildWarDefenceDeckScript::EnterBattle(int defenceDeckIndex) {
    if (isEntering || !target.member) co_return;
    const During entering(isEntering);
    if (const char* why = whyNotAttack(*target.member, defenceDeckIndex, myGuildWarMemberInfo.get())) {
        co_await MessageBox::Tell(why);
        co_return;
    }
    Shared<std::vector<int>> banned;
    {
        const BusySign busy;
        banned = co_await user().guild().GetGuildWarBannedHeroesInfo();
    }
    if (!LobbyRoad::isOpen()) {
        log::error("[GuildWarDefenceDeckScript.BattleProcess]worldmapScript is null");
        co_return;
    }
    const int64_t opponent = target.player->pzguid;
    const std::string name = target.player->name;
    targetPartyIndex = defenceDeckIndex;
    LobbyRoad::OpenBattleParty({.world = WORLD_TYPE::GUILDARENA,
                                .act = 1,
                                .stage = 1,
                                .difficulty = DUNGEON_DIFFICULTY::EASY,
                                .function_enter =
                                    [self = Ref(*this), opponent, defenceDeckIndex, name](Shared<Party> party) {
                                        if (party && self) self->EnterDelegate(opponent, defenceDeckIndex, party, name);
                                    },
                                .used_vnums = myGuildWarMemberInfo->my_hero_use_ids,
                                .banned_vnums = banned ? *banned : std::vector<int>()});
}

void GuildWarDefenceDeckScript::EnterDelegate(int64_t opponentPZGUID, int defenceDeckIndex,
                                              Shared<Party> myOffenceParty, std::string opponentName) {
    if (!isStarting) start(BattleProcess(opponentPZGUID, defenceDeckIndex, myOffenceParty, std::move(opponentName)));
}

static EnterStageScript* newLoader() {
    if (LobbyRoad::isOpen()) return LobbyRoad::BuildEnterStageScript();
    const UIBattleHUD* hud = UIBattleHUD::Current();
    return hud && hud->enterStageScript ? UtilFunctions::CloneEnterStage(hud->enterStageScript->object()) : nullptr;
}

// Begins the battle against the chosen party. Loads that party again, since it may have changed in the meantime.
Task<> GuildWarDefenceDeckScript::BattleProcess(int64_t opponentPZGUID, int defenceDeckIndex,
                                                Shared<Party> myOffenceParty, std::string opponentName) {
    const During starting(isStarting);
    Shared<Party> party;
    ById<CharacterInformation> heroes;
    {
        const BusySign busy;
        auto keep = [&](int deck) {
            return tiedToTask([&, deck](Shared<Party> found, ById<CharacterInformation> theirs) {
                if (deck != defenceDeckIndex || !found) return;
                party = make<Party>(*found);
                heroes = theirs;
            });
        };
        co_await user().guild().GetGuildWarDefenceDeck(opponentPZGUID, target.player->guildId, keep(0), keep(1));
    }
    if (!party) { // the request has failed, and the player has seen a message
        LobbyRoad::CloseBattleParty();
        co_return;
    }
    GuildWarDeck::FillEmpty(*party, heroes, opponentPZGUID);
    EnterStageScript* loader = newLoader();
    if (!loader) {
        log::error(UtilFunctions::GetUIRoot() ? "[GuildWarDefenceDeckScript.BattleProcess]worldmapScript is null"
                                              : "[GuildWarDefenceDeckScript.BattleProcess]uiRoot is null");
        co_return;
    }
    loader->InitializeGuildArena(myOffenceParty, user().charInfo, opponentPZGUID, defenceDeckIndex, opponentName, party,
                                 heroes);
    LobbyRoad::CloseBattleParty();
}

REGISTER(GuildWarDefenceDeckScript, Component) {
    FIELDS(guildWarScript, defenceDeckContainer, defenceDeckSlot1, defenceDeckSlot2, heroSlot, nameLabel);
    OPERATIONS(OnBattle, ShowOpponentDefenceDeckInfo, OnClose);
}

} // namespace game
