// The clock and the speed of a battle.
#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/units/BattleConstants.h"
#include "client/model/BattleKind.h"
#include "client/model/Tutorial.h"
#include "client/settings/KVGlobalSettings.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Number.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

float battleTime() {
    const Battle* battle = Battle::Current();
    return battle ? static_cast<float>(battle->clock) : gameTime();
}
Task<> battleSeconds(float seconds) {
    for (float left = seconds; left > 0; left -= stepLength()) co_await physicsStep();
}

// ---- The speed ----

// The speed without slow motion. After the decisive blow it is 1, even in a fast battle: otherwise the loser would be
// gone before the close-up ends.
static float normalSpeed() { return Battle::b2xMode() && !Battle::IsDecided() ? Battle::GameSpeed : 1; }

// Whether the tutorial holds the heroes while it explains something. Meanwhile, the play time stands still.
static bool isHeld(const Battle& battle) {
    return std::ranges::any_of(battle.players_objects, [](auto& hero) {
        const PlayerController* unit = unitOf(hero.get());
        return unit && unit->bTutorialControl;
    });
}

// Slow motion has as many physics steps as usual, but shorter ones: time scale and step length change together.
static void setSpeed(float scale) {
    setTimeScale(scale);
    setStepLength(clamp01(scale) * 0.02f);
}

// Sends the tutorial a message every two seconds of the fight, so that a step of the tutorial can wait for some time.
static void tellMoments(float before, float now) {
    constexpr float moment = 2; // seconds
    if (cutToInt(before / moment) != cutToInt(now / moment)) Tutorial::SendTutorialMessage("EVENT_BATTLE_MOMENT");
}

void Battle::onPhysicsStep() {
    clock += static_cast<double>(stepLength());
    if (timeScale() > 0) realClock += static_cast<double>(stepLength() / timeScale());
    if (battleTime() > slomoTime) {
        const float share = slomo > 0 ? (battleTime() - slomoTime) / slomo * 2 : 1;
        setSpeed(IsPlaying() && bDragSlomo ? 0.05f : mix(slomo, normalSpeed(), share));
    }
    if (IsPlaying() && !isHeld(*this)) {
        const float before = std::exchange(playTime, PlayTime() + frameTime());
        tellMoments(before, playTime);
    }
    if (bPause) setSpeed(0);
}

// While the game is paused there are no physics steps, so the real time is counted here.
void Battle::onFrame() {
    if (frameTime() == 0) realClock += static_cast<double>(realFrameTime());
    if (bPause) setSpeed(0);
    else if (timeScale() == 0) setSpeed(saveTimeScale);
}

void Battle::SetSlomo(float scale, float times, bool useParticleEffect) {
    slomo = scale;
    slomoTime = battleTime() + scale * times;
    setSpeed((scale > 0 ? scale : 1) * normalSpeed());
    Camera* camera = useParticleEffect ? Camera::main() : nullptr;
    if (auto* lines = camera ? camera->object().below<ParticleSystem>() : nullptr) lines->play();
}
bool Battle::IsSlomo() const { return timeScale() != normalSpeed(); }

// While bPause is set, onFrame() stops the time.
void Battle::PauseGame() {
    if (!std::exchange(bPause, true) && timeScale() > 0) saveTimeScale = timeScale();
}
void Battle::UnpauseGame() {
    if (std::exchange(bPause, false)) setSpeed(saveTimeScale);
}

// ---- The clock ----

float Battle::PlayTime() const {
    if (!kindOf(World()).countsRealTime) return playTime;
    if (!bSetStartRealTime) return 0;
    if (bSetEndRealTime) return endRealTimePlayTime;
    return std::max(0.0f, static_cast<float>(realClock - startRealTime - startRealTimeGap));
}

float Battle::GetRemainTime() {
    const Battle* battle = Current();
    if (!battle || !BATTLE_INFO()) return 0;
    const float limit = kindOf(World()).timeLimit, played = battle->PlayTime();
    return std::max(0.0f, limit > 0 ? limit - played : played);
}

// ---- The player's choices ----

std::string Battle::SettingKey(std::string_view suffix) { return std::string(enumText(World())) + std::string(suffix); }

namespace {

// A setting of the player, stored for each kind of battle. It is read in each step, so its key is kept.
class Choice {
public:
    explicit Choice(const char* suffix) : suffix(suffix) {}
    bool isOn() {
        const EnterBattleInfo* info = Battle::BATTLE_INFO();
        if (!info) return false;
        if (key.empty() || world != info->world) {
            world = info->world;
            key = Battle::SettingKey(suffix);
        }
        return PlayerPrefsScript::GetInt(key) == 1;
    }

private:
    const char* suffix;
    WORLD_TYPE world = WORLD_TYPE::DUNGEON;
    std::string key;
};
Choice speedMode("_SpeedMode"), autoSkill("_AutoSkill");

} // namespace

// In the tutorial's first fight, the player can't choose the speed while something is explained.
bool Battle::CAN_AUTO_B2XMODE() {
    const EnterBattleInfo* info = BATTLE_INFO();
    const Battle* battle = Current();
    if (!battle || !info || info->world != WORLD_TYPE::DUNGEON || info->Act != 0 || info->Stage != 1 || Zone != 1)
        return true;
    return !isHeld(*battle);
}

bool Battle::b2xMode() { return CAN_AUTO_B2XMODE() && speedMode.isOn(); }

bool Battle::ForceAutoMode() {
    const WORLD_TYPE world = World();
    if (kindOf(world).isAutomatic) return true;
    if (!KVGlobalSettings::ARENA_AUTOMODE) return false;
    return world == WORLD_TYPE::ARENA_OFFENSE || (world == WORLD_TYPE::FRIEND_BATTLE && isHallOfArena());
}
bool Battle::IsAutoMode() { return ForceAutoMode() || autoSkill.isOn(); }

// ---- In the arena, attacks get stronger and heals weaker, step by step ----

using Steps = std::vector<Battle::GlobalStatModifier>;
static bool hasBegun(const Steps& steps, float now) {
    return Battle::ArenaMode() && !steps.empty() && steps.front().startT <= now;
}
static float rateOf(const Steps& steps, float now, int& current) {
    if (!hasBegun(steps, now)) return 1;
    const auto next = [&] { return static_cast<size_t>(current + 1); };
    while (next() < steps.size() && steps[next()].startT <= now) current++;
    return steps[static_cast<size_t>(current)].Rate;
}

bool Battle::GlobalAttackUpMode() const { return hasBegun(GlobalAttackRates, PlayTime()); }
bool Battle::GlobalHealDownMode() const { return hasBegun(GlobalHealRates, PlayTime()); }
float Battle::GlobalAttackRate() { return rateOf(GlobalAttackRates, PlayTime(), globalAttackModifierIdx); }
float Battle::GlobalHealRate() { return rateOf(GlobalHealRates, PlayTime(), globalHealModifierIdx); }

float Battle::GlobalAttackRemainTime() const {
    return ArenaMode() && !GlobalAttackRates.empty() ? GlobalAttackRates.front().startT - PlayTime() : 0;
}
float Battle::GlobalAttackModiRemainTime() const {
    if (!GlobalAttackUpMode()) return 0;
    const auto next = static_cast<size_t>(globalAttackModifierIdx + 1);
    const float end = next < GlobalAttackRates.size()     ? GlobalAttackRates[next].startT
                      : World() == WORLD_TYPE::GUILDARENA ? BattleConstants::GUILDARENA_PLAYTIME
                                                          : BattleConstants::BATTLE_PLAYTIME;
    return end - PlayTime();
}

} // namespace game
