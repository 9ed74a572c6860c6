#include "client/story/scenario/HeldThing.h"
#include "client/story/scenario/ScenarioClipBase.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {
namespace {

// A character takes a thing into his hand.
class ScenarioCharacterHold final : public ScenarioClipBase {
public:
    Task<> ScenarioProcess() override {
        const Ref<Object> thing = player->Find<Object>("CHARACTER_" + clip->Identity),
                          holder = player->Find<Object>("CHARACTER_" + clip->SubValue01);
        // Every character has bones of these names in his hands, even if he carries no weapon.
        Object* hand = holder ? holder->find(clip->SubValue02 == "L" ? "Shield" : "Weapon") : nullptr;
        if (thing && hand) thing->need<HeldThing>().GoTo(*hand, ParseVector(clip->SubValue03, {}), clip->Time);
        else log::error("[ScenarioCharacterHold]{0} cannot hold {1}", clip->SubValue01, clip->Identity);
        co_await seconds(clip->Time);
    }
};

const ScenarioClipKind<ScenarioCharacterHold> hold(CScenarioClipData::SCENE_FUNC::CharacterHold);

} // namespace
} // namespace game
