/*
 * Fills one party's panel: Initialize draws the flags itself and leaves the heroes to
 * SetPartyInfo, while the battle button is switched separately.
 */
#include "client/guild/war/GuildWarDefenceDeckSlot.h"

#include "engine/widgets/Set.h"

namespace game {

void GuildWarDefenceDeckSlot::Initialize(const Shared<Party>& party, const ById<CharacterInformation>& heroes,
                                         int flags) {
    SetRemainPoint(flags);
    SetPartyInfo(party, heroes);
}
void GuildWarDefenceDeckSlot::SetBattleButton(bool bActive) { setShown(battleButton, bActive); }
// With 2 flags and 3 icons, icons 0 and 1 are shown and icon 2 is hidden.
void GuildWarDefenceDeckSlot::SetRemainPoint(int Point) {
    for (int i = 0; i < static_cast<int>(remainPoint.size()); i++) setShown(remainPoint[i], i < Point);
}

REGISTER(GuildWarDefenceDeckSlot, GuildWarDeck) { FIELDS(battleButton, remainPoint); }

} // namespace game
