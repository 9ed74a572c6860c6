/*
 * Fills a grid with one hero slot for each banned kind, leaving out numbers that the game data has
 * no hero for; an empty list gives no slots.
 */
#include "client/guild/war/GuildWarBannedHero.h"

#include "client/data/GameDataTable.h"
#include "client/heroes/HeroSlot.h"
#include "client/ui/SlotCopies.h"

namespace game {

void GuildWarBannedHero::Initialize(const std::vector<int>& bannedVNums) {
    std::vector<int> known;
    for (int vnum : bannedVNums)
        if (GameDataTable::Instance().GetHeroInfo(vnum)) known.push_back(vnum);
    fillGrid(Grid, BaseItem, known, [](HeroSlot& slot, int vnum) { slot.Initialize(vnum, 1, 1, false); });
}

REGISTER(GuildWarBannedHero, Component) { FIELDS(Grid, BaseItem); }

} // namespace game
