#include "client/battle_ui/hud/UIBattleScript.h"

#include "client/battle/Units.h"
#include "client/battle_ui/hud/TalkBallonScript.h"
#include "client/battle_view/CameraController.h"
#include "engine/core/World.h"

namespace game {

TalkBallonScript* UIBattleScript::CreateTalkBallon(Object& target, const std::string& text, float, float durationTime,
                                                   float speed) {
    const PlayerController* unit = unitOf(&target);
    if (!talkBallonPrefab || !unit || unit->IsDead()) return nullptr;
    talkBallon = clone(*talkBallonPrefab);
    auto* balloon = talkBallon->component<TalkBallonScript>();
    if (!balloon) return nullptr;
    balloon->durationTime = durationTime;
    balloon->target = target;
    balloon->SetText(text);
    balloon->speed = speed;
    return balloon;
}

static const bool hear = CameraController::talk.always([](Object& unit, const std::string& text) {
    auto* camera = CameraController::Main();
    if (auto* speech = camera ? camera->object().component<UIBattleScript>() : nullptr) speech->OnTalk(unit, text);
});

REGISTER(UIBattleScript, Component) { FIELDS(talkBallonPrefab); }

} // namespace game
