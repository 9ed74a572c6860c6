/*
 * Builds the guest heroes of a story stage from the data tables and shares each one among its
 * callers. INFO returns the guest still in use or has BuildCharacterInformation make a new one.
 * The record holds its guests only weakly, so it doesn't keep them alive.
 */
#include "client/records/ScenarioHeroInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/data/Story.h"
#include "client/records/CharacterInformation.h"

namespace game {

Shared<CharacterInformationScenario> ScenarioHeroInformation::INFO(int position) {
    // Position 1 is entry 0. at() throws for positions outside 1 to 5, which protects the
    // unchecked indexing in BuildCharacterInformation.
    auto& kept = infos.at(static_cast<size_t>(position - 1));
    auto guest = kept.lock();
    // The local pointer keeps the new guest alive until it is returned. A null result leaves the
    // entry empty, so the next call tries again.
    if (!guest) kept = guest = BuildCharacterInformation(position);
    return guest;
}

Shared<CharacterInformationScenario> ScenarioHeroInformation::BuildCharacterInformation(int position) {
    auto& tables = GameDataTable::Instance();
    auto row = tables.GetScenarioHeroDataForID(proto_id);
    if (!row) return nullptr;
    auto& lent = row->heroes[static_cast<size_t>(position - 1)];
    auto hero = lent.Id != 0 ? tables.GetHeroInfo(lent.Id) : nullptr;
    if (!hero) return nullptr;

    auto guest = make<CharacterInformationScenario>();
    guest->id = position;
    guest->vnum = hero->vnum;
    guest->star_rate = lent.Star;
    guest->level = lent.Level;
    // Current and maximum level are set together, so a guest's skills have no room to grow.
    guest->skill_level_0 = guest->skill_max_level_0 = lent.SkillLv01;
    guest->skill_level_1 = guest->skill_max_level_1 = lent.SkillLv02;
    auto slots = tables.GetSkillSlotInfo(hero->vnum);
    // The comparison becomes 1 or 0: the level is 1 if the hero has such a skill slot, and 0 if
    // not or if the row is missing.
    guest->passive_level = guest->passive_max_level = slots && slots->passive_max > 0;
    guest->leader_level = guest->leader_max_level = slots && slots->leader_max > 0;
    const DateTime lastUses[] = {hero1UseDate, hero2UseDate, hero3UseDate, hero4UseDate, hero5UseDate};
    guest->lastUseTime = lastUses[position - 1];
    // Works only while a shared pointer owns this record; otherwise shared_from_this throws.
    guest->info = shared_from_this();
    return guest;
}

RECORD(ScenarioHeroInformation) {
    FIELDS(owner, proto_id, hero1UseDate, hero2UseDate, hero3UseDate, hero4UseDate, hero5UseDate);
}

} // namespace game
