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

// A member of a guild at war, over his tent.
class GuildWarMemberSlot : public Component {
public:
    Ref<Label> numberLabel, nameLabel;
    Ref<HeroSlot> slot;
    std::vector<Ref<Object>> remainPoint1, remainPoint2; // the flags of both parties; the first ones are shown
    Ref<Object> battleObj, battleEffect; // shown while a player attacks him
    Ref<Object> fallenObj; // all of his flags are taken

    void Initialize(const Shared<GuildWarPlayerInfo>& playerInfo, const Shared<GuildWarMemberInfo>& memberInfo,
                    int position); // from 1
    void SetRemainPoint(int Point1, int Point2);
    void SetBattleEffect(bool bActive); // only for a member who is attacked

    const Shared<GuildWarPlayerInfo>& PLAYER_INFO() const { return curPlayerInfo; }
    const Shared<GuildWarMemberInfo>& MEMBER_INFO() const { return curMemberInfo; }
    int NUMBER() const { return number; }

private:
    int number = 0;
    Shared<GuildWarMemberInfo> curMemberInfo;
    Shared<GuildWarPlayerInfo> curPlayerInfo;
};

} // namespace game
