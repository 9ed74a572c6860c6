#include "client/battle_ui/hud/LeaveSign.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/base/Format.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/UIRoot.h"

namespace game {

static bool isAnybodyInCircle() {
    bool isIn = false;
    eachUnit(names::Player, [&](const PlayerController& hero) { isIn |= !hero.IsDead() && markedPlaceOf(hero); });
    return isIn;
}

void LeaveSign::onFrame() {
    // Metres from the ground to the sign, so that the sign is above the heads of units.
    constexpr float aboveHeads = 2.5f;
    constexpr float clock = 114, boss = 150; // screen units from the upper edge, below the clock or a boss panel
    const UIBattleHUD* hud = UIBattleHUD::Current();
    const Camera* camera = Camera::main();
    const bool isFree = hud && camera && hud->uiCamera && hud->urgent && !hud->IsAiming();
    const auto signs = isFree ? UnitSign::Of(*hud->urgent) : std::vector<UnitSign>();
    const bool isNeeded = !signs.empty() && signs.front().place && isAnybodyInCircle();
    setShown(Plate, isNeeded);
    if (!isNeeded || !Plate) return;
    const Vector3 point = camera->worldToScreen(*signs.front().place + Vector3::up() * aboveHeads);
    const float highest =
        static_cast<float>(Graphics::height()) - (hud->IsTopTaken() ? boss : clock) * UIRoot::pixelsFor(*Plate);
    Plate->transform().setPosition(hud->uiCamera->screenToWorld({point.x, std::min(point.y, highest), 0}));
    if (Object* times = Plate->find("Times")) {
        times->show(signs.front().times > 1);
        times->component<Label>()->text = format("x{0}", signs.front().times);
    }
}

REGISTER(LeaveSign, Component) { FIELDS(Plate); }

} // namespace game
