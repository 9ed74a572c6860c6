// The lobby's badges and locks, its notices about finished quests, and the shortcuts from quests to other screens.
#include <algorithm>

#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/InventoryMenu.h"
#include "client/model/Money.h"
#include "client/model/QuestNews.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/SummonedCards.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Badges ----

// Whether the button to which this badge belongs is locked. The badge of a locked button stays hidden.
static bool isClosed(const Ref<Object>& mark) {
    Object* tile = mark ? mark->parent() : nullptr;
    const Object* lock = tile ? tile->find("Lock") : nullptr;
    return lock && lock->isShown();
}

void WorldMapScript::UpdateNotifies() {
    auto& player = user();
    const bool isHidden = player.serverLockInfo && player.serverLockInfo->bOffNewForIOS;
    for (const LobbyWay* way : LobbyWay::all()) {
        const auto mark = way->badge.mark;
        if (!mark) continue;
        const bool mayShow =
            !isClosed(this->*mark) &&
            (!isHidden || (mark != &WorldMapScript::GuildNotify && mark != &WorldMapScript::DungeonNotify));
        setShown(this->*mark, mayShow && std::ranges::any_of(LobbyWay::all(), [&](const LobbyWay* other) {
                                  return other->badge.mark == mark && other->HasNews();
                              }));
    }
    if (!NewGuildMessageNotify || !NewGuildMessage) return;
    const bool hasNews =
        player.HAS_GUILD_NEW_MESSAGE() && !player.userinfo->lastUpdatedGuildInfo->guildBoardRecentMessage.empty();
    NewGuildMessageNotify->show(hasNews);
    if (hasNews) setText(NewGuildMessage, latestMessage(*player.userinfo->lastUpdatedGuildInfo));
}

static const bool refreshesAfterPurchase = refreshLobby.always([] {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return;
    lobby->RefreshMyInfo();
    lobby->UpdateNotifies();
});

// Returns the author, the first characters and the time of the latest message on the guild's board.
std::string WorldMapScript::latestMessage(const GuildInfo& guild) {
    std::string message = withoutCodes(guild.guildBoardRecentMessage);
    if (const auto parts = split(message, ':'); parts.size() == 2) {
        std::string text(trimmed(parts[1]));
        if (characterCount(text) > 8) text = characters(text, 0, 7) + "...";
        message = localized("Text_Guild_NoteOf", parts[0], text);
    }
    const std::string when = UtilFunctions::MakeTimeSpanString(guild.guildBoardLastUpdate);
    return localized("Text_WithNote", message, when.empty() ? localized("Text_Now") : when);
}

void WorldMapScript::LockIconInit() {
    const bool isBeginner = Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    setShown(friendLockIcon, isBeginner);
    setShown(InvLockIcon, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::HERO_INV));
    const bool closed[] = {isBeginner, isBeginner, isBeginner, Tutorial::IsLock(Tutorial::LOCK_CATEGORY::GUILD)};
    for (size_t i = 0; i < LockIcons.size(); i++) setShown(LockIcons[i], i < std::size(closed) && closed[i]);
    UpdateDailyQuestClearStatus();
    UpdateNotifies();
}

void WorldMapScript::TutorialGuildMakerInit() {
    // Most of these tutorial marks are hidden. Messages would not reach them, but CallPanel() does.
    for (auto& mark : TutorialGuideMakers) UtilFunctions::CallPanel(mark.get(), "Initialize");
}

void WorldMapScript::UpdateDailyQuestClearStatus() {
    if (!DailyQuestClearStatus) return;
    const auto quests = user().DailyQuest();
    const auto done = std::ranges::count(quests, QUEST_STATUS::FINISH, &QuestInformation::status);
    setText(DailyQuestClearStatus, localized("Text_DailyQuestCompleteStatus", done, quests.size()));
    DailyQuestClearStatus->object().parent()->show(!quests.empty() && !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC));
}

// ---- Notices of finished quests. If several quests have finished, only one notice is shown ----

void WorldMapScript::ShowCompletedQuest() {
    // In the crystal shop, an open notice is removed, since it would cover the shop's title and tabs.
    if (CrystalShopPanelScript && CrystalShopPanelScript->isActive()) return CompleteQuestEnd();
    if (IsShown("EnterGamePanel")) return; // the notice would hide the stage's enemies, so it waits
    // While the player visits somebody, UserDataManager holds the host's heroes and items. The notice waits, since the
    // quest's reward would be added to these.
    if (LoadingProgressScript::LoadingCount > 0 || !UserDataManager::Instance || bVisitOtherUserMode) return;
    auto& player = user();
    const bool isTutorialOpen = TutorialScript::IsPlayingTutorial() || TutorialScript::IsOnScreen();
    if (player.completedQuestInfos.empty() || isTutorialOpen || Greetings::areGoingOn) return;
    const Camera* camera = object().below<Camera>();
    const bool isCovered = camera && camera->isCovered();
    // The notice waits while a full screen covers the town, or while the result of a summon is open.
    if (isCovered || UtilFunctions::GetModalParent() != UtilFunctions::GetUIRoot()) return;
    const Shared<QuestInformation> quest = questToAnnounce(player, true);
    player.completedQuestInfos.clear();
    UpdateNotifies();
    const bool hasNotice = currentQuestComplete && currentQuestComplete->isActive();
    if (!quest || hasNotice || currentMenu == ECurrentMenu::Quest || IsActivedFestivalObj) return;
    if (!Panel(UtilFunctions::questCompleteAssetName)) return;
    currentQuestComplete = UtilFunctions::CreateQuestCompletePopup(quest);
    if (currentQuestComplete) currentQuestComplete->show();
}

void WorldMapScript::CompleteQuestEnd() {
    if (!currentQuestComplete) return;
    currentQuestComplete->hide();
    currentQuestComplete->destroy();
    currentQuestComplete = nullptr;
}

// ---- Shortcuts ----

bool WorldMapScript::QuestShortCut(QUEST_CATEGORY category, QUEST_SHORTCUT shortcut, std::string& local_str) {
    const LobbyWay* way = LobbyWay::To(shortcut);
    local_str = way ? way->WhyNot() : "";
    if (!way || !local_str.empty()) return !way;
    if (category == QUEST_CATEGORY::FESTIVAL) object().send("CloseFestival");
    else if (way->shortcut.overView) object().send("CloseQuest_DirectClose");
    else object().send("SwitchQuestToMap");
    object().send(Name(std::string_view(way->open.name)), Receiver::Required);
    return true;
}

// Closes all other screens before the quests or the festival open.
Task<> WorldMapScript::LeavePresentView() {
    BusySign busy; // blocks touches until all panels are closed
    co_await until([this] { return !bLoadingTheme && !bLoadingPaties; });
    StartFading(true);
    co_await seconds(0.5);
    currentSubMenus = nullptr;
    InventoryMenu::IsDefeatResultGo = false; // otherwise closing the inventory would open the map or a dungeon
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
    if (!InitializeThemeAndParty) co_await LoadTown(); // after a battle, the town may not be loaded yet
    if (currentMenu == ECurrentMenu::Inventory) {
        user().ClearHeroItemNew();
        setShown(HeroNotify, false);
        InvokeCloseInventory();
    }
    ShowTown(true); // some screens hide the town
    object().send("ShowQuest");
}

void WorldMapScript::GoFestivalMenu(int questId) {
    if (!IsActivedFestivalObj && IsThere("FestivalPanel")) start(GoFestivalMenuProcess(questId));
}
Task<> WorldMapScript::GoFestivalMenuProcess(int questId) {
    co_await LeavePresentView();
    IsActivedFestivalObj = true; // makes ShowTownMapProcess() open the festival
    FestivalQuestId = questId;
    if (currentMenu == ECurrentMenu::Adventure) {
        co_await SwitchWorldToQuestProcess();
    } else if (currentMenu == ECurrentMenu::Inventory) {
        user().ClearHeroItemNew();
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
void WorldMapScript::DoCheckUserLevelUpResult() { user().ShowUserLevelUpResult(); }

void WorldMapScript::StartSummmonCard(std::vector<Shared<CharacterInformation>> newHeroes, SUMMON_TYPE summonType) {
    SummonedCards cards{summonCardPrefab, summonCard10Prefab, summonCardInstance};
    cards.Show({std::move(newHeroes), summonType});
    summonCardInstance = cards.shown;
}

void WorldMapScript::OnCBTSurvey() {
    if (!SurveyUrl.empty()) UtilFunctions::OpenWebView(SurveyUrl, localized("Text_WebView_CBTSurvey"));
}

} // namespace game
