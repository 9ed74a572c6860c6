#pragma once

#include <string>

#include "client/ui/SlotBase.h"
#include "engine/core/Task.h"

namespace game {

struct FriendInformation;

// A line of the older friends' panel. Its UID is the player's.
class FriendSlot : public SlotBase {
public:
    Ref<Label> levelLabel;
    Ref<Label> lastPlayTime; // optional

    void Initialize(const Shared<FriendInformation>& player);
    void Initialize(const Shared<BaseInformation>& info) override; // throws: a player is no such record
    Task<> SetThumbnail(std::string iconName);
};

} // namespace game
