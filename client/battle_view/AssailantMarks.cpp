#include "client/battle_view/AssailantMarks.h"

#include <algorithm>
#include <cmath>

#include "client/battle/Battle.h"
#include "client/battle/StoryFight.h"
#include "client/battle/Trouble.h"
#include "client/battle/UnitWords.h"
#include "client/battle/Units.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

void AssailantMarks::Want(PlayerController& foe, PlayerController& hero) {
    auto mark = std::ranges::find(marks, &foe, [](const Mark& one) { return one.foe.get(); });
    if (mark == marks.end()) mark = marks.insert(mark, {.foe = foe, .ring = clone(*ring), .way = clone(*way)});
    mark->hero = hero;
    mark->isWanted = true;
}

static void fade(const Object& mark, float shown) {
    auto* renderer = mark.component<ObjectRenderer>();
    if (Material* look = renderer ? renderer->ownMaterial() : nullptr) look->setColor(look->color().withAlpha(shown));
}

void layWay(Object& way, Vector3 from, Vector3 to) {
    constexpr float above = 0.035f, wide = 0.3f; // metres
    const float length = distance(from, to);
    way.show(length > wide);
    if (length <= wide) return;
    way.transform().setPosition(mix(from, to, 0.5f) + Vector3::up() * above);
    way.transform().setRotation(Quaternion::looking(from - to) * Quaternion::euler(90, 0, 0));
    way.transform().setLocalScale({wide, length, 1});
    if (Material* look = way.component<ObjectRenderer>()->ownMaterial())
        look->setTextureScale("_MainTex", {1, length / wide});
}

void AssailantMarks::Place(const Mark& mark) {
    constexpr float beats = 1.6f, swells = 0.07f, above = 0.035f; // per second, of its size, metres
    const auto beat = static_cast<float>(std::sin(2 * std::numbers::pi * beats * gameTime()));
    const Vector3 from = mark.foe->LandPosition(), to = mark.hero->LandPosition();
    const float size = mark.foe->move_radius() * (1.5f + swells * beat);
    mark.ring->transform().setPosition(from + Vector3::up() * above);
    mark.ring->transform().setLocalScale({size, size, 1});
    fade(*mark.ring, mark.shown * (0.8f + 0.2f * beat));

    // From the edge of his ring to the middle of the hero's: fighters stand close together.
    layWay(*mark.way, from + (to - from).normalized() * (size / 2), to);
    fade(*mark.way, mark.shown);
}

void AssailantMarks::onFrame() {
    constexpr float appears = 0.2f, stays = 0.6f; // seconds; blows come one after the other
    for (Mark& mark : marks) mark.isWanted = false;
    const Battle* battle = Battle::Current();
    if (ring && way && battle && battle->IsPlaying() && !Battle::IsDecided())
        eachUnit(names::Player, [&](PlayerController& hero) {
            if (!isStoryHero(hero) || !isInTrouble(hero)) return;
            // Before it is explained, a ring looks like a circle that one has to leave.
            for (PlayerController* foe : assailantsOf(hero))
                if (UnitWords::tellAssailant(*foe, hero)) Want(*foe, hero);
        });
    for (Mark& mark : marks) {
        const bool isThere = mark.foe && mark.hero && !mark.foe->IsDead() && !mark.hero->IsDead();
        mark.shown = isThere ? clamp01(mark.shown + frameTime() / (mark.isWanted ? appears : -stays)) : 0;
        if (mark.shown > 0) Place(mark);
    }
    std::erase_if(marks, [](const Mark& mark) {
        if (mark.shown > 0) return false;
        for (auto* part : {&mark.ring, &mark.way})
            if (*part) (*part)->destroy();
        return true;
    });
}

REGISTER(AssailantMarks, Component) { FIELDS(ring, way); }

} // namespace game
