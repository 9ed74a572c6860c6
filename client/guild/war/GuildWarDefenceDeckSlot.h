#pragma once

#include "client/guild/war/GuildWarDeck.h"

namespace game {

// One of the two parties on the screen of a member's defence, with the flags that it still holds.
class GuildWarDefenceDeckSlot : public GuildWarDeck {
public:
    Ref<Object> battleButton;
    std::vector<Ref<Object>> remainPoint; // the first ones are shown

    void Initialize(const Shared<Party>& party, const ById<CharacterInformation>& heroes, int flags);
    void SetBattleButton(bool bActive);
    void SetRemainPoint(int Point);
};

} // namespace game
