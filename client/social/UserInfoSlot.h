#pragma once

#include "client/social/PlayerCard.h"

namespace game {

class HeroSlot;

// The card of a player in the chat. A button hides everything that this player writes there.
class UserInfoSlot : public PlayerCard {
public:
    Ref<HeroSlot> portrait;
    Ref<Object> BlockButton, UnblockButton; // optional; one of them is shown

    void Initialize(const std::string& name, int leader_vnum, int leader_cnum, int playerLevel, int64_t player,
                    const std::string& guildName = {});
    void OnBlock(); // hides what this player writes in the chat, or shows it again
    void UpdateBlockButton();
};

} // namespace game
