#include "client/battle_ui/hud/WavePips.h"

#include "client/battle/Battle.h"
#include "engine/base/Format.h"
#include "engine/core/Template.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Sprite.h"

namespace game {

void WavePips::onFrame() {
    static const Color come = themeColor("golden"), ahead = themeColor("cream").withAlpha(0.3f);
    const Battle* battle = Battle::Current();
    const int count = battle && battle->MaxWave() > 1 ? battle->MaxWave() : 0; // a single wave needs no dot
    for (int i = 0; Object* dot = object().find(format("Wave{0}", i + 1)); i++) {
        dot->show(i < count);
        if (i >= count) continue;
        Vector3 place = dot->transform().localPosition();
        place.x = (static_cast<float>(i) - static_cast<float>(count - 1) / 2) * Step;
        dot->transform().setLocalPosition(place);
        setColor(dot->component<Sprite>(), i < battle->WavesCome() ? come : ahead);
    }
}

REGISTER(WavePips, Component) { FIELDS(Step); }

} // namespace game
