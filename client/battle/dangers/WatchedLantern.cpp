#include "client/battle/dangers/WatchedLantern.h"

#include <algorithm>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/DarkGrowth.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/GuideWords.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "engine/base/Number.h"
#include "engine/core/Steps.h"
#include "engine/draw/Lamp.h"
#include "engine/widgets/Localization.h"

namespace game {

void WatchedLantern::onCreated() {
    liveInSteps(object());
    if (const Lamp* lamp = Light ? Light->below<Lamp>(Hidden::Include) : nullptr) usualLight = lamp->intensity;
}

Vector3 WatchedLantern::Top() const { return Light ? Light->transform().position() : Foot(); }

// The dark loses its effect after some time. Otherwise heroes, who often miss in the dark, might fight for ever.
bool WatchedLantern::IsDark() const { return isOut && battleTime() < wentOutAt + EyesAdapt; }

void WatchedLantern::GoOut() {
    if (!std::exchange(isOut, true)) wentOutAt = battleTime();
}

void WatchedLantern::PutOut() {
    constexpr float away = 1.5f; // the heroes run this many metres beyond Reach
    flame = 0;
    GoOut();
    wasPutOut = true;
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (hero.IsDead() || !Reaches(hero.LandPosition())) return;
        if (isLampKeeper(hero)) lastKeeper = hero;
        const Vector3 back = hero.StartPosition - Foot();
        runOff(hero, Foot() + Vector3{back.x, 0, back.z}.normalized() * (Reach + away));
    });
}

bool isDark() {
    for (const WatchedLantern& lantern : componentsOf<WatchedLantern>())
        if (lantern.IsDark()) return true;
    return false;
}

bool WatchedLantern::HasKeeper() const {
    bool any = false;
    eachUnit(names::Player, [&](const PlayerController& hero) {
        any |= !hero.IsDead() && isLampKeeper(hero) && Reaches(hero.LandPosition());
    });
    return any;
}

bool WatchedLantern::IsWatched() const {
    bool any = false;
    eachUnit(names::Player, [&](PlayerController& hero) {
        any |= !hero.IsDead() && !isSummonHero(hero) && Reaches(hero.LandPosition());
    });
    return any;
}

static bool hasHeroes() {
    bool any = false;
    eachUnit(names::Player, [&](const PlayerController& hero) { any |= !hero.IsDead(); });
    return any;
}

void WatchedLantern::onPhysicsStep() {
    const Battle* battle = Battle::Current();
    if (battle && battle->bLevelEnded && hasHeroes()) { // the fight is over: the heroes light the lantern again
        flame = 1;
        isOut = false;
        return Show();
    }
    if (!battle || !battle->IsPlaying()) return;
    // Lighting the lantern takes this many times as long if the player has sent nobody to it, and a hero only happens
    // to fight beside it.
    constexpr float slower = 5;
    const float kindles = isOut && !HasKeeper() ? slower * Kindles : Kindles;
    flame = clamp01(flame + stepLength() * (IsWatched() ? 1 / kindles : -1 / BurnsAlone));
    if (flame == 0) GoOut();
    if (flame == 1 && isOut) Burn();
    AskForHelp(IsWatched());
    if (IsDark()) Darken();
    else if (!isOut) Protect();
    Show();
}

void WatchedLantern::Burn() {
    isOut = wasPutOut = false;
    bool hasBoss = false; // a boss speaks when the light is back, so no hero does
    eachUnit(names::Monster, [&](const PlayerController& foe) { hasBoss |= foe.Boss && !foe.IsDead(); });
    PlayerController* keeper = nullptr;
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (!hero.IsDead() && isLampKeeper(hero) && Reaches(hero.LandPosition())) keeper = &hero;
    });
    if (keeper && !hasBoss) UnitWords::praise(*keeper, localized("Text_Battle_Kindled"));
}

// Lets a hero ask the player to send somebody to the lantern when its flame is low. In the first zone, the tutorial
// explains the lantern, so a hero only asks if an enemy has put it out.
void WatchedLantern::AskForHelp(bool isWatched) {
    constexpr float low = 0.6f; // a hero asks when the flame is lower than this
    constexpr float fright = 1.5f; // seconds that the heroes are silent after an enemy has put out the lantern
    constexpr float again = 7; // seconds until a hero asks again
    if (isWatched) asksAt = wasPutOut ? wentOutAt + fright : 0;
    if (isWatched || flame > low || (Battle::Zone < 2 && !wasPutOut) || battleTime() < asksAt) return;
    asksAt = battleTime() + again;
    PlayerController* speaker = nullptr;
    bool isOnTheWay = false;
    eachUnit(names::Player, [&](PlayerController& hero) {
        isOnTheWay |= !hero.IsDead() && isLampKeeper(hero);
        const bool isAble = !hero.IsDead() && !isSummonHero(hero);
        if (isAble && (!speaker || hero.characterInfo->AtkRange > speaker->characterInfo->AtkRange)) speaker = &hero;
    });
    const bool hadKeeper = lastKeeper && !lastKeeper->IsDead();
    if (hadKeeper) speaker = lastKeeper.get();
    if (speaker && !isOnTheWay)
        UnitWords::say(*speaker, localized(hadKeeper && wasPutOut ? "Text_Battle_Scared" : "Text_Battle_WhoWatches"));
}

void WatchedLantern::Show() {
    if (Gloom) Gloom->show(isOut);
    if (!Light) return;
    Light->show(!isOut || IsKindled());
    // Only the height shrinks: a narrower flame would vanish behind the dark panes.
    Light->transform().setLocalScale({1, std::max(flame, 0.25f), 1});
    if (Lamp* lamp = Light->below<Lamp>(Hidden::Include)) lamp->intensity = usualLight * (isOut ? flame : 1);
}

// Every `renewEvery` seconds, the light or the dark gives heroes a status that lasts for `moment` seconds.
static constexpr float renewEvery = 0.3f, moment = 0.6f;

void WatchedLantern::Protect() {
    if (battleTime() - renewedAt < renewEvery) return;
    renewedAt = battleTime();
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (!hero.IsDead() && !isSummonHero(hero) && Reaches(hero.LandPosition())) protect(hero, Shelter, moment);
    });
}

void WatchedLantern::Darken() {
    if (battleTime() - renewedAt < renewEvery) return;
    renewedAt = battleTime();
    eachUnit(names::Player, [&](PlayerController& hero) {
        if (!hero.IsDead()) hero.ActiveStatus(nullptr, Dark, 0, moment, {.isSilent = true});
    });
    eachUnit(names::Monster, [](PlayerController& foe) {
        if (!foe.IsDead()) foe.object().need<DarkGrowth>();
    });
}

// ---- The tutorial ----

// Returns a lantern that needs a hero: it is out and nobody was sent to it, or it burns alone. Null: none.
static const WatchedLantern* lonelyLantern() {
    for (const WatchedLantern& lantern : componentsOf<WatchedLantern>())
        if (lantern.IsOut() ? !lantern.HasKeeper() : !lantern.IsWatched()) return &lantern;
    return nullptr;
}

// Returns the hero whom the tutorial sends to a lantern: if possible one who shoots, so that he can go on fighting.
static PlayerController* whoCouldKeep(std::string_view) {
    const WatchedLantern* lantern = lonelyLantern();
    if (!lantern || lantern->Flame() > 0.8f) return nullptr;
    const auto mayGo = [](const PlayerController& hero, bool isShooter) {
        return hero.CanMove() && !hero.bHealer() && (hero.projectile != nullptr) == isShooter;
    };
    PlayerController* shooter = firstOf(names::Player, [&](auto& hero) { return mayGo(hero, true); });
    return shooter ? shooter : firstOf(names::Player, [&](auto& hero) { return mayGo(hero, false); });
}

// Returns a hero who only happens to fight beside a burning lantern, and will leave it again. Null: there is none, or
// the player has already sent somebody to a lantern.
static PlayerController* whoKeepsByChance(std::string_view) {
    const auto isBeside = [](const PlayerController& hero) {
        return std::ranges::any_of(findAll<WatchedLantern>(), [&](auto* lantern) {
            return lantern->Reaches(hero.LandPosition()) && !lantern->IsOut();
        });
    };
    return firstOf(names::Player, isLampKeeper) ? nullptr : firstOf(names::Player, isBeside);
}

static std::optional<DangerHelp> dragToLantern(PlayerController& hero, std::string_view) {
    const WatchedLantern* lantern = lonelyLantern();
    if (!lantern) return {};
    return DangerHelp{.hero = hero.object(), .to = lantern->Foot() - Vector3{0, 0, lantern->Reach / 2}};
}
static bool isWatched(const PlayerController&, std::string_view, const DangerDeeds& deeds) {
    return deeds.dragged && !lonelyLantern();
}

static const DangerSigns signs({{"LonelyLantern", whoCouldKeep, nullptr, DangerSign::IsAtPost},
                                {"LuckyLantern", whoKeepsByChance, nullptr, DangerSign::IsAtPost}});
static const DangerAnswers answers({{"DragToLantern", dragToLantern, isWatched}});

REGISTER(WatchedLantern, Component) { FIELDS(Reach, BurnsAlone, Kindles, Dark, Shelter, EyesAdapt, Light, Gloom); }

} // namespace game
