// What the leader's skill, treasures and the developers' test panel show in a battle.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/units/LeaderScript.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/RewardInfo.h"
#include "engine/draw/Camera.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- The leader's skill: a mark with its name on each unit that it strengthens ----

static void mark(PlayerController& unit, const Object& effect, LeaderType type) {
    Object& made = clone(effect, unit.transform().position(), unit.transform().rotation());
    made.broadcast("SetTarget", &unit.object());
    auto* name = made.below<WorldText>(Hidden::Include);
    if (!name) return;
    name->text = localized(format("Text_{0}", enumText(type)));
    if (const Camera* camera = Camera::main()) name->transform().setRotation(camera->transform().rotation());
}

void Battle::ShowLeaderSkill() {
    ShowLeaderSkillImpl(players_objects, leaderSkillEffect);
    if (ArenaMode()) ShowLeaderSkillImpl(monsters_objects, leaderSkillEffect);
}

void Battle::ShowLeaderSkillImpl(const std::vector<Ref<Object>>& units, const Ref<Object>& effect) {
    const LeaderScript* skill = nullptr;
    for (auto& object : units) {
        const PlayerController* unit = unitOf(object.get());
        if (!skill && unit && unit->Leader) skill = object->component<LeaderScript>();
    }
    if (!skill || !effect) return;
    eachAlive(units, [&](PlayerController& unit) {
        // The screen may hide statuses that only raise values, such as AttackPointUp. Then it shows no leader skills
        // either.
        const bool isTold = !unit.hud || unit.hud->Tells(unit, EffectType::AttackPointUp);
        if (isTold && skill->IsTarget(unit)) mark(unit, *effect, skill->Type);
    });
}

void Battle::ShowLeaderSkillParty(PlayerController& unit, const Ref<Object>& effect,
                                  const EnterBattleInfo::PartyBuffInfo& buff) {
    const CharacterStatInfo& stats = *unit.characterInfo;
    if (effect && LeaderScript::IsJob(stats.Job, buff.JobFlags) &&
        LeaderScript::IsProperty(stats.Type, buff.PropertyFlags))
        mark(unit, *effect, buff.Type);
}

// ---- Treasure boxes ----

void Battle::DropBox(const Ref<Object>& box, const Ref<Object>& from) {
    boxCount++;
    if (Object* screen = UtilFunctions::GetUIRoot()) screen->send("OpenBox", boxCount);
    if (!box || !from) return;
    Vector3 place = from->transform().position();
    place.y = std::max(place.y, 0.0f); // dead units sink below the ground
    clone(*box, place, from->transform().rotation()).send("SetTarget", from.get());
}

// No box appears if all rewards are gold or golden tickets. Golden tickets have a box of their own.
void Battle::InvokeTreasureBox() {
    if (const EnterBattleInfo* info = BATTLE_INFO(); info && info->bScenarioGame) return;
    const UserDataManager* player = UserDataManager::Instance.get();
    auto isElsewhere = [](auto& reward) {
        return reward && (reward->reward == REWARD_TYPE::GOLD || reward->reward == REWARD_TYPE::GOLDEN_TICKET);
    };
    if (player && player->battleRewards && !player->battleRewards->empty() &&
        std::ranges::all_of(*player->battleRewards, isElsewhere))
        return;
    DropBox(TreasureBox, lastHitPlayer);
}
void Battle::InvokeGoldencatTreasureBox() { DropBox(GoldencatTreasureBox, goldenTicketMob); }

// ---- The test panel ----

void Battle::ToggleTestCamera() {
    bAutoCamera = !bAutoCamera;
    if (Camera* camera = Camera::main())
        camera->object().send(bAutoCamera ? Name("SetTarget") : Name("UnsetTarget"), testedUnit());
}

} // namespace game
