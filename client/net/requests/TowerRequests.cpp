// The tower and culvert dungeons, chapter missions, and the guest heroes of story stages.
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/data/UtilTexts.h"
#include "client/model/requests/AccountRequests.h"
#include "client/net/Ask.h"
#include "client/net/requests/NetworkQuestRequests.h"
#include "client/net/requests/NetworkWorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

struct TowerInfoResult : DefaultResult {
    int no = 0;
    DateTime nextResetDate;
    std::optional<std::vector<Shared<FriendStageInfo>>> friendStageInfos;
    DateTime closeDate; // only refusals contain closeDate and openDate
    DateTime openDate;
};
struct TowerRankResult : DefaultResult {
    std::vector<Shared<TowerRankInfo>> infos;
    int totalPage = 0;
};
struct TowerMyInfoResult : DefaultResult {
    Shared<TowerMyInfo> info = blank;
};
struct TowerHistoryResult : DefaultResult {
    ListOf<TowerHistoryInfo> info = blank;
};
struct CulvertInfoResult : DefaultResult {
    Shared<CulvertInfo> info = blank;
};
struct ChapterMissionInfoResult : DefaultResult {
    std::vector<Shared<ChapterMissionInformation>> missions;
};
struct ChapterRewardResult : DefaultResult {
    Shared<RewardInformation> rewards = blank;
    std::vector<Shared<QuestInformation>> new_quests;
};
struct ScenarioHeroResult : DefaultResult {
    Shared<ScenarioHeroInformation> info = blank;
};

} // namespace

// ---- Tower ----

Request<Shared<TowerInfo>> NetworkWorldRequests::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    auto answer = co_await Ask<TowerInfoResult>(NetworkForm("getTowerInfo"));
    if (!answer->r)
        co_return co_await TellPlayer(localized(UtilFunctions::RefusalKey(answer->e), answer->closeDate,
                                                answer->openDate),
                                      15000, "Text_OK");
    onResponse(make<TowerInfo>(TowerInfo{answer->no, answer->nextResetDate, answer->friendStageInfos}));
}

Request<ListOf<TowerRankInfo>, int> NetworkWorldRequests::GetTowerRank(
    int no, int page, int limit, TOWER_RANK_MODE mode, Callback<ListOf<TowerRankInfo>, int> onResponse) {
    NetworkForm form("getTowerRank");
    form.AddField("no", no);
    form.AddField("page", page);
    form.AddField("limit", limit);
    form.AddField("mode", mode);
    auto answer = co_await Ask<TowerRankResult>(form);
    if (!answer->r) co_return Refused(*answer);
    onResponse(make<std::vector<Shared<TowerRankInfo>>>(answer->infos), answer->totalPage);
}

Request<Shared<TowerMyInfo>> NetworkWorldRequests::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    NetworkForm form("getMyHistory");
    form.AddField("mode", "Tower");
    auto res = co_await ServerRequest(std::move(form));
    log::info("{0}", res->jsonString);
    auto answer = GetResultData<TowerMyInfoResult>(*res);
    if (!answer) co_return co_await NetworkFail();
    if (!answer->r) co_return Refused(*answer);
    onResponse(answer->info);
}

Request<ListOf<TowerHistoryInfo>> NetworkWorldRequests::GetTowerHistory(int no, int limit,
                                                                        Callback<ListOf<TowerHistoryInfo>> onResponse) {
    NetworkForm form("getMyHistory");
    form.AddField("mode", "TowerHistory");
    form.AddField("offset", no);
    form.AddField("limit", limit);
    auto answer = co_await Ask<TowerHistoryResult>(form);
    if (!answer->r) co_return Refused(*answer);
    onResponse(answer->info);
}

// ---- Culvert ----

Request<Shared<CulvertInfo>> NetworkWorldRequests::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    auto answer = co_await Ask<CulvertInfoResult>(NetworkForm("culvert/culvertInfo"));
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(answer->info);
}

Request<bool> NetworkWorldRequests::CulvertReset(Callback<bool> onResponse) {
    auto answer = co_await Ask<CulvertInfoResult>(NetworkForm("culvert/requestCulvertReset"));
    if (!answer->r) co_return ShowRefused(*answer);
    onResponse(true);
}

// ---- Chapter missions ----

Request<> NetworkQuestRequests::GetChapterRewardInfo() {
    auto answer = co_await Ask<ChapterMissionInfoResult>(NetworkForm("getMissionInfo"));
    if (!answer->r) co_return Refused(*answer);
    chapterRewardInfos = make<std::vector<Shared<ChapterMissionInformation>>>(answer->missions);
}

// Does not change chapterRewardInfos: callers load the missions again.
Request<Shared<RewardInformation>> NetworkQuestRequests::GetChapterReward(
    int64_t id, Callback<Shared<RewardInformation>> response) {
    NetworkForm form("getMissionReward");
    form.AddField("id", id);
    auto answer = co_await Ask<ChapterRewardResult>(form);
    if (!answer->r) {
        Refused(*answer);
        co_return response(nullptr);
    }
    for (auto& quest : answer->new_quests) questInfos->set(quest->id, quest);
    GiveRewardToUser(*answer->rewards);
    co_await account().UpdateInfo();
    response(answer->rewards);
}

// ---- Guest heroes of a story stage ----

Request<ListOf<CharacterInformationScenario>> NetworkWorldRequests::GetScenarioHeroInfo(
    WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
    Callback<ListOf<CharacterInformationScenario>> response) {
    auto row = GameDataTable::Instance().GetScenarioHeroData(world, act, stage, difficult);
    if (!row)
        throw MissingKeyError(format("[GetScenarioHeroInfo] Not found data : {0} {1} {2} {3}", enumText(world), act,
                                     stage, enumText(difficult)));
    NetworkForm form("getScenarioHeroInfo");
    form.AddField("proto_id", row->id);
    auto answer = co_await Ask<ScenarioHeroResult>(form);
    if (!answer->r) co_return Refused(*answer);
    auto guests = make<std::vector<Shared<CharacterInformationScenario>>>();
    for (int number = 1; number <= 5; number++)
        if (auto guest = answer->info->INFO(number)) guests->push_back(guest);
    response(guests);
}

Request<bool> NetworkWorldRequests::UseScenarioHero(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult,
                                                    std::vector<int> slots, Callback<bool> response) {
    auto row = GameDataTable::Instance().GetScenarioHeroData(world, act, stage, difficult);
    if (!row)
        throw MissingKeyError(format("[UseScenarioHero] Not found data : {0} {1} {2} {3}", enumText(world), act, stage,
                                     enumText(difficult)));
    NetworkForm form("useScenarioHero");
    form.AddField("proto_id", row->id);
    form.AddField("slots[]", slots);
    auto answer = co_await Ask<ScenarioHeroResult>(form);
    if (!answer->r) co_return Refused(*answer);
    response(true);
}

RECORD_FROM(TowerInfoResult, DefaultResult) { FIELDS(no, nextResetDate, friendStageInfos, closeDate, openDate); }
RECORD_FROM(TowerRankResult, DefaultResult) { FIELDS(infos, totalPage); }
RECORD_FROM(TowerMyInfoResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(TowerHistoryResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(CulvertInfoResult, DefaultResult) { FIELDS(info); }
RECORD_FROM(ChapterMissionInfoResult, DefaultResult) { FIELDS(missions); }
RECORD_FROM(ChapterRewardResult, DefaultResult) { FIELDS(rewards, new_quests); }
RECORD_FROM(ScenarioHeroResult, DefaultResult) { FIELDS(info); }

} // namespace game
