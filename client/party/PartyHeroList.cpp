#include <algorithm>

#include "client/data/Heroes.h"
#include "client/data/SpecialUnits.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static bool isSkillMaterial(const CharacterInformation& hero) { return hero.proto()->Job == JOB_TYPE::Skill; }

// ---- The player's heroes, and guests of the story ----

void PartyScript::OnMyToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    if (FristShowMyToggleCount < 3) FristShowMyToggleCount++; // the screen itself makes the first three calls
    else UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    heroInv->setSELECTED_GRID(0);
    SetMyHeroes(Tutorial::IsPlayingTutorial() ? -1 : PlayerPrefsScript::GetInt("SelectedFavoriteIndex", -1));
}

void PartyScript::SetMyHeroes(int setIndex) {
    const auto& player = user();
    std::vector<Shared<CharacterInformation>> heroes;
    if (!bIgnoreFriendScenario) heroes.assign(scenarioHeroes.begin(), scenarioHeroes.end());

    auto add = [&](const Shared<CharacterInformation>& hero) {
        if (hero && !isSkillMaterial(*hero)) heroes.push_back(hero);
    };
    if (setIndex >= player.FIRST_LOCKED_FAVORITE_SLOT_INDEX()) setIndex = -1; // the player no longer has this set
    if (setIndex < 0) {
        for (auto& [id, hero] : *player.charInfo) add(hero);
    } else {
        for (int64_t id : (*player.heroFavorites)[static_cast<size_t>(setIndex)]) add(ownHero(id));
    }
    setText(favoriteMenuLabel,
            setIndex < 0 ? localized("Text_FavoriteMenu") : localized("Text_Favorite_Set", setIndex + 1));
    RefreshMyHeroSlots(std::move(heroes));
    heroInv->ApplyGrid(false);
    heroInv->view->ScrollToStart();
}

void PartyScript::RefreshMyHeroSlots(std::vector<Shared<CharacterInformation>> heroes) {
    SetMode(HERO_MODE::HEROES);
    auto isListed = [&](const Shared<CharacterInformation>& hero) {
        return heroInv->HasHero(hero->id, dynamic_cast<CharacterInformationScenario*>(hero.get()));
    };
    bool isNew = std::exchange(bUpdatedDisableHeroes, false) || heroes.empty() || // an empty list shows a text
                 heroInv->COUNT() != static_cast<int>(heroes.size()) || !std::ranges::all_of(heroes, isListed);
    const bool isTutorial = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    if (isTutorial) {
        std::erase_if(heroes, [](auto& hero) { return hasRule(hero->vnum, BarredInTutorial); });
        isNew = true;
    }
    setEnabled(Ref<Component>(heroInv->view->rows->object().above<ScrollView>()), !isTutorial);
    if (isNew) {
        heroInv->Initialize(heroes);
        MarkHeroesElsewhere();
    }
    UpdateHeroInventorySlotSelectMarker();
    BanOtherElements();
}

void PartyScript::MarkHeroesElsewhere() {
    switch (world) {
        using enum WORLD_TYPE;
        case GUILDARENA:
        case GUILDARENA_DEFENCE_DECK: heroInv->SetBannedHeroesByCharacter(banned_vnums); [[fallthrough]];
        case WORLDBOSS: return heroInv->SetDisableHeroesByCharacter(used_vnums);
        default:
            if (ignore_uids) heroInv->SetDisableHeroes({ignore_uids->begin(), ignore_uids->end()});
    }
}

void PartyScript::BanOtherElements() {
    if (const PartyRules rules = Rules(); rules.isOneElement) heroInv->SetBannedHeroesByProp(rules.element);
}

void PartyScript::SetMode(HERO_MODE mode) {
    currentMode = mode;
    const bool comesLater = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC); // a beginner can't find friends yet
    setKey(nobodyText, mode != HERO_MODE::FRIENDS ? "Text_HeroList_Empty"
                       : comesLater               ? "Text_Party_FriendsLater"
                                                  : "Text_Party_NoFriends");
    if (favoriteMenuLabel) favoriteMenuLabel->object().parent()->show(mode == HERO_MODE::HEROES);
}

// ---- Marks of the heroes in the party ----

PartyScript::HERO_MODE PartyScript::ListContaining(const TempPartyInfo& party, int slot) {
    return party.IsFriend(slot)        ? HERO_MODE::FRIENDS
           : party.IsGuildMember(slot) ? HERO_MODE::MERCENARY
                                       : HERO_MODE::HEROES;
}

void PartyScript::UpdateHeroInventorySlotSelectMarker() {
    heroInv->ClearSelectedInfo();
    const TempPartyInfo* party = ShownParty();
    for (int i = 0; party && i < MAX_SLOT; i++)
        if (party->heroesInfo[i] && currentMode == ListContaining(*party, i))
            heroInv->SetSelectHeroStatus(party->GetUID(i), true, false, party->IsScenario(i));
}
void PartyScript::OnRefreshHeroes() { UpdateHeroInventorySlotSelectMarker(); }

// ---- Favourites ----

void PartyScript::OnFavoriteMenu() {
    if (favoriteMenuPanel && myHeroesToggle && myHeroesToggle->isOn())
        favoriteMenuPanel->show(!favoriteMenuPanel->isShown());
}
void PartyScript::OnNoFavorite() {
    SetMyHeroes(-1);
    setShown(favoriteMenuPanel, false);
}
void PartyScript::OnFavoriteSelect(Button* button) {
    const auto parts = split(button->object().name(), '_');
    SetMyHeroes(toInt(parts.at(2)) - 1);
    setShown(favoriteMenuPanel, false);
}

// ---- Heroes of friends and guild members. Their id in the list is the player id of their owner. ----

void PartyScript::OnFriends(Toggle* toggle) {
    if (!toggle->isOn()) return;
    setShown(favoriteMenuPanel, false);
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    heroInv->setSELECTED_GRID(1);
    start(FriendsProcess());
}
void PartyScript::OnMercenarys(Toggle* toggle) {
    if (!toggle->isOn()) return;
    setShown(favoriteMenuPanel, false);
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_BtTouch);
    heroInv->setSELECTED_GRID(1);
    start(MercenarysProcess());
}

static std::vector<Shared<FriendInformation>> lendersOf(const auto& players) {
    std::vector<Shared<FriendInformation>> lenders;
    for (const Shared<FriendInformation>& each : players) {
        if (!each || !each->leaderInfo || isSkillMaterial(*each->leaderInfo)) continue;
        each->leaderInfo->id = each->pzguid;
        lenders.push_back(each);
    }
    return lenders;
}

Task<> PartyScript::FriendsProcess() {
    if (kindOf(currentInfo.world).lenders == Lenders::None) {
        co_await MessageBox::Tell("Text_League_Deck_NoFriends");
        with(myHeroesToggle, [](Toggle& toggle) { toggle.set(true); });
        co_return;
    }
    auto& player = user();
    if (!player.friendInfos) {
        BusySign busy;
        co_await player.social().GetGameFriendList();
    }
    if (!friendsToggle->isOn()) co_return;
    std::vector<Shared<FriendInformation>> friends;
    if (player.friendInfos)
        for (auto& [id, each] : *player.friendInfos) friends.push_back(each);
    RefreshFriendSlots(lendersOf(friends));
    heroInv->ApplyGrid(false);
    heroInv->view->ScrollToStart();
}

Task<> PartyScript::MercenarysProcess() {
    auto& player = user();
    const int64_t own = player.userinfo->pzguid, guildId = player.userinfo->guildId;
    const FailureNotice failure;
    Shared<GuildInfo> guild;
    Shared<GuildRaidInfo> raid;
    {
        BusySign busy;
        guild = co_await player.guild().GetGuildInfo(guildId);
        if (guild) raid = co_await player.guild().GetGuildRaidInfo(guildId);
    }
    if (!mercenaryToggle->isOn()) co_return;
    std::vector<Shared<GuildMemberInformation>> members;
    if (guild && guild->guild_members && raid) members = *guild->guild_members;
    std::erase_if(members, [&](auto& member) { return member->pzguid == own; });
    for (auto& member : members)
        if (std::ranges::count(raid->used_member_pzguid, member->pzguid) > 0)
            member->nextFriendUsableDate = UserDataManager::Now() + TimeSpan::days(1);
    RefreshGuildmemberSlots(lendersOf(members));
    heroInv->ApplyGrid(false);
    heroInv->view->ScrollToStart();
    if (!raid) co_await failure.Tell("Text_GuildInfo_Failed");
}

void PartyScript::ListLenders(const std::vector<Shared<FriendInformation>>& lenders) {
    const bool isSame = std::ranges::equal(lenders, heroInv->heroInfos, {}, &FriendInformation::pzguid,
                                           [](auto& entry) { return entry->KEY_UID(); });
    if (!isSame || lenders.empty()) heroInv->Initialize(lenders);
    UpdateHeroInventorySlotSelectMarker();
}
void PartyScript::RefreshFriendSlots(const std::vector<Shared<FriendInformation>>& friends) {
    SetMode(HERO_MODE::FRIENDS);
    ListLenders(friends);
    BanOtherElements();
}
void PartyScript::RefreshGuildmemberSlots(const std::vector<Shared<FriendInformation>>& members) {
    SetMode(HERO_MODE::MERCENARY);
    ListLenders(members);
    const bool isPractice = kindOf(currentInfo.world).isRaidPractice();
    for (auto& member : members) heroInv->SetAlwaysUseForGuild(member->pzguid, isPractice);
}

} // namespace game
