#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Component.h"

namespace engine {
class Anchors;
class Label;
class Sprite;
} // namespace engine

namespace game {

struct QuestInformation;

// A small notice that a quest is completed. It leads to the reward, in the lobby and on the result of a battle, and closes
// itself after a while.
class QuestCompleteScript : public Component {
public:
    // Set by the template "QuestCompletePanel".
    Ref<Label> CategoryLabel, QuestNameLabel, MessageLabel;
    Ref<Object> EventObject; // optional: marks quests of the festival
    Ref<Object> lobbyButton; // optional: only where there is no lobby
    Ref<Sprite> goalIcon; // optional: a gift, unless it waits for the other tasks of the act
    Ref<Anchors> place; // optional: of the whole notice
    Ref<Object> resultPlace; // where it lies on a result
    Ref<Object> heroesPlace; // where it lies on the screen of heroes and items, beside what the player changes there
    float secondsShown = 4;
    int depthOnResult = 45; // below whatever the player opens there

    Shared<QuestInformation> QuestInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void onEnabled() override;
    void onFrame() override;
    void GetReward();
    void Close();
    void ToLobby();

private:
    void GoAside();
    void OpenQuestPanel();

    Ref<Object> usualPlace;
    size_t panelsBelow = 0; // panels that were open when the notice appeared
};

} // namespace game
