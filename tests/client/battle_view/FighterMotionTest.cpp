#include <cmath>
#include <map>

#include <gtest/gtest.h>

#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/motion/Animator.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

void addBones(const Object& object, std::vector<Object*>& bones) {
    for (Object& child : object.children()) {
        if (child.name().starts_with("Bip001")) bones.push_back(&child);
        addBones(child, bones);
    }
}

// The quickest blows turn a hand by 75 degrees within a frame. A bone that turns further has jumped from one pose into
// another.
TEST(FighterMotion, HasNoJumps) {
    constexpr float maxDegrees = 80;
    const int level = BattleGround::levelOf(2, 4, DUNGEON_DIFFICULTY::EASY);
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 2, 4);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    int place = 0;
    for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, level, place++);
    Animator::showPoses(true);
    ground.entry.object().keep();
    ground.screen->object().keep();
    ground.enterZone(1);
    std::map<const Object*, Quaternion> last;
    int turned = 0;
    for (int frame = 0; frame < 50 * 60; frame++) {
        World::frame(1.0 / 60);
        std::map<const Object*, Quaternion> now;
        for (PlayerController& unit : componentsOf<PlayerController>()) {
            std::vector<Object*> bones;
            addBones(unit.object(), bones);
            for (const Object* bone : bones) {
                // A unit turns at once, but its hips follow slowly. So the hips are compared by their direction in the
                // world, and all other bones by the direction relative to their parent.
                const bool isHip = bone->name() == "Bip001";
                const Quaternion turn = isHip ? bone->transform().rotation() : bone->transform().localRotation();
                now[bone] = turn;
                const auto before = last.find(bone);
                if (before == last.end()) continue;
                const float angle = 2 * arcCosine(std::abs((before->second.inverse() * turn).w));
                turned += angle > 1;
                EXPECT_LT(angle, maxDegrees) << bone->name() << " of " << unit.object().name() << " in "
                                             << unit.animator->state().text() << " at " << gameTime();
            }
        }
        last = std::move(now);
    }
    EXPECT_GT(turned, 10000);
    Animator::showPoses(false);
}

} // namespace
} // namespace game
