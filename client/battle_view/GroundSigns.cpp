#include "client/battle_view/GroundSigns.h"

#include "client/battle/Battle.h"
#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"
#include "client/battle_view/GroundCircle.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/motion/DrawnAside.h"

namespace game {

// Where it counts, not where its figure is drawn.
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

void GroundSigns::Show(const PlayerController& unit, const UnitSign& sign) {
    constexpr float body = 1; // the move_radius of all but bosses
    static const Color danger{1, 0.29f, 0.16f, 1}, gain{1, 0.8f, 0.3f, 0.6f};
    const Vector3 centre = placeOf(unit);
    const bool harmsHeroes = sign.struck == names::Player;
    Object* mark = Next(circles, circle, centre);
    if (auto* ground = mark ? mark->component<GroundCircle>() : nullptr) {
        Material& look = *mark->component<ObjectRenderer>()->ownMaterial();
        ground->Lay(centre, (sign.reach + body) / look.number("_Reach"));
        look.set("_Filled", clamp01(sign.ready.value_or(0)));
        look.setColor(harmsHeroes ? danger : gain);
    }
    if (!harmsHeroes) return;
    eachUnit(sign.struck, [&](const PlayerController& other) {
        if (&other == &unit || other.IsDead()) return;
        const Vector3 place = placeOf(other);
        if (distance(place, centre) <= sign.reach + other.move_radius()) Next(rings, ring, other.LandPosition());
    });
}

void GroundSigns::onFrame() {
    circles.used = rings.used = 0;
    const Battle* battle = Battle::Current();
    if (battle && battle->IsPlaying())
        for (const PlayerController& unit : componentsOf<PlayerController>())
            for (const UnitSign& sign : UnitSign::Of(unit))
                if (sign.reach > 0) Show(unit, sign);
    for (Marks* marks : {&circles, &rings})
        for (size_t i = marks->used; i < marks->copies.size(); i++)
            with(marks->copies[i], [](Object& mark) { mark.hide(); });
}

REGISTER(GroundSigns, Component) { FIELDS(circle, ring); }

} // namespace game
