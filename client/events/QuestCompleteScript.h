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

// A notice about a completed quest, with a button that leads to the reward. The notice appears in the lobby or on the
// result screen of a battle, and closes itself after `secondsShown`.
class QuestCompleteScript : public Component {
public:
    // Set by the template "QuestCompletePanel".
    Ref<Label> CategoryLabel, QuestNameLabel, MessageLabel;
    Ref<Object> EventObject; // optional: marks quests of the festival
    Ref<Object> lobbyButton; // optional: leads from the result screen of a battle to the lobby
    // Optional: the icon of the notice.
    Ref<Sprite> goalIcon;
    Ref<Anchors> place; // optional: moves the notice to resultPlace or heroesPlace
    Ref<Object> resultPlace; // the position on the result screen of a battle
    Ref<Object> heroesPlace; // the position on the heroes' screen
    float secondsShown = 4;
    int depthOnResult = 45; // puts the notice in front of the result screen, but behind other screens

    Shared<QuestInformation> QuestInfo;

    void Initialize(const Shared<QuestInformation>& quest);
    void onEnabled() override;
    void onFrame() override;
    void GetReward();
    void Close();
    void ToLobby();

private:
    void MoveToFreePlace();
    bool CoversTitle() const; // whether the notice lies over the title of an open window
    void OpenQuestPanel();

    Ref<Object> usualPlace;
    size_t panelsBelow = 0; // panels that were open when the notice appeared
};

} // namespace game
