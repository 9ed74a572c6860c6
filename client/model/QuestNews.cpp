#include "client/model/QuestNews.h"

#include <algorithm>

#include "client/data/Quests.h"
#include "client/model/FirstEvenings.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"

namespace game {

static bool isFestival(const QuestInformation& quest) {
    const auto row = quest.proto();
    return row && row->category == QUEST_CATEGORY::FESTIVAL;
}

void addCompletedQuests(UserDataManager& player, const std::vector<Shared<QuestInformation>>& quests) {
    auto& completed = player.completedQuestInfos;
    for (auto& quest : quests) {
        player.questInfos->set(quest->id, quest);
        completed.push_back(quest);
    }
    std::ranges::stable_sort(completed, [](auto& a, auto& b) {
        const bool festival = isFestival(*a);
        return festival != isFestival(*b) ? !festival : a->id > b->id;
    });
}

bool hasGift(const UserDataManager& player, QUEST_CATEGORY category) {
    return std::ranges::any_of(*player.questInfos, [&](auto& entry) {
        const auto row = entry.second->status == QUEST_STATUS::COMPLETED ? entry.second->proto() : nullptr;
        if (!row || row->category == QUEST_CATEGORY::MISSION || row->category == QUEST_CATEGORY::FESTIVAL) return false;
        return category == QUEST_CATEGORY::NONE || row->category == category;
    });
}

bool hasFestivalGift(const UserDataManager& player) {
    if (!player.festivalInfo) return false;
    const int today = player.festivalInfo->CurrnetDay();
    return std::ranges::any_of(player.Festival(), [&](auto& quest) {
        if (quest->status != QUEST_STATUS::COMPLETED) return false;
        const bool isBigPrize = quest->proto()->type == QUEST_TYPE::FESTIVAL_COMPLETE; // can be fetched on any day
        return isBigPrize || FestivalInformation::DayOf(quest->proto_id) <= today;
    });
}

Shared<QuestInformation> questToAnnounce(const UserDataManager& player, bool inLobby) {
    if (Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC)) return nullptr; // beginners cannot fetch rewards yet
    const auto& completed = player.completedQuestInfos;
    const auto isUnclaimed = [&](int64_t id) {
        const auto* quest = player.questInfos->find(id);
        return !quest || (*quest)->status != QUEST_STATUS::FINISH;
    };
    const auto found = std::find_if(completed.rbegin(), completed.rend(), [&](auto& quest) {
        const auto row = quest->proto();
        const bool isHidden = isFestival(*quest) && !FirstEvenings::AreOver(player, FirstEvenings::festival);
        return row && !isHidden && isUnclaimed(quest->id) && row->category != QUEST_CATEGORY::MISSION &&
               !(inLobby && row->type == QUEST_TYPE::LOGIN);
    });
    return found == completed.rend() ? nullptr : *found;
}

void forgetCompletedQuest(UserDataManager& player, int64_t id) {
    auto& completed = player.completedQuestInfos;
    const auto found = std::find_if(completed.rbegin(), completed.rend(), [&](auto& quest) { return quest->id == id; });
    if (found != completed.rend()) completed.erase(std::next(found).base());
}

} // namespace game
