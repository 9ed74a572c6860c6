#include "client/party/PartyScript.h"

#include <algorithm>

#include "client/battle/entry/LobbyRoad.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/UtilRewards.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/party/PartyGuests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/ServerInfo.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/StagePicture.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/core/Scene.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- Opening ----

void PartyScript::Initialize(const PartyScreen::Request& request) {
    openedFor = request;
    chosenTab = -1;
    setUp.stop();
    setbEnterDungeon(false);
    world = request.world;
    act = request.act;
    stage = request.stage;
    difficult = request.difficulty;
    enterDelegate = request.function_enter;
    ignore_uids = request.ignore_ids;
    bNoCost = request.bNoCost;
    bIgnoreFriendScenario = request.bIgnoreFriendScenario;
    SetUsedHeroesByCharacter(request.used_vnums);
    SetBannedHeroesByCharacter(request.banned_vnums);

    const BattleKind& kind = kindOf(world);
    currentInfo = GameDataTable::Instance().GetStageRewardInfo(kind.stages(), act, stage, difficult);
    if (kind.stagesOf) currentInfo.world = world;
    scenarioHeroes.clear();
    arriving = nullptr;
    UtilFunctions::PlayUITweens(object(), false, false);

    setShown(continueButton, bNoCost);
    setShown(enterButton, !bNoCost);
    with(myLeaderToggle, [](Toggle& toggle) { toggle.set(true); });
    with(heroInv, [](HeroInventoryDoc& list) { list.Clear(); });
    for (auto& hidden : {autoBattleButton, autoBattleDisable, autoBattlePopup, favoriteMenuPanel})
        setShown(hidden, false);
    setShown(mercenaryToggle, false);
    ShowTitle();
    ShowPrice();
    const int sets = user().FIRST_LOCKED_FAVORITE_SLOT_INDEX();
    for (int i = 0; i < static_cast<int>(favoriteLocks.size()); i++) setShown(favoriteLocks[i], i >= sets);

    m_bInitialized = bAutoReady = bMercenaryLeader = false;
    UpdateMercenaryLeaderButton();
    setUp = start(InitializeProcess(request.bIgnoreAutoBattle));
}

void PartyScript::ShowTitle() {
    const std::string name = stageTitle(currentInfo.world, act, stage, difficult);
    setText(title, name.empty() ? localized("Text_Party_Title") : name);
}

void PartyScript::ShowPrice() {
    const BattleKind& kind = kindOf(currentInfo.world);
    const EntryPrice* price = kind.price ? kind.price : &EntryPrice::Stamina;
    struct PriceTag {
        const EntryPrice* price;
        const Ref<Object>& object;
        const Ref<Label>& label;
    };
    const PriceTag usual = {nullptr, keyEnterObject, keyEnterLabel};
    const PriceTag special[] = {{&EntryPrice::GoldenTicket, goldenTicketEnterObject, goldenTicketEnterLabel},
                                {&EntryPrice::ArenaKey, arenaEnterObject, arenaEnterLabel},
                                {&EntryPrice::AdventKey, adventEnterObject, adventEnterLabel}};
    for (auto& tag : special) setShown(tag.object, false);
    setShown(keyEnterObject, false);
    for (auto& text : {raidEnterLabel, guildWarBattleEnterLabel}) setShown(text, false);
    setShown(WorldBossBigBackSprite, IsWorldBoss());
    const bool isCulvert = currentInfo.world == WORLD_TYPE::CULVERT;
    setShown(enterPropType, isCulvert);
    if (isCulvert) setText(enterPropType, localized(format("Text_EnterProp_{0}", act)));
    if (IsWorldBoss()) return;

    std::string cost = format("-{0}", currentInfo.cost);
    if (price == &EntryPrice::SoulTicket) {
        const auto& player = user();
        cost = format("{0} / {1}", player.userinfo ? price->Owned(player) : 0, Constants::MAX_SOUL_COST);
    } else if (kind.entryText || currentInfo.cost == 0) {
        const auto& text = currentInfo.world == WORLD_TYPE::GUILDARENA ? guildWarBattleEnterLabel : raidEnterLabel;
        setShown(text, true);
        return setText(text, localized(kind.entryText ? kind.entryText : "Text_Free"));
    }
    const auto own = std::ranges::find(special, price, &PriceTag::price);
    const PriceTag& tag = own == std::end(special) ? usual : *own;
    with(keyEnterObject, [&](Object& key) { setSprite(Ref<Sprite>(key.component<Sprite>()), price->Icon()); });
    setShown(tag.object, true);
    setText(tag.label, cost);
}

void PartyScript::ShowOwnCost() {
    const auto* player = UserDataManager::Instance.get();
    if (!player || !player->userinfo) return;
    const UserInfo& self = *player->userinfo;
    const BattleKind& kind = kindOf(currentInfo.world);
    const bool isShown = kind.price && kind.showsPurse;
    setShown(Ref<Object>(ownCost ? ownCost->object().parent() : nullptr), isShown);
    if (!isShown) return;
    const int owned = kind.price->Owned(*player);
    setSprite(ownCostIcon, kind.price->Icon());
    setText(ownCost,
            kind.price == &EntryPrice::Stamina ? format("{0} / {1}", owned, self.maxKey()) : std::to_string(owned));
}

// ---- Loading the player's data ----

Task<> PartyScript::InitializeProcess(bool bIgnoreAutoBattle) {
    auto& player = user();
    if ((!player.userinfo || player.userinfo->pzguid == 0) && !co_await LogIn()) {
        loadScene(1); // the title
        co_return;
    }
    const bool setsOut = std::exchange(openedFor.setsOut, false);
    setShown(waiting, setsOut);
    setShown(background, !setsOut && (LobbyRoad::isOpen() || bIgnoreAutoBattle));
    setShown(partyMainContainer, false);
    setShown(heroInv, false);
    co_await Fetch();
    if (setsOut) {
        m_bInitialized = true;
        OnEnterDungeon();
        co_return;
    }

    const bool repeats = isBattleRepeated() && !bIgnoreAutoBattle && !LobbyRoad::isOpen();
    if (repeats) { // the result screen starts the next battle, so this screen stays hidden
        m_bInitialized = bAutoReady = true;
        co_return;
    }

    for (auto& [tab, party] : temp_parties)
        if (party.COUNT() > 0) {
            addGuests(party, WaitingGuests(party), Rules(), currentInfo.slots);
            FillFreeSlots(party);
        }
    setShown(background, true);
    setShown(partyMainContainer, true);
    ShowSlots();
    UpdateDisableHeroes();
    UpdateSlots(LastActivePartyIndex());
    setShown(heroInv, true);
    setShown(friendsToggle, true);
    ShowForPartyType();
    with(myHeroesToggle, [&](Toggle& toggle) { toggle.isOn() ? OnMyToggle(&toggle) : toggle.set(true); });
    const int shown = LastActivePartyIndex();
    if (shown < static_cast<int>(partyIndex.size())) with(partyIndex[shown], [](Toggle& tab) { tab.set(true); });
    m_bInitialized = true;

    co_await until([this] {
        return std::ranges::all_of(object().all<Tween>(), [](Tween* tween) { return tween->factor() >= 1; });
    });
    Tutorial::SendTutorialMessage("EVENT_PARTY");
    bAutoReady = true;
    if (const TempPartyInfo* party = ShownParty(); party && !Tutorial::IsPlayingTutorial()) {
        const auto& cards = GetPartySlots();
        for (int slot = 0; slot < std::min(MAX_SLOT, static_cast<int>(cards.size())); slot++)
            if (party->IsScenario(slot) && cards[slot])
                co_return showGuestHint(*party->heroesInfo[slot], cards[slot]->object());
        const auto guest = HelpfulGuest(*party);
        if (guest && guestButton && guestButton->isActive()) showGuestHint(*guest, *guestButton);
    }
}

Task<> PartyScript::Fetch() {
    BusySign busy;
    co_await user().heroes().GetCharacterInfo();
    InitTempParties();
    co_await FetchDefenceDecks();
    co_await FetchGuests();
    ProposeParties();
}

// Logs in with the developer's account, if a developer has started the party screen as a scene of its own. Returns
// false if that is not possible.
Task<bool> PartyScript::LogIn() {
    const auto account = PlayerPrefsScript::GetString("DeveloperAccount");
    if (!ServerInfo::Current().DevMode || !account || account->empty()) co_return false;
    auto& player = user();
    if (!co_await player.account().Login(*account, true, "")) co_return false;
    co_await player.Initialize();
    if (player.charInfo)
        for (auto& [id, hero] : *player.charInfo) hero->owner = player.userinfo->pzguid;
    co_return true;
}

void PartyScript::Fill(TempPartyInfo& party, const Party& saved) const {
    const auto& heroes = user().charInfo;
    party.Clear();
    party.leader = saved.leader;
    for (int i = 0; heroes && i < MAX_SLOT; i++)
        if (saved.Get(i) != 0) party.heroesInfo[i] = heroes->valueOr(saved.Get(i), nullptr);
}

void PartyScript::InitTempParties() {
    temp_parties.clear();
    for (int i = 0; i < Constants::USER_MAX_PARTYSLOT; i++)
        Fill(temp_parties[i], *user().GetParty(CurrentPartyType(), i));
}

Task<> PartyScript::FetchDefenceDecks() {
    auto& player = user();
    if (CurrentPartyType() == PARTY_TYPE::ARENA_DEFENCE) {
        const Shared<Party> deck = co_await player.arena().GetArenaDefenceParty();
        if (!deck) co_return;
        TempPartyInfo& party = temp_parties[LastActivePartyIndex()];
        Fill(party, *deck);
        party.RefreshLeader(currentInfo.slots);
    }
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE)
        for (int i : {0, 1}) temp_parties[i].RefreshLeader(currentInfo.slots);
}

Task<> PartyScript::FetchGuests() {
    if (kindOf(currentInfo.world).isAgainstPlayers || currentInfo.act == 0) co_return;
    if (!GameDataTable::Instance().GetScenarioHeroData(world, act, stage, difficult)) co_return;
    const auto guests = co_await user().world().GetScenarioHeroInfo(world, act, stage, difficult);
    if (guests) scenarioHeroes = *guests;
}

// ---- What the kind of battle shows ----

void PartyScript::ShowSlots() {
    setShown(PartySlotContainerForGuildArena, IsDeckAmount(5));
    setShown(PartySlotContainerForWorldBoss, IsDeckAmount(worldBossPlaces));
    setShown(PartySlotContainer, !IsDeckAmount(5) && !IsDeckAmount(worldBossPlaces));
    setShown(mercenaryMember, false); // hidden first: the loop may show it again as one of the slots
    const auto& cards = GetPartySlots();
    for (int slot = 0; slot < MAX_SLOT; slot++) {
        const bool isOpen = TempPartyInfo::isOpen(slot, currentInfo.slots);
        if (slot < static_cast<int>(cards.size())) setShown(cards[slot], isOpen);
        if (slot < static_cast<int>(lockMarker.size())) setShown(lockMarker[slot], !isOpen);
    }
    if (IsRaid()) {
        with(mercenaryMember, [](HeroSlot& card) {
            card.object().show();
            card.SetEmpty();
        });
        if (lockMarker.size() > guildMemberSlot) setShown(lockMarker[guildMemberSlot], false);
    }

    setShown(autoBattleButton, UtilFunctions::AvailAutoButton(world, act, stage, difficult));
    if (const BattleKind& kind = kindOf(world); kind.isRepeatable && kind.progress) {
        const auto progress = user().GetStageInfo(world, act, stage, difficult);
        setShown(autoBattleDisable, !progress || !progress->clear);
    }
}

bool PartyScript::IsWorldBoss() const { return UtilFunctions::IstWorldBossParty(CurrentPartyType()); }
bool PartyScript::IsRaid() const {
    const PARTY_TYPE type = CurrentPartyType();
    return type == PARTY_TYPE::GUILDRAID || type == PARTY_TYPE::GUILDPRACTICE;
}

void PartyScript::ShowForPartyType() {
    using enum PARTY_TYPE;
    const PARTY_TYPE type = CurrentPartyType();
    const bool saves = type == ARENA_DEFENCE || type == GUILD_ARENA_DEFENCE;
    const bool attacks = type == ARENA_OFFENSE || type == ARENATWO || type == GUILD_ARENA_OFFENCE;
    const BattleKind& kind = kindOf(currentInfo.world);
    setShown(ArenaPartySaveContainer, saves);
    setShown(BattleWorldBossContainer, IsWorldBoss());
    setShown(BattleEnterContainer, !saves && !IsWorldBoss());
    setShown(oppenentDeckButton, attacks);
    setShown(friendsToggle, kind.lenders == Lenders::Friends && !bIgnoreFriendScenario);
    setShown(mercenaryToggle, kind.lenders == Lenders::Guild);

    setShown(ActivePartyButtonContainer, kind.tabs > 1);
    for (int i = 0; i < static_cast<int>(partyIndex.size()); i++) setShown(partyIndex[i], i < kind.tabs);
    for (Grid* row : object().allBelow<Grid>()) row->RepositionLater(); // closes the gaps that hidden buttons leave
}

PARTY_TYPE PartyScript::CurrentPartyType() const { return partyTypeOf(currentInfo.world, act); }

// ---- The tab that was last used ----

int PartyScript::LastActivePartyIndex() const {
    const PARTY_TYPE type = CurrentPartyType();
    // The chosen tab stays selected even if its party is empty: the player wants to fill it.
    if (chosenTab >= 0 && !StoredKeys::ActivePartyIndex(type, currentInfo.act).empty()) return chosenTab;
    return SavedPartyIndex(type, currentInfo.act);
}

int PartyScript::SavedPartyIndex(PARTY_TYPE type, int act) {
    const std::string key = StoredKeys::ActivePartyIndex(type, act);
    if (key.empty()) return 0;
    const int stored = PlayerPrefsScript::GetInt(key);
    switch (type) {
        using enum PARTY_TYPE;
        case FRIEND_BATTLE:
        case GUILDRAID:
        case GUILDPRACTICE:
        case GUILD_ARENA_DEFENCE:
        case GUILD_ARENA_OFFENCE: return stored;
        default: break;
    }
    if (UtilFunctions::IstWorldBossParty(type)) return stored;
    auto isFilled = [&](int i) { return user().GetParty(type, i)->Count() > 0; };
    if (isFilled(stored)) return stored;
    for (int i = 0; i < Constants::USER_MAX_PARTYSLOT; i++)
        if (isFilled(i)) return i;
    return 0;
}

void PartyScript::setLastActivePartyIndex(int index) {
    const std::string key = StoredKeys::ActivePartyIndex(CurrentPartyType(), currentInfo.act);
    if (key.empty()) return;
    PlayerPrefsScript::SetInt(key, index);
    chosenTab = index;
}

// ---- Leaving ----

void PartyScript::setbEnterDungeon(bool on) {
    if (_bEnterDungeon == on) return;
    _bEnterDungeon = on;
    Button* button = world == WORLD_TYPE::WORLDBOSS ? WorldBossEnterButton.get()
                     : enterButton                  ? enterButton->component<Button>()
                                                    : nullptr;
    if (button) button->setEnabled(!on);
}

void PartyScript::BringToFront() {
    if (Panel* panel = object().component<Panel>()) panel->depth += 1000;
}

void PartyScript::OnBackButton() { start(CheckBack()); }

Task<> PartyScript::CheckBack() {
    auto& player = user();
    if (CurrentPartyType() == PARTY_TYPE::GUILD_ARENA_DEFENCE && player.IsGuildWarDefenceTime()) {
        bool isChanged = false, isEmpty = false;
        for (int i : {0, 1}) {
            isChanged |= !temp_parties[i].IsSame(*player.GetParty(CurrentPartyType(), i));
            isEmpty |= temp_parties[i].COUNT() == 0;
        }
        if (isChanged && !co_await MessageBox::Confirm("Text_NotSavedGuildWarDefencePartyWarning")) co_return;
        if (!isChanged && isEmpty && !co_await MessageBox::Confirm("Text_SomeGuildWarDefencePartyAreEmptyWarning"))
            co_return;
    }
    if (IsWorldBoss()) used_vnums.clear();
    Back();
}

void PartyScript::Back() {
    if (LobbyRoad::isOpen()) {
        LobbyRoad::CloseBattleParty();
        if (kindOf(currentInfo.world).hasStagePopup) LobbyRoad::OpenBattleInfo(world, act, stage, difficult);
    } else {
        CloseScreen(object());
    }
    user().ClearHeroNew();
    std::exchange(enterDelegate, {})(nullptr);
}

void PartyScript::onFrame() { ShowOwnCost(); }

void PartyScript::onEnabled() {
    with(leaderButton, [](Toggle& toggle) { toggle.set(false); });
}
void PartyScript::onDisabled() {
    m_bInitialized = false;
    setbEnterDungeon(false);
    bMercenaryLeader = false;
    FristShowMyToggleCount = 0;
}

REGISTER(PartyScript, Component) {
    FIELDS(waiting, background, title, strength, ownCost, ownCostIcon, partyMembers, partyMembersForGuildArena,
           partyMembersForWorldBoss, mercenaryMember, mercenaryLeaderButton, mercenaryPartyInfoLabel, myLeaderToggle,
           leaderButton, partyMainContainer, partyIndex, leaderMarker, leaderMarkerForGuildArena,
           leaderMarkerForWorldBoss, lockMarker, heroInv, leaderSkillIcon, leaderSkillName, leaderSkillDesc,
           leaderContainer, PartySlotContainer, PartySlotContainerForGuildArena, PartySlotContainerForWorldBoss,
           BattleEnterContainer, ArenaPartySaveContainer, ActivePartyButtonContainer, BattleWorldBossContainer,
           myHeroesToggle, friendsToggle, mercenaryToggle, keyEnterObject, arenaEnterObject, goldenTicketEnterObject,
           adventEnterObject, keyEnterLabel, arenaEnterLabel, goldenTicketEnterLabel, adventEnterLabel, raidEnterLabel,
           guildWarBattleEnterLabel, enterButton, continueButton, oppenentDeckButton, autoBattleButton,
           autoBattleDisable, autoBattlePopup, autoMenus, enterPropType, favoriteMenuPanel, favoriteLocks,
           favoriteMenuLabel, WorldBossBigBackSprite, WorldBossEnterButton, guestButton, guestName, nobodyText);
    OPERATIONS(OnBackButton, OnSelectParty, OnMyLeaderToggle, OnMercenaryToggle, OnMercenaryLeaderView,
               OnHeroInventorySlotClick, OnPartySlotClick, OnStrongest, OnGuest, OnLeaderBtn, OnMyToggle, OnFriends,
               OnMercenarys, OnFavoriteMenu, OnNoFavorite, OnFavoriteSelect, OnRefreshHeroes, OnEnterDungeon,
               OnCancelEnterStage, OnAutoBattlePanel, CloseAutoBattlePanel, OnAutoBattleEnter, OnBattleFail,
               OnChapterFinish, OnHeroMaxLevel, OnKeyNotEnough, OnRetryAfter20MinElapsed, OnPopupIgnore,
               OnAutoDisableToolTip, SaveArenaDefenceDeck, OnArenaOppenentDeck);
}

} // namespace game
