#pragma once

#include "client/guild/war/GuildWarDeck.h"

namespace game {

// One of a member's two defence parties, with the flags that it still holds.
class GuildWarDefenceDeckSlot : public GuildWarDeck {
public:
    Ref<Object> battleButton;
    std::vector<Ref<Object>> remainPoint; // show how many flags the party still holds

    void Initialize(const Shared<Party>& party, const ById<CharacterInformation>& heroes, int flags);
    void SetBattleButton(bool bActive);
    void SetRemainPoint(int Point);
};

} // namespace game
