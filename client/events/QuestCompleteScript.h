#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

struct QuestInformation;

// A small notice that a quest is completed. It leads to the reward, in the lobby and on the result of a battle.
class QuestCompleteScript : public Component {
public:
    // Set by the template "QuestCompletePanel".
    Ref<Label> CategoryLabel, QuestNameLabel, MessageLabel;
    Ref<Object> EventObject; // optional: marks quests of the festival
    Ref<Object> lobbyButton; // optional: only where there is no lobby

    Shared<QuestInformation> QuestInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void GetReward();
    void Close();
    void ToLobby();

private:
    void OpenQuestPanel();
};

} // namespace game
