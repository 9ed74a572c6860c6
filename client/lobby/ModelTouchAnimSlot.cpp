/*
 * Lets a touched hero react, one reaction at a time. Initialize sets bPlayingAnim and starts the
 * coroutine, whose guard clears the flag at each way out, so touches during a reaction are
 * ignored. The actor's own greeting is preferred; the Victory01 clip is the fallback.
 */
#include "client/lobby/ModelTouchAnimSlot.h"

#include "client/battle/PlayerController.h"
#include "client/presentation/Actor.h"
#include "engine/core/Object.h"
#include "engine/motion/Animator.h"

namespace game {

void ModelTouchAnimSlot::Initialize() {
    if (bPlayingAnim) return;
    bPlayingAnim = true;
    start(StartAnimation());
}

Task<> ModelTouchAnimSlot::StartAnimation() {
    Guard done([this] { bPlayingAnim = false; });
    Animator* animator = object().component<Animator>();
    if (!object().component<PlayerController>() || !animator) co_return;
    if (Actor* actor = object().above<Actor>(); actor && !actor->manner.empty()) {
        const float length = actor->Greet();
        object().send("OnTalk");
        co_await seconds(length);
        co_return;
    }
    animator->play("Victory01");
    // The wait for Victory01 comes first, because time() below could otherwise still be that of
    // the former clip.
    co_await until([&] { return animator->isIn("Victory01"); });
    object().send("OnTalk");
    co_await until([&] { return animator->time() >= 0.9f; });
    animator->play("Idle");
    co_await until([&] { return animator->isIn("Idle"); });
}

void ModelTouchAnimSlot::onEnabled() { StartingMenu = LobbyMenu::current; }
void ModelTouchAnimSlot::onDisabled() {
    if (LobbyMenu::current != StartingMenu) bPlayingAnim = false;
}

REGISTER(ModelTouchAnimSlot, Component) { OPERATIONS(Initialize); }

} // namespace game
