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

// A small notice that a quest is completed. Its button leads to the reward, in the lobby and on the result screen of a
// battle. The notice closes itself after a while.
class QuestCompleteScript : public Component {
public:
    // Set by the template "QuestCompletePanel".
    Ref<Label> CategoryLabel, QuestNameLabel, MessageLabel;
    Ref<Object> EventObject; // optional: marks quests of the festival
    Ref<Object> lobbyButton; // optional: leads from the result screen of a battle to the lobby
    // Optional: shows a gift. A mission of an act has another icon, since its gift comes after all missions of the act.
    Ref<Sprite> goalIcon;
    Ref<Anchors> place; // optional: the position of the whole notice
    Ref<Object> resultPlace; // the notice's position on the result screen of a battle
    Ref<Object> heroesPlace; // the notice's position on the heroes' screen, beside what the player changes there
    float secondsShown = 4;
    int depthOnResult = 45; // the notice's depth on the result screen of a battle: other screens open in front of it

    Shared<QuestInformation> QuestInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void onEnabled() override;
    void onFrame() override;
    void GetReward();
    void Close();
    void ToLobby();

private:
    void MoveToFreePlace();
    void OpenQuestPanel();

    Ref<Object> usualPlace;
    size_t panelsBelow = 0; // panels that were open when the notice appeared
};

} // namespace game
