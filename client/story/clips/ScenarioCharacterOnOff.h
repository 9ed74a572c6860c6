#pragma once

#include "client/story/scenario/ScenarioClipBase.h"
#include "engine/core/Object.h"

namespace game {

// Brings a character on, takes it off, or moves it while the scene goes on. The first of these rows makes the character.
class ScenarioCharacterOnOff final : public ScenarioClipBase {
public:
    Task<> LoadAsset() override;
    Task<> ScenarioProcess() override;

    Ref<Object> characterInstance;
    Vector3 initialScale = Vector3::one();

private:
    Task<> CharacterOnProcess();
    Task<> CharacterOffProcess();
    Task<> CharacterMoveProcess();
    Task<> MovingCharacter(Vector3 end, Quaternion facing, float duration);
    Vector3 PlaceOf(const std::string& text, Vector3 standard) const;
    Quaternion Facing(const std::string& degrees) const; // the present one for an empty text
};

} // namespace game
