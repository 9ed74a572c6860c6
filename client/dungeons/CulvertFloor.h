#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Grid;
class Label;
class Widget;
} // namespace engine

namespace game {

class RewardSlot;
struct WorldDungeonRewardData;

// A floor of the culvert, the tunnels below the tower. The name of its object begins with the floor's number.
class CulvertFloor : public Component {
public:
    Ref<Label> Number;
    Ref<Object> OpenAnimation; // shown if the player may enter
    Ref<Object> ClearMark, Lock;
    Ref<Label> LevelLock; // the player level that the floor requires
    Ref<Widget> ItemBase; // the possible rewards; half transparent once the floor is cleared
    Ref<Grid> Items;
    Ref<RewardSlot> SlotBase;

    int FLOOR() const;
    bool IsOpen() const;
    void Initialize(const WorldDungeonRewardData& stage, bool isOpen, bool isCleared, bool showsLevel);
    void Close(); // locks the floor again after the player has paid for a reset

private:
    void ShowItems(const WorldDungeonRewardData& stage);
};

} // namespace game
