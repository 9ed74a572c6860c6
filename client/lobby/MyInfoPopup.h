#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace game {

class HeroInventoryDoc;
class HeroSlot;

// The panel with the player's name and ID, where he also chooses his leader: the hero that other players see.
class MyInfoPopup : public Component {
public:
    Ref<Label> nickName, membershipNumber, heroAmount;
    Ref<HeroSlot> heroSlot;
    Ref<Object> heroInvContainer; // the list of heroes to choose from
    Ref<HeroInventoryDoc> heroInv_doc;
    Ref<Object> LevelUprewardBtn;

    void Initialize();
    void OnTopAgain() { Initialize(); }
    void OnCopyMembershipNumber(Button* button);
    void OnMyHeroInfo();
    void HeroSelected(HeroSlot* slot);
    void OnChangeLeaderHero();
    void OnCloseLeaderChoice(); // closes the list and keeps the leader
    void OnChangeNickName();
    void OnLevelUpRewardPanel();
    void OnScenarioReplay();
    void ToLobby();

private:
    Task<> ChangeLeaderProcess();
    int64_t heroUID = 0; // the hero chosen in the list
};

} // namespace game
