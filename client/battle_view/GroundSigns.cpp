#include "client/battle_view/GroundSigns.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/Skill_Strikes.h"
#include "client/battle_view/GroundCircle.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/DrawnAside.h"

namespace game {

// Returns the unit's true position, without the shift of DrawnAside.
static Vector3 placeOf(const PlayerController& unit) {
    const auto* figure = unit.object().component<DrawnAside>();
    return unit.LandPosition() - (figure ? figure->way() - DrawnAside::wayOf(unit.object()) : Vector3());
}

Object* GroundSigns::Next(Marks& marks, const Ref<Object>& source, Vector3 place) {
    if (!source) return nullptr;
    if (marks.used == marks.copies.size()) marks.copies.emplace_back(clone(*source));
    Object& mark = *marks.copies[marks.used++];
    mark.transform().setPosition(place + Vector3::up() * source->transform().localPosition().y);
    mark.show();
    return &mark;
}

// Marks the places where the unit's skills will strike. A blow on everybody is not marked, since nobody can avoid it.
void GroundSigns::ShowStrikes(const PlayerController& unit) {
    for (const auto* skill : unit.object().all<Skill_Strikes>())
        for (const auto& series : skill->Series()) {
            const float notice = series.StartTime - series.EffectTime;
            const bool canBeLeft = skill->Radius > 0 && !strikesAll(*skill);
            if (!series.isMarked || !canBeLeft || notice <= 0) continue;
            const float ready = series.AttackCount > 0 ? 1 : (battleTime() - series.EffectTime) / notice;
            Lay(series.Position, skill->Radius, ready, unit.EnemyTag());
            RingAll(unit.EnemyTag(),
                    [&](const PlayerController& other) { return skill->Strikes(other, placeOf(other), series); });
        }
}

static constexpr Color danger{1, 0.29f, 0.16f, 1}, gain{1, 0.8f, 0.3f, 0.6f};

// Draws the circle in which a hero has to stay to keep a lantern burning. The stronger the flame, the fuller the
// circle. While the lantern is out, the circle pulses.
void GroundSigns::ShowLanterns() {
    constexpr float bright = 0.8f, pulse = 0.2f, speed = 7;
    for (const WatchedLantern& lantern : componentsOf<WatchedLantern>()) {
        const float calling = lantern.IsKindled() ? 1 : bright + pulse * std::sin(speed * battleTime());
        Draw(lantern.Foot(), lantern.Reach - usualBody, lantern.Flame(),
             lantern.IsOut() ? gain.withAlpha(calling) : gain, false);
    }
}

void GroundSigns::Lay(Vector3 centre, float reach, float ready, Name struck) {
    const bool harmsHeroes = struck == names::Player;
    Draw(centre, reach, ready, harmsHeroes ? danger : gain, harmsHeroes);
}

void GroundSigns::Draw(Vector3 centre, float reach, float ready, Color color, bool hasTeeth) {
    Object* mark = Next(circles, circle, centre);
    if (auto* ground = mark ? mark->component<GroundCircle>() : nullptr) {
        constexpr float line = 0.06f, tooth = 0.42f; // metres: width of the line, and of a tooth at the edge
        auto& renderer = *mark->component<ObjectRenderer>();
        const float shown = reach + usualBody, whole = shown / renderer.material()->number("_Reach");
        ground->Lay(centre, whole);
        for (Material* look : renderer.ownMaterials()) {
            look->set("_Line", line / whole);
            look->set("_Teeth", hasTeeth ? std::round(2 * std::numbers::pi_v<float> * shown / tooth) : 0);
            look->set("_Filled", clamp01(ready));
            look->setColor(hasManyCircles ? color.withAlpha(color.a / 2) : color); // paler, since many circles overlap
        }
    }
}

void GroundSigns::RingAll(Name side, const std::function<bool(const PlayerController& unit)>& isStruck) {
    if (side != names::Player) return;
    eachUnit(side, [&](const PlayerController& hero) {
        if (hero.IsDead() || std::ranges::find(ringed, &hero) != ringed.end() || !isStruck(hero)) return;
        Next(rings, ring, hero.LandPosition());
        ringed.push_back(&hero);
    });
}

// Draws a ring under the hero at whom an announced blow is aimed. If another hero taunts the enemy, that hero gets the
// ring.
void GroundSigns::RingVictim(const PlayerController& foe) {
    const Skill* blow = Battle::ArenaMode() ? nullptr : announcedBlow(foe);
    const PlayerController* victim = blow && strikesOne(*blow) ? blow->KnownTarget() : nullptr;
    if (victim) RingAll(foe.EnemyTag(), [&](const PlayerController& hero) { return &hero == victim; });
}

void GroundSigns::onFrame() {
    hasManyCircles = circles.used > 2;
    circles.used = rings.used = 0;
    ringed.clear();
    const Battle* battle = Battle::Current();
    if (battle && battle->IsPlaying()) ShowLanterns();
    if (battle) { // also after the fight, since bombs can still explode
        for (const PlayerController& unit : componentsOf<PlayerController>()) {
            for (const UnitSign& sign : UnitSign::Of(unit)) {
                if (sign.reach <= 0) continue;
                Lay(placeOf(unit), sign.reach, sign.ready.value_or(0), sign.struck);
                RingAll(sign.struck, [&](const PlayerController& other) {
                    return distance(placeOf(other), placeOf(unit)) <= sign.reach + other.move_radius();
                });
            }
            if (unit.object().tag() != names::Monster || unit.IsDead()) continue;
            ShowStrikes(unit);
            RingVictim(unit);
        }
    }
    for (Marks* marks : {&circles, &rings})
        for (size_t i = marks->used; i < marks->copies.size(); i++)
            with(marks->copies[i], [](Object& mark) { mark.hide(); });
}

REGISTER(GroundSigns, Component) { FIELDS(circle, ring); }

} // namespace game
