/*
 * Registers the record's stored fields by name, without the info objects that are built on first
 * use.
 */
#include "client/story/ScenarioHeroInformation.h"

#include "client/heroes/CharacterInformation.h"

namespace game {

RECORD(ScenarioHeroInformation) {
    FIELDS(owner, proto_id, hero1UseDate, hero2UseDate, hero3UseDate, hero4UseDate, hero5UseDate);
}

} // namespace game
