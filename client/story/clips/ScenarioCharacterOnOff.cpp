/*
 * Brings characters into a scene, moves them and takes them out again. LoadAsset finds the
 * character under its key in the player or clones it from a hero, hidden, and ScenarioProcess then
 * runs the part that the row's MainValue asks for. CharacterOn and CharacterOff walk the character
 * themselves in MovingCharacter and last as long as the walk, while CharacterMove only leaves an
 * order in the player's concurrencyMoveInfos. If no character could be loaded, the rows still take
 * their time, so the scene keeps its pace.
 */
#include "client/story/clips/ScenarioCharacterOnOff.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle/PlayerController.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/UtilScene.h"
#include "client/story/scenario/HeldThing.h"
#include "client/story/scenario/ScenarioActor.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/World.h"

namespace game {

static Object& makeCharacter(Object& hero, const std::string& name, const std::string& heroName) {
    Object& character = clone(hero);
    character.setName(name);
    // The copy still has the hero's battle component, which must not steer it during a scene.
    if (auto* unit = character.component<PlayerController>()) unit->setEnabled(false);
    character.setTag({}); // or a battle would take the character for one of its units
    UtilFunctions::ChangeLayer(character, layerNumber("Default"));
    character.add<ScenarioActor>().hero = heroName;
    // Stays hidden until a CharacterOn row has placed it.
    character.hide();
    return character;
}

Task<> ScenarioCharacterOnOff::LoadAsset() {
    const std::string key = "CHARACTER_" + clip->Identity;
    // A character that an earlier row has loaded is used again; Keep stores a new one under the
    // same key for later rows.
    characterInstance = player->Find<Object>(key);
    if (!characterInstance) {
        log::info("LoadPrefab: {0}, {1}", clip->Identity, clip->SubValue01);
        if (const Ref<Object> hero = co_await AssetBundleManager::Instance().LoadHero(clip->SubValue01, false)) {
            characterInstance = makeCharacter(*hero, clip->Identity, clip->SubValue01);
            player->Keep(key, characterInstance);
            co_await nextFrame();
        }
    }
    if (characterInstance) {
        characterInstance->need<SetupEnvironmentMaterial>();
        initialScale = characterInstance->transform().localScale();
    }
}

Task<> ScenarioCharacterOnOff::ScenarioProcess() {
    // The character can itself be a thing that a CharacterHold row has put into a hand, so it is
    // let go before this row moves it.
    if (characterInstance) HeldThing::LetGo(*characterInstance);
    if (clip->MainValue == SCENE_FUNC::CharacterOn) co_await CharacterOnProcess();
    if (clip->MainValue == SCENE_FUNC::CharacterOff) co_await CharacterOffProcess();
    if (clip->MainValue == SCENE_FUNC::CharacterMove) co_await CharacterMoveProcess();
}

Vector3 ScenarioCharacterOnOff::PositionOf(const std::string& text, Vector3 fallback) const {
    return player->OnThisScreen(ParseVector(text, fallback));
}

// An empty text keeps the present rotation, and "90" gives a yaw of 90 degrees. Needs a character,
// so callers test for one first.
Quaternion ScenarioCharacterOnOff::Facing(const std::string& degrees) const {
    return degrees.empty() ? characterInstance->transform().rotation()
                           : Quaternion::euler(0, ParseNumber(degrees, 0), 0);
}

Task<> ScenarioCharacterOnOff::CharacterOnProcess() {
    if (characterInstance) {
        characterInstance->need<SetupEnvironmentMaterial>();
        Transform& place = characterInstance->transform();
        // Set before Facing is called, so that an empty SubValue05 means 180 degrees and not
        // whatever rotation an earlier row has left.
        place.setRotation(Quaternion::euler(0, 180, 0));
        characterInstance->show();
        place.setPosition(PositionOf(clip->SubValue02, {}));
        // Multiplies the scale remembered by LoadAsset, not the present one: a factor of 1.5 on a
        // scale of 2 gives 3, however often this runs.
        place.setLocalScale(initialScale * ParseVector(clip->SubValue04, Vector3::one()));
        place.setRotation(Facing(clip->SubValue05));
    }
    // Without a SubValue03 the goal is the starting place, and the character stands still for the
    // walk's time. The fallback is the unconverted SubValue02, because PositionOf applies
    // OnThisScreen itself and must do so only once.
    co_await MovingCharacter(PositionOf(clip->SubValue03, ParseVector(clip->SubValue02, {})),
                             characterInstance ? characterInstance->transform().rotation() : Quaternion(), clip->Time);
}

Task<> ScenarioCharacterOnOff::CharacterOffProcess() {
    co_await MovingCharacter(PositionOf(clip->SubValue02, {}),
                             characterInstance ? Facing(clip->SubValue05) : Quaternion(), clip->Time);
    if (characterInstance) characterInstance->hide();
}

Task<> ScenarioCharacterOnOff::CharacterMoveProcess() {
    if (characterInstance) {
        const Transform& place = characterInstance->transform();
        const float yaw = place.rotation().yaw();
        // Drops an earlier order for the same character, or two entries would move it towards
        // different goals.
        std::erase_if(player->concurrencyMoveInfos, [this](auto& move) { return move.go == characterInstance; });
        player->concurrencyMoveInfos.push_back(
            {.go = characterInstance,
             .InitialRotY = yaw,
             .DesiredRotY = ParseNumber(clip->SubValue04, yaw),
             .RotSpeed = ParseNumber(clip->SubValue05, 1),
             .InitialPos = place.position(),
             .DesiredMovePos = clip->SubValue02.empty() ? place.position() : PositionOf(clip->SubValue02, {}),
             .MoveSpeed = ParseNumber(clip->SubValue03, 1)});
    }
    // Waits for the row's time, not for the arrival: with a Time of 0 the next row can begin after
    // one frame, while the order is still in the list.
    if (clip->Time > 0) co_await seconds(clip->Time);
    co_await nextFrame();
}

// `t` advances twice in each frame, so the walk takes half of `duration`. The scenes are written for that.
Task<> ScenarioCharacterOnOff::MovingCharacter(Vector3 end, Quaternion facing, float duration) {
    const Vector3 from = characterInstance ? characterInstance->transform().position() : Vector3();
    const Quaternion turn = characterInstance ? characterInstance->transform().rotation() : Quaternion();
    const Ref<ScenarioPlayer> story = player;
    // 1 if the walk leads into or out of the area that IsOutside tests, and 0 if both ends lie on
    // the same side.
    const int crosses = story->IsOutside(from) != story->IsOutside(end);
    story->comingOrGoing += crosses;
    // Takes the count back also when the walk is broken off before its end. The guard has its own
    // reference to the player, and tests it because the player may be gone by then.
    const Guard arrived([story, crosses] {
        if (story) story->comingOrGoing -= crosses;
    });
    // With a duration of 2 and frames of 0.25 seconds, the body uses t = 0.25, 0.75, 1.25, 1.75
    // and 2.25, which makes five frames. A duration of 0 still runs once, with a share of 1, and
    // puts the character straight at its goal.
    for (float t = 0; t <= duration; t += frameTime()) {
        t += frameTime();
        const float share = duration > 0 ? UtilFunctions::SinFactor(t / duration) : 1;
        if (characterInstance) {
            characterInstance->transform().setLocalPosition(mix(from, end, share));
            characterInstance->transform().setRotation(slerp(turn, facing, share));
        }
        co_await nextFrame();
    }
}

static const ScenarioClipKind<ScenarioCharacterOnOff> kinds[] = {
    ScenarioClipKind<ScenarioCharacterOnOff>(CScenarioClipData::SCENE_FUNC::CharacterOn),
    ScenarioClipKind<ScenarioCharacterOnOff>(CScenarioClipData::SCENE_FUNC::CharacterOff),
    ScenarioClipKind<ScenarioCharacterOnOff>(CScenarioClipData::SCENE_FUNC::CharacterMove)};

} // namespace game
