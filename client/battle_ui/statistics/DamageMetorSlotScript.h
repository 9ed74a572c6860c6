#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
} // namespace engine

namespace game {

struct DamagemetorInfo {
    int64_t id = 0;
    int64_t vnum = 0;
    bool bFriendOrScenario = false;
    std::string name;
    PROPERTY_TYPE HeorType{};
};

// A row of DamageMetorScript, the table for developers.
class DamageMetorSlotScript : public Component {
public:
    PROPERTY_TYPE Herotype{};
    Ref<ProgressBar> Slider;
    Ref<Label> NameLabel, CountLabel;
    Ref<Sprite> GraySprite, BlackSprite, LightSprite, RedSpirte, BlueSpirte, GreenSpirte;

    DamagemetorInfo DamageInfo;
    bool bInit = false; // true once the row shows a hero or the total
    int Damage = 0, DPS = 0, Heal = 0, HPS = 0;

    void Initialize(int Number, const DamagemetorInfo& Info);
    void Initialize(int Number, PROPERTY_TYPE type, const std::string& name); // for the row of totals
    void DataUpdate(int Total, int PS, float Persent);
    void DataUpdate(float Persent, bool bDamageMode);

private:
    void ShowElement(PROPERTY_TYPE type);
};

} // namespace game
