/*
 * Fights two dungeon stages with real heroes and, in each physics step, compares the target of
 * each announced blow with the one noted in the step before.
 */
#include <map>

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {

// When an enemy announces a blow at one hero, a ring marks this hero. The blow must strike him, even if the enemy has
// fought somebody else meanwhile.
TEST(AimedBlows, StrikeWhomTheyHaveAnnounced) {
    for (const int stage : {4, 8}) {
        SCOPED_TRACE(stage);
        BattleGround ground(1, WORLD_TYPE::DUNGEON, 1, stage);
        // The heroes use their skills by themselves, as no player acts here.
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        for (int place = 0; const int hero : {1100, 28500, 31300, 3100}) ground.realHero(hero, 2, 12, place++);
        std::map<const PlayerController*, const PlayerController*> ringed;
        int struck = 0;
        ground.screen->play = [&] {
            eachUnit(names::Monster, [&](PlayerController& foe) {
                const Skill* blow = foe.IsDead() ? nullptr : announcedBlow(foe);
                // Forgets the enemy when he dies, is taunted or has no blow at a single hero
                // announced, so that his next announcement starts afresh.
                if (!blow || !strikesOne(*blow) || isTaunted(foe)) return void(ringed.erase(&foe));
                const PlayerController* victim = blow->KnownTarget();
                const PlayerController* before = ringed.contains(&foe) ? ringed[&foe] : nullptr;
                // A victim who has died or become invisible may be exchanged for another.
                if (before && !before->IsDead() && !before->IsInvisible()) EXPECT_EQ(victim, before);
                if (blow->IsPlaying() && before) {
                    EXPECT_EQ(blow->SelectedTarget(), &victim->object());
                    // Counts physics steps, not blows. It only has to show that the checks above
                    // were reached.
                    struck++;
                }
                ringed[&foe] = victim;
            });
        };
        ground.runStage(60);
        EXPECT_GT(struck, 0);
        World::reset();
    }
}

} // namespace game
