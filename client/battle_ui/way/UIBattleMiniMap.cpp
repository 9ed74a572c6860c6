#include "client/battle_ui/way/UIBattleMiniMap.h"

#include "client/battle/Battle.h"
#include "client/ui/WidgColorController.h"
#include "engine/core/Time.h"
#include "engine/draw/LineRenderer.h"
#include "engine/motion/Clip.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Widget.h"

namespace game {

static const Name moveClip = "UI_Battle_MiniMap_GoblinForest_Cursor_move";

void UIBattleMiniMap::onEnabled() {
    setShown(lineObject, false);
    const int zone = Battle::Zone;
    const Battle* battle = Battle::Current();
    if (zone < prevZone || (battle && !battle->HasBegun())) { // a stage begins
        cursorMoveTimeStorage = 0;
        linePositions.clear();
        prevCursorPosition = {};
    }
    auto* cursor = cursorObject ? cursorObject->component<ClipPlayer>() : nullptr;
    aniState = nullptr;
    if (cursor) {
        cursor->stop();
        aniState = cursor->queue(moveClip);
    }
    if (aniState) {
        aniState->speed = 0;
        aniState->time = cursorMoveTimeStorage;
    }
    delayTime = gameTime() + delayLength;
    bFading = false;
    prevZone = zone;
}

void UIBattleMiniMap::onStarted() {
    if (lineObject) line = lineObject->component<LineRenderer>();
    fadein = object().component<WidgColorController>();
}

void UIBattleMiniMap::onPhysicsStep() {
    if (gameTime() < delayTime) return;
    if (!bFading) {
        bFading = true;
        with(fadein, [](WidgColorController& fade) { fade.Play(WidgColorController::STATE::FADE_IN, 0.33f); });
        return;
    }
    if (fadein && fadein->IsPlaying()) return;
    setShown(lineObject, true);
    ShowTrail();
    if (!aniState) return;
    if (aniState->time < static_cast<float>(prevZone)) { // Battle::Zone may already be the next zone
        cursorMoveTimeStorage = aniState->time;
        aniState->speed = 1;
        AddToTrail();
    } else {
        aniState->speed = 0;
    }
}

void UIBattleMiniMap::AddToTrail() const {
    if (!lineObject) return;
    Vector3 place = cursorObject->transform().localPosition();
    place.z = lineObject->transform().localPosition().z;
    if ((place - prevCursorPosition).length() <= 20) return;
    prevCursorPosition = place;
    linePositions.push_back(place);
}

void UIBattleMiniMap::ShowTrail() const {
    if (!line) return;
    // Fades the line together with this widget: a LineRenderer doesn't inherit the widget's transparency.
    if (const auto* around = object().component<Widget>()) line->startColor.a = line->endColor.a = around->finalAlpha();
    if (line->points.size() == linePositions.size()) return;
    line->points = linePositions;
    float length = 0;
    for (size_t i = 1; i < linePositions.size(); i++) length += (linePositions[i] - linePositions[i - 1]).length();
    if (Material* material = line->ownMaterial()) material->setTextureScale("_MainTex", {length * 0.03125f, 1});
}

REGISTER(UIBattleMiniMap, Component) { FIELDS(lineObject, cursorObject, cursorMoveClip); }

} // namespace game
