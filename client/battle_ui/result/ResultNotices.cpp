// Notices over the result: a rank, the reward of a chapter, advice after a defeat.
#include "client/assets/LoadFaceIcons.h"
#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/battle_ui/result/DefeatResultScript.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/lobby/ActKey.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/QuestNews.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/social/FriendRankInfoSlot.h"
#include "client/story/ChapterMissions.h"
#include "client/ui/NameLabel.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- A rank by clear time ----

// Returns a text about the player's rank. `family` is the kind of text, for example "Title". Stages without a text of
// their own share a more general text.
static std::string rankText(const char* family, const ResultPendingInfo& info) {
    auto key = [&](int act, int stage, DUNGEON_DIFFICULTY difficulty) {
        return format("Text_Rank_{0}_{1}_{2}_{3}_{4}", family, enumText(info.world), act, stage, enumText(difficulty));
    };
    for (auto& candidate :
         {key(info.Act, info.Stage, info.difficult), key(info.Act, 0, info.difficult), key(0, 0, info.difficult)})
        if (Localization::has(candidate)) return localized(candidate);
    const std::string general = key(0, 0, DUNGEON_DIFFICULTY::EASY);
    if (Localization::has(general)) return localized(general);
    if (family == std::string_view("StageName"))
        return localized(GameDataTable::Instance().GetStageName(info.world, info.Act, info.Stage, info.difficult));
    return localized(format("Text_Rank_{0}_DUNGEON_0_0_EASY", family));
}

void ResultScript::SetRankupInfo(const ResultPendingInfo& info) {
    auto show = [this](const char* name, const std::string& text) {
        Label* label = nullptr;
        if (UtilFunctions::GetChildComponentByName(RankUpObj.get(), name, label)) label->text = text;
    };
    const auto& player = user();
    Label* name = nullptr;
    if (player.userinfo && UtilFunctions::GetChildComponentByName(RankUpObj.get(), "Name", name))
        setName(name, player.userinfo->username);
    const auto leader = player.userinfo ? ownHero(player.userinfo->leaderHeroID) : nullptr;
    TextureWidget* face = nullptr;
    if (leader && UtilFunctions::GetChildComponentByName(RankUpObj.get(), "User", face))
        face->texture = UtilFunctions::GetTextureLoader()->GetFace(leader->FACE());
    show("RankNumber", std::to_string(info.rank));
    show("TimeLabel", std::string(trimmed(FriendRankInfoSlot::MakeTimeSpanString(info.rankTimespan))));
    show("StageName", rankText("StageName", info));
    show("RankDesc", rankText(info.rank == 1 ? "First" : "Desc", info));
    show("TitleName", rankText("Title", info));
}

// ---- The missions of a chapter ----

// Values of StoredKeys::ChapterReward for a complete mission whose panel the player has not seen yet.
constexpr int unseen = 2;
constexpr int unseenAndDelayed = 3; // the panel has been put off once, so the next victory must show it

// Remembers which missions are complete, so that ProcessChapterReward can show their panels after a later victory.
// Missions of other acts are included, because gold and killed monsters count in every act.
void ResultScript::MarkCompleteMissions() {
    const auto isOpen = [](auto& task) { return task && task->status == QUEST_STATUS::IN_PROGRESS; };
    // The status of the missions is not up to date yet, so their quests are checked.
    for (auto& mission : *user().chapterRewardInfos) {
        const std::string key = StoredKeys::ChapterReward(mission->proto_id);
        if (doneTaskOf(*mission) && std::ranges::none_of(questsOf(*mission), isOpen) &&
            PlayerPrefsScript::GetInt(key) != unseenAndDelayed)
            PlayerPrefsScript::SetInt(key, unseen);
    }
}

// Whether the panel of a complete mission may wait for the next victory. A panel may wait only once, so this function
// also stores that it has waited.
static bool canWait() {
    bool isFirstTime = true;
    for (auto& mission : *user().chapterRewardInfos) {
        const std::string key = StoredKeys::ChapterReward(mission->proto_id);
        const int state = PlayerPrefsScript::GetInt(key);
        if (state == unseen) PlayerPrefsScript::SetInt(key, unseenAndDelayed);
        if (state == unseenAndDelayed) isFirstTime = false;
    }
    return isFirstTime;
}

// Returns a complete mission whose panel the player has not seen yet, or null. During the tutorial, returns the first
// act's mission if it is complete, even if he has seen its panel.
static Shared<ChapterMissionInformation> completeMission(bool isTutorial) {
    for (auto& mission : *user().chapterRewardInfos) {
        const auto row = GameDataTable::Instance().GetChapterRewardData(mission->proto_id);
        if (!row || mission->status != QUEST_STATUS::COMPLETED) continue;
        const bool isNew = PlayerPrefsScript::GetInt(StoredKeys::ChapterReward(mission->proto_id)) >= unseen;
        if (isTutorial ? row->Act == 1 : isNew) return mission;
    }
    return nullptr;
}

Task<> ResultScript::ShowChapterMissions(Shared<ChapterMissionInformation> mission) {
    PrefabLoadManager* screens = UtilFunctions::GetPrefabLoadManager();
    if (!chapterMissionPanel && screens && screens->Exists("ChapterMission"))
        chapterMissionPanel = screens->GetPrefab("ChapterMission");
    if (!chapterMissionPanel) co_return;
    Object& panel = *UtilFunctions::MakeClone(chapterMissionPanel.get());
    panel.setParent(object(), Place::Local);
    panel.show();
    ActKey act{currentResultInfo->world, currentResultInfo->Act, currentResultInfo->difficult};
    if (const auto row = mission ? GameDataTable::Instance().GetChapterRewardData(mission->proto_id) : nullptr)
        act = {act.world, row->Act, row->difficulty};
    panel.send("Initialize", act);
    panel.send("SetResultOnLoaded");
    const Ref<Object> open = panel;
    while (open && open->isActive()) co_await nextFrame();
}

Task<> ResultScript::ProcessChapterReward(bool isSecondBox) {
    const ResultPendingInfo info = *currentResultInfo;
    if (info.world != WORLD_TYPE::DUNGEON) co_return;
    if (isSecondBox && (canWait() || bTransitionToWorld)) co_return;
    const Ref<UserDataManager> player = UserDataManager::Instance;
    co_await player->account().UpdateInfo();
    co_await player->quests().GetQuestInfo();
    co_await player->quests().GetChapterRewardInfo();
    MarkCompleteMissions(); // the server may have reported further completed quests
    const bool isSeries = isBattleRepeated();
    if (isSeries && !isSeriesOptionOn("ChapterFinish")) co_return;

    const bool isTutorial = Tutorial::IsPlayingTutorial() || Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    auto mission = player->GetCpaterRewardQuestCurrent(info.world, info.Act, info.difficult);
    // While battles repeat, a mission is shown as soon as one of its quests is done, and otherwise when it is complete.
    const bool stopsForTask = isSeries && !isTutorial && mission && doneTaskOf(*mission);
    if (!stopsForTask) mission = completeMission(isTutorial);
    if (!mission) co_return;
    if (isSeries) setBattleRepeated(false);
    while (const auto task = doneTaskOf(*mission)) forgetCompletedQuest(*player, task->id);
    co_await ShowChapterMissions(mission);
}

// ---- Advice ----

Task<> ResultScript::OpenDefeatPanel(bool bFirstDefeat) {
    if (kindOf(currentResultInfo->world).isRaid() || !DefeatPanel) co_return;
    if (!bFirstDefeat && !DefeatResultScript::GetTodayDefeatPanelOpen()) co_return;
    // The panel becomes a child of the result, so that both close together.
    const Ref<Object> panel = clone(*DefeatPanel, ResultWidgetObject ? *ResultWidgetObject : object());
    panel->show();
    if (auto* advice = panel->component<DefeatResultScript>()) advice->Initialize(bFirstDefeat, *currentResultInfo);
    while (panel && panel->isShown()) co_await nextFrame();
}

} // namespace game
