#include "client/battle/dangers/PlayerController_GoldenCat.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/CoinController.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/model/UserDataManager.h"

namespace game {

Routine PlayerController_GoldenCat::SetNextAI() {
    moveTarget = nullptr;
    if (std::exchange(GoldenCat_WaitMode, !GoldenCat_WaitMode)) {
        co_await WaitForAISeconds(GoldenCat_WaitTime);
        co_await EndAndStart(DoNextAI());
    }
    co_await EndAndStart(MoveTargetPos(FindNextDestTarget()));
}

Vector3 PlayerController_GoldenCat::FindNextDestTarget() {
    const Quaternion turn = Quaternion::euler(0, gameRandom().range(0.0f, 360.0f), 0);
    const Battle* battle = battleScript();
    const float far = battle ? std::min(GoldenCat_MoveUnits, battle->GroundSize) : GoldenCat_MoveUnits;
    return turn * Vector3::forward() * far;
}

bool PlayerController_GoldenCat::HitMotionFilter(const HitInfo& hit) {
    return hit.bCritical || hit.bStun || hit.bForceDamageMotion;
}

void PlayerController_GoldenCat::SetHitState(HitInfo hit, bool forceHitMotion) {
    const int64_t damage = int64_t(currentDamage) + hit.Damage, price = std::max(1, damagePerCoin);
    const int coins = static_cast<int>(damage / price);
    currentDamage = static_cast<int>(damage % price);
    const int total = characterInfo->HPMaximum - std::max(0, HP());
    if (hud) hud->SetGoldencatCoin(total);
    if (UserDataManager* player = UserDataManager::Instance.get()) player->SetGoldenCatCoinCurrentBattle(total);
    if (coins == 0 && !forceHitMotion && HP() > 0) {
        if (hit.bNoFreeze) return;
        if (hit.bSkill && hit.Type == HitInfo::DamageType::Hit && hit.Attacker) {
            const Vector3 away = transform().position() - hit.Attacker->transform().position();
            SetPushPower(away.normalized() * hit.Power, false);
        }
        return SetFreeze(0.1f, false);
    }
    PlayerController::SetHitState(hit, true);
    // The battle runs this task, since the cat may be gone before the last coin has fallen.
    if (Battle* battle = battleScript()) battle->start(SpawnCoin(HP() > 0 ? coins : 30));
    GoldenCat_WaitMode = false;
}

Task<> PlayerController_GoldenCat::SpawnCoin(int amount) {
    for (int i = 0; i < amount && goldencat_coin; i++) {
        Object& made = clone(*goldencat_coin, LandPosition(), goldencat_coin->transform().localRotation());
        made.setTag("Item");
        if (auto* coin = made.component<CoinController>()) {
            coin->move_dir = Quaternion::euler(0, static_cast<float>(chance.range(0, 360)), 0) * Vector3::forward();
            coin->verticalUpDownward_Velocity *= 1 + chance.range(0.0f, 0.2f);
            coin->move_units *= 1 + chance.range(0.0f, 0.2f);
        }
        co_await seconds(0.1);
    }
}

REGISTER(PlayerController_GoldenCat, PlayerController) {
    FIELDS(goldencat_coin, GoldenCat_WaitTime, GoldenCat_MoveUnits, damagePerCoin);
}

} // namespace game
