#include "client/battle/Skill.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitSign.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"
#include "tests/client/battle_ui/TouchBattle.h"

namespace game {
namespace {

// Four monsters in a crowd. The first one covers half of the second and of the third, and all of the fourth except its
// head.
class Crowd : public TouchBattle {
protected:
    Crowd() : TouchBattle(5) {}
    void SetUp() override {
        TouchBattle::SetUp();
        std::vector<PlayerController*> foes;
        eachAlive(Battle::Current()->Monsters(), [&](PlayerController& foe) { foes.push_back(&foe); });
        ASSERT_GE(foes.size(), 4u);
        members = {{foes[0], {2, 0, -0.6f}, {0, 0.4f, 0}},
                   {foes[1], {1.2f, 0, 0.1f}, {-0.3f, 0.5f, 0}},
                   {foes[2], {2.9f, 0, 0}, {0.3f, 0.5f, 0}},
                   {foes[3], {2.1f, 0, 0.3f}, {0, 1.1f, 0}}};
        for (auto& member : members) member.foe->object().need<FixedSign>().Read("icon.thief:First");
    }
    struct Member {
        PlayerController* foe;
        Vector3 place, seenPart;

        Vector2 Body() const { return onScreen(foe->LandPosition() + seenPart); }
    };
    void gather() {
        for (auto& member : members) member.foe->transform().setPosition(member.place);
        World::run(1);
    }
    static Vector2 middleOf(Object& whole, const char* part) {
        return Touches::screenRect(*whole.findPath(part)->component<Widget>()).centre();
    }
    std::vector<Member> members;
};

TEST_F(Crowd, AnOrderReachesTheFoeWhoseBodyGaugeOrSignIsTouched) {
    gather();
    Battle::Current()->PauseGame();
    for (auto& member : members) {
        PlayerController& foe = *member.foe;
        drag(fighter(), member.Body());
        World::run(30); // the bars of all monsters appear
        Object& bar = *hud->characterBars.at(foe).Panel;
        for (const Vector2 point : {middleOf(bar, "HPBar"), middleOf(bar, "Badge/Dial/Back"), member.Body()}) {
            move(point, point);
            EXPECT_EQ(hud->lastTargetObject.get(), &foe.object());
        }
        lift();
        EXPECT_TRUE(wasSentTo(fighter(), foe));
    }
}
TEST_F(Crowd, ASkillReachesTheFoeWhoseBodyFaceOrSignIsTouched) {
    Skill& skill = *fighter().skills[0];
    for (auto& member : members)
        for (const char* part : {"", "Face", "Health", "Sign/Back"}) {
            runUntil([&] { return fighter().CanUseSkill() && fighter().IsReady(); });
            gather();
            skill.ForceMaxSkillCost();
            skill.DoSkill(false);
            World::run(30);
            const auto face = hud->portraits.valueOr(member.foe->object(), nullptr);
            ASSERT_TRUE(face);
            press(*part ? middleOf(*face->portrait->find("Badge"), part) : member.Body());
            lift();
            EXPECT_EQ(skill.SelectedTarget(), &member.foe->object()) << part;
            World::run(30);
        }
}

} // namespace
} // namespace game
