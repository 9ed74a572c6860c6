// Decides when the last monsters of a wave run away.
#include <algorithm>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/DamageReflection.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/minds/Regrouping.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/base/Format.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Localization.h"

namespace game {

static bool hasTrick(const PlayerController& monster) {
    const auto* sign = monster.object().component<FixedSign>();
    return monster.object().component<AI_Base>() || (sign && !sign->IsOver() && monster.HPRate() == 1);
}

static std::string whyTheyRun(bool isAlone, int stage, int zone, int wave) {
    const std::string told = StoredKeys::Saw("RUNAWAYS");
    // The first time, the monsters say plainly that they give up. Otherwise, it could look as if a blow had killed
    // them.
    if (PlayerPrefsScript::GetInt(told) == 0) {
        PlayerPrefsScript::SetInt(told, 1);
        return localized(isAlone ? "Text_Battle_RunsFirst_Alone" : "Text_Battle_RunsFirst");
    }
    // `texts` is the number of jokes. The other factors give nearby stages and zones different jokes.
    constexpr int texts = 12, perStage = 5, perZone = 2;
    const std::string joke =
        localized(engine::format("Text_Battle_Runs{0}", (perStage * stage + perZone * zone + wave) % texts + 1));
    return localized(isAlone ? "Text_Battle_Runs_Alone" : "Text_Battle_Runs", joke);
}

static bool isLarge(const PlayerController& foe) {
    constexpr float tall = 1.5f; // metres
    const auto* body = foe.object().component<CapsuleCollider>();
    return body && body->height * foe.transform().localScale().y >= tall;
}

// Returns the monsters that run away after this death: in story mode, the last ordinary monsters of a wave if they have
// little health left. This spares the player a dull end of the wave.
std::vector<PlayerController*> Battle::RunawaysAfter(const PlayerController& fallen) const {
    const auto demandsSomething = [](auto& monster) {
        return monster && !monster->isAsleep && (monster->monsterType != MonsterType::Normal || !monster->sign.empty());
    };
    const auto wave = std::ranges::find_if(waveInfos.rbegin(), waveInfos.rend(),
                                           [&](auto& one) { return firedWaveInfo.contains(one); });
    if (!isStoryFight() || bKeyMobAllDeath || wave == waveInfos.rend() ||
        std::ranges::none_of((*wave)->mobs, demandsSomething))
        return {};
    std::vector<PlayerController*> left;
    eachUnit(names::Monster, [&](PlayerController& other) {
        if (&other != &fallen && !other.IsDead() && !isLeftAlone(other)) left.push_back(&other);
    });
    constexpr float little = 0.6f; // the monsters run away if their shares of health add up to no more than this
    constexpr float hurt = 0.5f; // share of health above which a large monster fights on
    float health = 0;
    for (const PlayerController* other : left) health += other->HPRate();
    const auto staysOn = [this](auto* other) {
        const bool hasCrown = other->KeyMob && !bAllKeyMob;
        return hasCrown || hasTrick(*other) || runsHome(*other) || (isLarge(*other) && other->HPRate() > hurt);
    };
    if (health > little || std::ranges::any_of(left, staysOn)) return {};
    return left;
}

// Shows a crown over key monsters, since the zone is won when all of them are dead.
static const UnitSigns keyMonsters([](const PlayerController& unit) -> std::optional<UnitSign> {
    const Battle* battle = Battle::Current();
    if (!unit.KeyMob || unit.Boss || !battle || battle->bAllKeyMob) return {}; // a boss has a panel of its own instead
    const auto leads = [](auto& other) { return isAlive(other) && unitOf(other.get())->KeyMob; };
    const auto follows = [](auto& other) { return isAlive(other) && !unitOf(other.get())->KeyMob; };
    const auto leaders = static_cast<int>(std::ranges::count_if(battle->Monsters(), leads));
    if (battle->keyMobCount + leaders < battle->keyMobLength) return {}; // a later wave has more key monsters
    if (std::ranges::none_of(battle->Monsters(), follows)) return {};
    return UnitSign{.icon = "icon.crown", .meaning = UnitSign::Meaning::First, .rank = 4};
});

// Makes the last monster cast its next skill soon. If that monster reflects damage, the reflection ends instead, since
// the heroes have nobody else to strike.
static void letLastOneAct() {
    PlayerController* last = nullptr;
    int left = 0;
    eachUnit(names::Monster, [&](PlayerController& foe) {
        if (!foe.IsDead() && !runsHome(foe) && !isLeftAlone(foe)) left++, last = &foe;
    });
    if (left != 1 || last->Boss || !isStoryFight()) return;
    if (reflectsDamage(*last)) last->Status.ClearStatus(EffectType::DamageReflection);
    else if (auto* ai = last->object().component<AI_Base>()) ai->HurryNextSkill();
}

void Battle::LetStragglersRun(PlayerController& fallen) {
    const auto left = RunawaysAfter(fallen);
    if (left.empty()) return letLastOneAct();
    const bool isLast = !HasNextWave() && firedDelayWave.empty() && !HasNextStage();
    if (isLast) Win(fallen, false); // without a close-up, since other monsters still stand there
    constexpr float first = 1.2f, between = 0.4f; // seconds until the first monster is gone, and between two monsters
    letRun(left, fallen, false, first, between, whyTheyRun(left.size() == 1, BATTLE_INFO()->Stage, Zone, WavesCome()));
    const auto next = std::ranges::find_if(waveInfos, [&](auto& one) { return !firedWaveInfo.contains(one); });
    if (next != waveInfos.end()) regroup(*this, **next);
}

} // namespace game
