#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Toggle;
} // namespace engine

namespace game {

class BattleFriendSlot;
struct FriendInformation;

// The screen that lists the friends who lend a hero. The list is loaded again each time the screen is shown.
class SelectBattleFriend : public Component {
public:
    // Set by templates.
    Ref<Object> BattleContainer; // the screen to which the back button returns
    Ref<BattleFriendSlot> friendTemplate; // copied for each friend
    Ref<Object> friendLeaderSkill;

    void OnBackButton();
    void SelectFriend(Toggle* toggle);
    void onEnabled() override;

    std::vector<Ref<Object>> friendsPanels;

private:
    Task<> ListFriends();
};

} // namespace game
