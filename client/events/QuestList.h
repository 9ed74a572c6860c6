#pragma once

#include <cstdint>
#include <set>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/model/DayWatch.h"
#include "engine/core/Object.h"
#include "engine/core/Task.h"

namespace engine {
class RowList;
}

namespace game {

class QuestDetailSlot;
class QuestInfoSlot;
class QuestRewardPopup;
struct QuestInformation;

// What the quests and the festival have in common: a list, the details of the selected quest, and the ways to its reward
// and to where it is done. Requests replace the records of quests, so tasks keep ids.
class QuestList : public Component {
public:
    // Set by the template.
    Ref<RowList> view;
    Ref<QuestDetailSlot> detailSlot;
    Ref<QuestRewardPopup> rewardWindow; // copied for each reward
    Ref<Object> nothing; // says that there are no quests; optional

    std::vector<Shared<QuestInformation>> currentQuestInfos; // as listed
    std::set<int64_t> questShowNew; // listed for the first time, and not paid yet
    int64_t shortcutQuestID = -1; // the selected one; -1: none

    void OnDetailInfo(QuestInfoSlot* row);
    void OnDetailInfoForQuest(const Shared<QuestInformation>& quest); // null: none
    void OnShortcut(QuestInfoSlot* row);
    void OnReceive(QuestInfoSlot* row);
    void OnAllReceive();
    void OnSelectedShortcut(); // the buttons of the details
    void OnSelectedReceive();

    static bool CheckRewardAllExceed(const QuestInformation& quest, REWARD_TYPE type); // it brings such a reward
    static bool CheckUserDataExceed(const QuestInformation& quest); // the player cannot carry so much; tells him
    Task<> CheckInventory(SLOT_TYPE type); // there is no room; in the lobby it offers the way to make some
    Task<> ProcessReceive(int64_t id);
    Task<> ProcessAllReceive(std::vector<Shared<QuestInformation>> quests, std::string note); // why others wait

    void onEnabled() override { isReceiving = false; }
    void onFrame() override;

protected:
    // In front of everything on the result of a battle but its boxes.
    static constexpr int overResult = 2600;

    // Sorts the quests, notes which of them are new, and selects one.
    void List(std::vector<Shared<QuestInformation>> quests, QUEST_CATEGORY category);
    void ShowRewards(const std::vector<Shared<QuestInformation>>& quests, const std::string& note = "");

    virtual void Reload() {} // lists the quests again after a reward or a change of day
    virtual void ShowAllReceive_DisableBtn(bool inactive) {}
    virtual void LeaveForInventory() {} // closes this screen

private:
    void Receive(const Shared<QuestInformation>& quest);
    void GoTo(const Shared<QuestInformation>& quest);
    void ShowLock(const QuestInformation& quest, const std::string& why);
    Task<> RenewDay();

    DayWatch day;
    bool isReceiving = false;
};

// Leaves a battle's scene for the lobby, which opens with LobbyMenu::current.
void leaveBattleForLobby();

} // namespace game
