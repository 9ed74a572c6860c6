#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
} // namespace engine

namespace game {

class FriendStageInfoSlot;
struct FriendStageInfo;

// The list of friends who have won a certain floor of the tower.
class TowerStageFriendInfo : public Component {
public:
    Ref<FriendStageInfoSlot> FriendSlotBase; // hidden; copied for each friend
    Ref<engine::Grid> Grid;
    Ref<engine::ScrollView> ScrollView;
    Ref<Label> Title, Floor;

    void Initialize(const std::vector<Shared<FriendStageInfo>>& infos);
    void OnClose();
};

} // namespace game
