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

// A floor of the culvert. The name of its object begins with its number.
class CulvertFloor : public Component {
public:
    Ref<Label> Number;
    Ref<Object> OpenAnimation; // shown if the player may enter
    Ref<Object> ClearMark, Lock;
    Ref<Label> LevelLock; // the level that it asks for
    Ref<Widget> ItemBase; // what can be found there
    Ref<Grid> Items;
    Ref<RewardSlot> SlotBase;

    int FLOOR() const;
    bool IsOpen() const;
    void Initialize(const WorldDungeonRewardData& stage, bool isOpen, bool isCleared, bool showsLevel);
    void Close(); // all floors, when the player begins anew

private:
    void ShowItems(const WorldDungeonRewardData& stage);
};

} // namespace game
