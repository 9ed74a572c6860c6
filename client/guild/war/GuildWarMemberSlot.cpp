/*
 * Draws a member's state above his tent and keeps both of his records. GuildWarScript hands the
 * slot itself to the panel of defence parties, which can read the member back through the getters.
 */
#include "client/guild/war/GuildWarMemberSlot.h"

#include "client/data/Constants.h"
#include "client/guild/war/GuildWarDeck.h"
#include "client/heroes/HeroSlot.h"
#include "client/records/GuildWarRecords.h"
#include "client/ui/NameLabel.h"
#include "engine/widgets/Set.h"

namespace game {

// Both records must be non-null, since they are read unchecked.
void GuildWarMemberSlot::Initialize(const Shared<GuildWarPlayerInfo>& playerInfo,
                                    const Shared<GuildWarMemberInfo>& memberInfo, int position) {
    number = position;
    curPlayerInfo = playerInfo;
    curMemberInfo = memberInfo;
    setText(numberLabel, std::to_string(number));
    setName(nameLabel, playerInfo->name);
    SetRemainPoint(memberInfo->defence_deck_flags0, memberInfo->defence_deck_flags1);
    // A member falls only when both parties are empty: 0 and 1 flags still leave him standing.
    const bool isFallen = memberInfo->defence_deck_flags0 + memberInfo->defence_deck_flags1 <= 0;
    with(slot, [&](HeroSlot& heroSlot) {
        GuildWarDeck::ShowHero(heroSlot, playerInfo->leaderInfo);
        heroSlot.SetDisable(isFallen);
    });
    setShown(fallenObj, isFallen);
    setShown(battleObj, memberInfo->is_defence);
    setShown(battleEffect, memberInfo->is_defence);
}

void GuildWarMemberSlot::SetRemainPoint(int Point1, int Point2) {
    // The size checks allow either list to hold fewer icons than the maximum.
    for (int i = 0; i < Constants::MAX_GUILDWAR_POINT; i++) {
        if (i < static_cast<int>(remainPoint1.size())) setShown(remainPoint1[i], i < Point1);
        if (i < static_cast<int>(remainPoint2.size())) setShown(remainPoint2[i], i < Point2);
    }
}

void GuildWarMemberSlot::SetBattleEffect(bool bActive) {
    // Switches only the effect; battleObj stays visible, so the member is still marked as under
    // attack.
    if (curMemberInfo && curMemberInfo->is_defence) setShown(battleEffect, bActive);
}

REGISTER(GuildWarMemberSlot, Component) {
    FIELDS(numberLabel, nameLabel, slot, remainPoint1, remainPoint2, battleObj, battleEffect, fallenObj);
}

} // namespace game
