#pragma once

#include "client/story/scenario/ScenarioClipBase.h"
#include "engine/core/Object.h"

namespace game {

// Makes a character come or leave, or moves it while the next rows are played. The character's first row creates it
// while the scene loads.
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
    Vector3 PositionOf(const std::string& text, Vector3 fallback) const;
    Quaternion Facing(const std::string& degrees) const; // returns the present rotation if `degrees` is empty
};

} // namespace game
