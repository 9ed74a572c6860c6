// What is new, what is closed, and the short ways from quests to what they ask for.
#include <algorithm>

#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/SummonedHeroes.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Badges ----

void WorldMapScript::UpdateNotifies() {
    UserDataManager& player = *UserDataManager::Instance;
    const bool isHidden = player.serverLockInfo && player.serverLockInfo->bOffNewForIOS;
    const auto& summons = player.userSummonResourceInformation;
    setShown(FriendNotify, player.hasNewFriendEvent);
    setShown(MailNotify, player.hasNewMailEvent());
    setShown(HeroNotify, player.HasNewHeroEvent());
    setShown(QuestNotify, player.IS_NEWQUEST(QUEST_CATEGORY::NONE));
    setShown(ShopNotify, player.IS_STOREREFRESH() || (summons && summons->bScrollGet));
    setShown(GuildNotify, !isHidden && player.userinfo && player.userinfo->guildId != 0 &&
                              (player.CAN_GUILD_ATTENDANCE() || player.IS_NEW_GUILDRAID() || player.IS_NEW_GUILDWAR() ||
                               player.HAS_GUILD_REWARD()));
    setShown(DungeonNotify, !isHidden && (player.CAN_PLAY_SOULDUNGEON() || player.HAS_ARENA_REWARD() ||
                                          player.IS_TOWER_NEW() || player.IS_CULVERT_NEW()));
    if (!NewGuildMessageNotify || !NewGuildMessage) return;
    NewGuildMessageNotify->show(player.HAS_GUILD_NEW_MESSAGE());
    if (player.HAS_GUILD_NEW_MESSAGE()) setText(NewGuildMessage, latestMessage(*player.userinfo->lastUpdatedGuildInfo));
}

// Who has written on the guild's board, the beginning of the text, and when.
std::string WorldMapScript::latestMessage(const GuildInfo& guild) {
    std::string message = withoutCodes(guild.guildBoardRecentMessage);
    if (const auto parts = split(message, ':'); parts.size() == 2) {
        std::string text(trimmed(parts[1]));
        if (characterCount(text) > 8) text = characters(text, 0, 7) + "...";
        message = format("{0} -\n{1}", parts[0], text);
    }
    const std::string when = UtilFunctions::MakeTimeSpanString(guild.guildBoardLastUpdate);
    return format("{0} ({1})", message, when.empty() ? localized("Text_Now") : when);
}

void WorldMapScript::LockIconInit() {
    const bool isEarly = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    setShown(friendLockIcon, isEarly);
    setShown(InvLockIcon, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::HERO_INV));
    const auto& locks = UserDataManager::Instance->serverLockInfo;
    const bool isClosed[] = {isEarly, isEarly, isEarly, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::GUILD),
                             !locks || !locks->bCostumeShop};
    for (size_t i = 0; i < LockIcons.size(); i++) setShown(LockIcons[i], i < std::size(isClosed) && isClosed[i]);
}

void WorldMapScript::TutorialGuildMakerInit() {
    for (auto& mark : TutorialGuideMakers) UtilFunctions::CallPanel(mark.get(), "Initialize"); // most are hidden
}

void WorldMapScript::UpdateDailyQuestClearStatus() {
    if (!DailyQuestClearStatus) return;
    const auto quests = UserDataManager::Instance->DailyQuest();
    const auto done = std::ranges::count(quests, QUEST_STATUS::FINISH, &QuestInformation::status);
    setText(DailyQuestClearStatus, localized("Text_DailyQuestCompleteStatus", done, quests.size()));
}

// ---- Finished quests: of several that one answer reports, the last is shown ----

void WorldMapScript::ShowCompletedQuest() {
    if (LoadingProgressScript::LoadingCount > 0 || !UserDataManager::Instance) return;
    auto& completed = UserDataManager::Instance->completedQuestInfos;
    if (completed.empty()) return;
    const Shared<QuestInformation> last = completed.back();
    completed.clear();
    if (currentQuestComplete || currentMenu == ECurrentMenu::Quest || IsActivedFestivalObj) return;
    const auto quest = GameDataTable::Instance().GetQuestData(last->proto_id);
    if (quest && (quest->category == QUEST_CATEGORY::MISSION || quest->type == QUEST_TYPE::LOGIN)) return;
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    if (panels && panels->Exists(UtilFunctions::questCompleteAssetName))
        currentQuestComplete = UtilFunctions::CreateQuestCompletePopup(last);
}

void WorldMapScript::CompleteQuestEnd() {
    if (!currentQuestComplete) return;
    currentQuestComplete->hide();
    currentQuestComplete->destroy();
    currentQuestComplete = nullptr;
}

// ---- Short ways ----

bool WorldMapScript::QuestShortCut(QUEST_CATEGORY category, QUEST_SHORTCUT shortcut, std::string& local_str) {
    using enum QUEST_SHORTCUT;
    local_str.clear();
    const UserDataManager& player = *UserDataManager::Instance;
    auto isClosed = [&](Tutorial::LOCK_CATEGORY lock) { return Tutorial::IsLock(lock, &local_str); };
    auto leave = [&](bool toTown) {
        if (category == QUEST_CATEGORY::FESTIVAL) CloseFestival();
        else if (toTown) SwitchQuestToMap();
        else CloseQuest_DirectClose();
    };
    struct Way {
        QUEST_SHORTCUT shortcut;
        bool toTown; // otherwise the panel opens over the present view
        void (*open)(WorldMapScript&);
        std::optional<Tutorial::LOCK_CATEGORY> lock = {};
    };
    static const Way ways[] = {
        {ADVENT, false, [](WorldMapScript& hub) { hub.OpenHeroAdventDungeon(); }, Tutorial::LOCK_CATEGORY::HEROADVENT},
        {WORLDBOSS, true, [](WorldMapScript& hub) { hub.OpenWorldBoss(); }, Tutorial::LOCK_CATEGORY::WROLD_BOSS},
        {ARENA_OFFENSE, true, [](WorldMapScript& hub) { hub.OpenArena(); }, Tutorial::LOCK_CATEGORY::ARENA},
        {PROP, true, [](WorldMapScript& hub) { hub.OpenPropDungeon(); }, Tutorial::LOCK_CATEGORY::PROP_DUNGEON},
        {SOUL, true, [](WorldMapScript& hub) { hub.OpenSoulDungeon(); }, Tutorial::LOCK_CATEGORY::SOUL_DUNGEON},
        {FRIENDSHIP, true, [](WorldMapScript& hub) { hub.OpenFriends(); }},
        {HERO_FUSION, false, [](WorldMapScript& hub) { hub.OpenHeroFusionInventory(); }},
        {HERO_AWAKE, false, [](WorldMapScript& hub) { hub.OpenHeroAwakeInventory(); }},
        {HERO_TRANS, false, [](WorldMapScript& hub) { hub.OpenHeroTransInventory(); }},
        {HERO_SUMMON, true,
         [](WorldMapScript& hub) { hub.OpenCrystalShop(OpendCondition::Worldmap_ShopFrom, OpenPageType::SUMMON); }},
        {HERO_MIX, true, [](WorldMapScript& hub) { hub.OpenHeroMix(); }},
        {ITEM_FUSION, false, [](WorldMapScript& hub) { hub.OpenItemInventory(); }},
        {ITEM_GRINDER, false, [](WorldMapScript& hub) { hub.OpenItemGrinderInventory(); }},
        {EXAM, true, [](WorldMapScript& hub) { hub.OpenTowerOfExam(); }, Tutorial::LOCK_CATEGORY::TOWER_OF_EXAM},
        {CULVERT, true, [](WorldMapScript& hub) { hub.OpenCulvert(); }, Tutorial::LOCK_CATEGORY::TOWER_OF_EXAM},
        {SOUL_EXTRACT, true, [](WorldMapScript& hub) { hub.OpenSoulExtract(); }},
        {GUILDARENA, true, [](WorldMapScript& hub) { hub.OpenGuildWar(false); }},
        {GUILDRAID, true, [](WorldMapScript& hub) { hub.OpenGuildRaid(); }},
        {GOLDENCAT, true, [](WorldMapScript& hub) { hub.OpenGoldenCat(); }, Tutorial::LOCK_CATEGORY::CAT_DUNGEON},
    };
    if (shortcut == GUILDARENA && !player.CAN_GUILDWAR())
        local_str = localized("Text_QuestShortcut_CannotMoveGuildArena");
    if (shortcut == GUILDRAID && !player.CAN_GUILDRAID())
        local_str = localized("Text_QuestShortcut_CannotMoveGuildRaid");
    if (!local_str.empty()) return false;
    const auto way = std::ranges::find(ways, shortcut, &Way::shortcut);
    if (way == std::end(ways)) return true;
    if (way->lock && isClosed(*way->lock)) return false;
    leave(way->toTown);
    way->open(*this);
    return true;
}

// Covers the screen and closes everything.
Task<> WorldMapScript::LeavePresentView() {
    {
        BusySign busy;
        co_await until([this] { return !bLoadingTheme; });
    }
    StartFading(true);
    co_await seconds(0.5);
    currentSubMenus = nullptr;
    UILoadManager::Instance().AllClose();
}

void WorldMapScript::GoQuestMenu(QUEST_CATEGORY desiredCate) {
    if (currentMenu != ECurrentMenu::Quest && IsThere("Quest")) start(GoQuestMenuProcess(desiredCate));
}
Task<> WorldMapScript::GoQuestMenuProcess(QUEST_CATEGORY desiredCate) {
    co_await LeavePresentView();
    LobbyMenu::questCategory = desiredCate;
    if (currentMenu == ECurrentMenu::Adventure) {
        co_await SwitchWorldToQuestProcess();
        co_return;
    }
    if (currentMenu == ECurrentMenu::Inventory) {
        UserDataManager::Instance->ClearHeroItemNew();
        setShown(HeroNotify, false);
        InvokeCloseInventory();
    }
    ShowQuest();
}

void WorldMapScript::GoFestivalMenu(int questId) {
    if (!IsActivedFestivalObj && IsThere("FestivalPanel")) start(GoFestivalMenuProcess(questId));
}
Task<> WorldMapScript::GoFestivalMenuProcess(int questId) {
    co_await LeavePresentView();
    IsActivedFestivalObj = true; // the town opens it
    FestivalQuestId = questId;
    if (currentMenu == ECurrentMenu::Adventure) {
        co_await SwitchWorldToQuestProcess();
    } else if (currentMenu == ECurrentMenu::Inventory) {
        UserDataManager::Instance->ClearHeroItemNew();
        setShown(HeroNotify, false);
        InvokeCloseInventory();
    } else {
        ShowTownMap();
    }
}

// ---- Others ----

void WorldMapScript::CheckUserLevelUpResult() {
    cancelCalls("DoCheckUserLevelUpResult");
    callLater("DoCheckUserLevelUpResult", 0.5f);
}
void WorldMapScript::DoCheckUserLevelUpResult() { UserDataManager::Instance->ShowUserLevelUpResult(); }

void WorldMapScript::StartSummmonCard(std::vector<Shared<CharacterInformation>> newHeroes, SUMMON_TYPE summonType) {
    using enum SUMMON_TYPE;
    if (newHeroes.empty()) return;
    const SummonedHeroes summoned{newHeroes, summonType};
    if (summonType == NORMAL_SCROLL_10 || summonType == CRYSTAL_SCROLL_10 || summonType == CRYSTAL_SCROLL_10_1) {
        if (!summonCard10Prefab) return;
        Object& cards = clone(*summonCard10Prefab);
        cards.show();
        cards.send("Initialize", summoned);
        return;
    }
    if (summonCardInstance) {
        summonCardInstance->hide();
        summonCardInstance->destroy();
    }
    if (!summonCardPrefab) return;
    summonCardInstance = clone(*summonCardPrefab, object());
    summonCardInstance->show();
    summonCardInstance->send("Initialize", summoned);
    UISoundManager::PlaySound(newHeroes[0]->star_rate < 3 ? UISoundManager::UISOUNDKEY::UI_NomalSummon
                                                          : UISoundManager::UISOUNDKEY::UI_RareSummon);
}

void WorldMapScript::OnCBTSurvey() {
    if (!SurveyUrl.empty()) UtilFunctions::OpenWebView(SurveyUrl, localized("Text_WebView_CBTSurvey"));
}

} // namespace game
