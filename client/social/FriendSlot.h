#pragma once

#include <string>

#include "client/ui/SlotBase.h"
#include "engine/core/Task.h"

namespace game {

struct FriendInformation;

// A row in the lists of FriendScript. The inherited `UID` is the player ID of the friend.
class FriendSlot : public SlotBase {
public:
    Ref<Label> levelLabel;
    Ref<Label> lastPlayTime; // optional

    void Initialize(const Shared<FriendInformation>& player);
    void Initialize(const Shared<BaseInformation>& info) override; // not supported: always throws
    Task<> SetThumbnail(std::string iconName);
};

} // namespace game
