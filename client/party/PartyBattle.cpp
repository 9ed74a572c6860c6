#include <algorithm>
#include <utility>

#include "client/battle/entry/LobbyRoad.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/HeroNames.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/party/PartyScript.h"
#include "client/presentation/UtilScene.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/SeenScenes.h"
#include "client/shop/ProductRules.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void PartyScript::OnEnterDungeon() {
    if (arriving) return static_cast<void>(start(EnterWithoutGuest()));
    Tutorial::SendTutorialMessage("EVENT_BATTLE_ENTER");
    start(EnterOrShow());
}

// Asks the player whether to enter the battle without the guest, who is still waiting for a free slot.
Task<> PartyScript::EnterWithoutGuest() {
    if (!co_await MessageBox::Confirm(localized("Text_Party_WithoutGuest", shortNameOf(*arriving)))) co_return;
    arriving = nullptr;
    RefreshPartySlots();
    OnEnterDungeon();
}

// Enters the battle. While a battle repeats itself, this screen stays hidden; if the next battle cannot begin, the
// screen is shown again.
Task<> PartyScript::EnterOrShow() {
    co_await StartEnterDungeon();
    if (_bEnterDungeon || !m_bInitialized || !partyMainContainer || partyMainContainer->isShown()) co_return;
    setBattleRepeated(false);
    OnCancelEnterStage();
}

// Makes sure that nothing prevents the battle, then starts it. If something prevents it, the guard enables the enter
// button again.
Task<> PartyScript::StartEnterDungeon() {
    if (_bEnterDungeon) {
        log::warning("Already entering dungeon");
        co_return;
    }
    setbEnterDungeon(true);
    bool hasBegun = false;
    const Guard enableAgain([&] {
        if (!hasBegun) setbEnterDungeon(false);
    });

    if (FullInventory() != SLOT_TYPE::NONE) {
        start(CheckInventoryFull());
        co_return;
    }
    if (!bNoCost && !co_await CanPay()) co_return;
    if (const std::string why = co_await UtilFunctions::WhyClosed(world, act, stage, difficult); !why.empty()) {
        co_await MessageBox::Tell(why);
        co_return;
    }

    if (world == WORLD_TYPE::WORLDBOSS) {
        const FailureNotice failure;
        const auto [isAnswered, boss] = co_await user().arena().GetWorldBossInfo();
        if (isAnswered && boss->boss_id != 0) hasBegun = co_await EnterWorldBossProcess();
        else co_await failure.Tell("Text_WorldBoss_Closed");
        co_return;
    }

    const TempPartyInfo* shown = ShownParty();
    const int borrowed = shown && (shown->HAS_FRIEND() || shown->HAS_MERCENERY()) ? 1 : 0;
    if (!shown || shown->COUNT() <= borrowed) {
        co_await MessageBox::Tell("Text_Party_SelectParty_Plz");
        co_return;
    }
    const TempPartyInfo party = *shown;
    for (int i = 0; i < MAX_SLOT; i++)
        if (TempPartyInfo::isOpen(i, currentInfo.slots) && party.IsMyHero(i) && CheckUsedHero(*party.heroesInfo[i])) {
            MessageBox::Tell("Text_GuildWar_NotAvailableHeroInOffenceParty");
            co_return;
        }
    if (IsRaid() && !co_await IsRaidFree(party)) co_return;

    BattleEntry entry = EntryOf(party);
    // Heroes who only continue a lost battle (bNoCost) are not saved as the player's party.
    if (!bNoCost) {
        const Shared<Party> saved = EntryOf(WithoutGuests(party)).enterParty;
        saved->RefreshLeader();
        co_await user().parties().SetParty(CurrentPartyType(), LastActivePartyIndex(), saved);
    }
    hasBegun = true;
    HandOver(std::move(entry));
}

// ---- What can prevent the battle ----

// Returns an inventory that has no room for the battle's rewards, or NONE.
SLOT_TYPE PartyScript::FullInventory() const {
    using enum WORLD_TYPE;
    const WORLD_TYPE kind = currentInfo.world;
    if (kindOf(kind).isAgainstPlayers) return SLOT_TYPE::NONE;
    const auto& player = user();
    if (player.HasHeroFull()) return SLOT_TYPE::HERO;
    if (player.HasItemFull()) return SLOT_TYPE::ITEM;
    if (kind == CULVERT && player.HasGrinderFull()) return SLOT_TYPE::GRINDER;
    return (kind == DUNGEON || kind == WORLDBOSS) && player.HasRuneFull() ? SLOT_TYPE::RUNE : SLOT_TYPE::NONE;
}

static const SoldByScreen soulTicket(PRODUCT_TYPE::SOULDUNGEONCOST_1), ambushes(PRODUCT_TYPE::GUERRILLACOST_1);

// Whether the player can pay for the battle. For some dungeons he is offered more entries. Returns false even if he
// buys them: he has to press the enter button again.
Task<bool> PartyScript::CanPay() {
    std::string why;
    PopupType box{};
    if (UtilFunctions::CheckDungeonCost(world, act, stage, difficult, why, box)) co_return true;
    co_await user().account().UpdateInfo(); // a new day may have brought new entries
    if (UtilFunctions::CheckDungeonCost(world, act, stage, difficult, why, box)) co_return true;
    if (box == PopupType::POPUP_OK) {
        co_await MessageBox::Tell(why);
        co_return false;
    }
    const std::string question = entriesQuestion(world == WORLD_TYPE::SOUL ? soulTicket : ambushes, why);
    if (!co_await MessageBox::Confirm({.text = question, .bNoLocalization = true})) co_return false;
    // While the player read the question, a new day may have brought new entries.
    if (!UtilFunctions::CheckDungeonCost(world, act, stage, difficult, why, box)) co_await BuyEntries();
    co_return false;
}

Task<> PartyScript::BuyEntries() {
    auto& player = user();
    const bool forSoul = world == WORLD_TYPE::SOUL;
    if (!canPay(player, nextPrice(forSoul ? soulTicket : ambushes))) {
        co_await MessageBox::Tell("Text_NotEnoughCash");
        co_return;
    }
    const bool isBought = co_await player.shop().BuyResource(forSoul ? soulTicket : ambushes);
    setbEnterDungeon(false);
    if (!isBought) {
        co_await MessageBox::Tell(forSoul ? "Text_NotBought" : "Text_NotResetGuerilla");
        co_return;
    }
    co_await MessageBox::Tell("Text_CrystalShop_BuySuccess", {}, 10001);
    co_await (forSoul ? LobbyRoad::UpdateSoulDungeonInfo() : LobbyRoad::UpdateGuerillaDungeonInfo());
    if (forSoul) ShowPrice();
}

// Whether the raid can begin now. If the party lacks a guild member's hero, the player is asked whether to go on.
Task<bool> PartyScript::IsRaidFree(TempPartyInfo party) {
    auto& player = user();
    const int64_t guildId = player.userinfo->guildId;
    const FailureNotice failure;
    const Shared<GuildInfo> guild = co_await player.guild().GetGuildInfo(guildId);
    const Shared<GuildRaidInfo> raid = guild ? co_await player.guild().GetGuildRaidInfo(guildId) : nullptr;
    if (!guild || (!raid && currentInfo.world == WORLD_TYPE::GUILDRAID)) {
        co_await failure.Tell("Text_GuildInfo_Failed");
        co_return false;
    }
    if (currentInfo.world == WORLD_TYPE::GUILDRAID && raid->currentJoinUserPZGUID != 0) {
        std::string name = localized("Text_GuildRaid_SomeMember");
        if (guild->guild_members)
            for (auto& member : *guild->guild_members)
                if (member->pzguid == raid->currentJoinUserPZGUID) name = withoutCodes(member->name);
        const DateTime since = raid->currentJoinUserStartDate;
        co_await MessageBox::Show(
            {.text = localized("Text_GuildRaid_MemberJoining", name, since.hour(), since.minute()),
             .bNoLocalization = true,
             .onlyOk = true});
        co_return false;
    }
    co_return party.IsGuildMember(guildMemberSlot) || co_await MessageBox::Confirm("Text_Party_NoGuildMember");
}

// ---- Starting the battle ----

BattleEntry PartyScript::EntryOf(const TempPartyInfo& party) const {
    BattleEntry entry = NewEntry();
    std::vector<int64_t> own(MAX_SLOT);
    entry.scenarioHeroes.resize(MAX_SLOT);
    for (int i = 0; i < MAX_SLOT; i++) {
        if (party.IsFriend(i) || party.IsGuildMember(i)) {
            entry.friendInfo = party.IsFriend(i) ? party.friendInfo[i] : party.guildMemberInfo[i];
            entry.friendSlot = i;
        } else if (party.IsScenario(i)) {
            entry.scenarioHeroes[i] = std::dynamic_pointer_cast<CharacterInformationScenario>(party.heroesInfo[i]);
        } else {
            own[i] = party.GetUID(i);
        }
    }
    entry.enterParty = make<Party>(party.leader, own);
    return entry;
}

BattleEntry PartyScript::NewEntry() const {
    return {.world = world, .act = act, .stage = stage, .difficult = difficult, .characterDict = user().charInfo};
}

void PartyScript::HandOver(BattleEntry entry) {
    if (enterDelegate) {
        const EnterFunc enter = enterDelegate; // a copy: the call may replace enterDelegate
        enter(entry.enterParty);
    } else {
        if (HasStoryBefore()) {
            CloseBattleMenu();
            PlayStory(std::move(entry));
        } else if (EnterStageScript* loader = MakeLoader()) {
            loader->Initialize(std::move(entry), false, true);
            loader->SetEventReciever(&object());
        }
    }
    user().ClearHeroNew();
}

bool PartyScript::HasStoryBefore() const {
    const auto progress = user().GetStageInfo(world, act, stage, difficult);
    const auto hasScene = [this](int stage) {
        return EnterStageScript::hasScenario(world, difficult, act, stage, SCENE_TYPE::PRE);
    };
    if (SeenScenes::has(difficult, act, stage)) return false;
    return progress && !progress->clear && (hasScene(stage) || (stage == 1 && hasScene(0)));
}

void PartyScript::PlayStory(BattleEntry entry) {
    // The scene that opens an act is stored as stage 0.
    const bool opensAct = stage == 1 && EnterStageScript::hasScenario(world, difficult, act, 0, SCENE_TYPE::PRE);
    if (opensAct) entry.stage = 0;
    if (LobbyRoad::isOpen()) {
        LobbyRoad::SwitchToScenario(make<BattleEntry>(std::move(entry)));
    } else if (EnterStageScript* loader = LoaderOfBattle()) {
        loader->Initialize(std::move(entry));
    } else {
        log::error("[EnterDungeon] lost in {0}", currentScene());
        setbEnterDungeon(false);
    }
}

void PartyScript::OnCancelEnterStage() { Initialize(PartyScreen::Request(openedFor)); }

} // namespace game
