#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class HeroSlot;
struct GuildWarMemberInfo;
struct GuildWarPlayerInfo;

// Shows a member of a guild at war, above his tent on the map.
class GuildWarMemberSlot : public Component {
public:
    Ref<Label> numberLabel, nameLabel;
    Ref<HeroSlot> slot;
    std::vector<Ref<Object>> remainPoint1, remainPoint2; // flags that the first and the second party still hold
    Ref<Object> battleObj, battleEffect; // shown while the member is under attack
    Ref<Object> fallenObj; // shown if all flags are taken

    void Initialize(const Shared<GuildWarPlayerInfo>& playerInfo, const Shared<GuildWarMemberInfo>& memberInfo,
                    int position); // 1 for the first member
    void SetRemainPoint(int Point1, int Point2);
    void SetBattleEffect(bool bActive); // does nothing if the member is not under attack

    const Shared<GuildWarPlayerInfo>& PLAYER_INFO() const { return curPlayerInfo; }
    const Shared<GuildWarMemberInfo>& MEMBER_INFO() const { return curMemberInfo; }
    int NUMBER() const { return number; }

private:
    int number = 0;
    Shared<GuildWarMemberInfo> curMemberInfo;
    Shared<GuildWarPlayerInfo> curPlayerInfo;
};

} // namespace game
