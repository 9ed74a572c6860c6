#include "client/story/ChapterMissions.h"

#include <algorithm>

#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"

namespace game {

static Shared<QuestInformation> findQuest(int quest_proto_id) {
    const auto& quests = user().questInfos;
    if (!quests) return nullptr;
    for (auto& [id, quest] : *quests)
        if (quest->proto_id == quest_proto_id) return quest;
    return nullptr;
}

std::array<Shared<QuestInformation>, 4> questsOf(const ChapterMissionInformation& mission) {
    const auto row = GameDataTable::Instance().GetChapterRewardData(mission.proto_id);
    if (!row) return {};
    return {findQuest(row->mission_0), findQuest(row->mission_1), findQuest(row->mission_2), findQuest(row->mission_3)};
}

Shared<QuestInformation> doneTaskOf(const ChapterMissionInformation& mission) {
    const auto own = questsOf(mission);
    // Compares IDs instead of pointers, since the server may have sent new records of the same quests.
    for (auto& quest : user().completedQuestInfos)
        if (std::ranges::any_of(own, [&](auto& task) { return task && task->id == quest->id; })) return quest;
    return nullptr;
}

} // namespace game
