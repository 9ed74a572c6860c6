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

// The base of the quest screen and the festival screen: a list of quests, the details of the selected quest, and
// buttons for that quest.
class QuestList : public Component {
public:
    Ref<RowList> view;
    Ref<QuestDetailSlot> detailSlot;
    Ref<QuestRewardPopup> rewardWindow; // copied to show the rewards of a quest
    Ref<Object> nothing; // optional: shown if there are no quests

    std::vector<Shared<QuestInformation>> currentQuestInfos; // in the order of the list
    std::set<int64_t> questShowNew; // IDs of the quests that are marked as new
    int64_t shortcutQuestID = -1; // id of the selected quest; -1: none

    void OnDetailInfo(QuestInfoSlot* row);
    void OnDetailInfoForQuest(const Shared<QuestInformation>& quest); // selects the quest; null: none
    void OnShortcut(QuestInfoSlot* row);
    void OnReceive(QuestInfoSlot* row);
    void OnAllReceive();
    // Called by the buttons below the details of the selected quest.
    void OnSelectedShortcut();
    void OnSelectedReceive();

    // Whether the quest has a reward of this type.
    static bool CheckRewardAllExceed(const QuestInformation& quest, REWARD_TYPE type);
    // If the player cannot carry all rewards of the quest, shows the reason and returns true.
    static bool CheckUserDataExceed(const QuestInformation& quest);
    // Tells the player that this inventory is full. In the lobby, offers to open the inventory.
    Task<> CheckInventory(SLOT_TYPE type);
    Task<> ProcessReceive(int64_t id);
    // `note`: why other rewards have to wait, shown below those that were collected.
    Task<> ProcessAllReceive(std::vector<Shared<QuestInformation>> quests, std::string note);

    void onEnabled() override { isReceiving = false; }
    void onFrame() override;

protected:
    // Added to the depth of a screen that opens over a battle's result screen. Only message boxes lie in front of it.
    static constexpr int overResult = 2600;

    // Sorts and shows the quests. The selected quest stays selected if it is among them.
    void List(std::vector<Shared<QuestInformation>> quests, QUEST_CATEGORY category);
    void ShowRewards(const std::vector<Shared<QuestInformation>>& quests, const std::string& note = "");

    virtual void Reload() {} // lists the quests again, after a reward or on a new day
    virtual void ShowAllReceive_DisableBtn(bool inactive) {}
    virtual void LeaveForInventory() {} // closes this screen before the inventory opens

private:
    void Receive(const Shared<QuestInformation>& quest);
    void GoTo(const Shared<QuestInformation>& quest);
    void ShowLock(const QuestInformation& quest, const std::string& why);
    Task<> RenewDay();

    DayWatch day;
    bool isReceiving = false;
};

// Leaves the scene of a battle for the lobby, which then opens the screen of LobbyMenu::current.
void leaveBattleForLobby();

} // namespace game
