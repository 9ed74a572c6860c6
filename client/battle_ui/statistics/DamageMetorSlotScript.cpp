/*
 * Draws one row of the developers' table. Initialize sets the name and picks the coloured bar for
 * the element; after that DamageMetorScript writes Damage, DPS, Heal and HPS directly and calls
 * DataUpdate to show them.
 */
#include "client/battle_ui/statistics/DamageMetorSlotScript.h"

#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"

namespace game {

void DamageMetorSlotScript::ShowElement(PROPERTY_TYPE type) {
    const struct {
        PROPERTY_TYPE element;
        const Ref<Sprite>& sprite;
    } bars[] = {{PROPERTY_TYPE::None, GraySprite},   {PROPERTY_TYPE::Water, BlueSpirte},
                {PROPERTY_TYPE::Fire, RedSpirte},    {PROPERTY_TYPE::Forest, GreenSpirte},
                {PROPERTY_TYPE::Light, LightSprite}, {PROPERTY_TYPE::Dark, BlackSprite}};
    for (const auto& bar : bars) {
        setShown(bar.sprite, bar.element == type);
        // The slider has to drive the sprite that is visible, or later updates would move a hidden
        // bar.
        if (bar.element == type) with(Slider, [&](ProgressBar& slider) { slider.bar = bar.sprite; });
    }
}

void DamageMetorSlotScript::Initialize(int Number, const DamagemetorInfo& Info) {
    // Kept because DamageMetorScript looks up the numbers by this id at each refresh.
    DamageInfo = Info;
    Initialize(Number, Info.HeorType, localized(Info.name));
}

void DamageMetorSlotScript::Initialize(int Number, PROPERTY_TYPE type, const std::string& name) {
    ShowElement(type);
    setText(NameLabel, format("{0}. {1}", Number, name));
    bInit = true;
}

void DamageMetorSlotScript::DataUpdate(int Total, int PS, float Persent) {
    // The label drops the decimals while the bar keeps them: 33.9 reads "33%" and fills 0.339 of
    // the bar.
    setText(CountLabel, format("{0} ({1}, {2}%)", Total, PS, static_cast<int>(Persent)));
    with(Slider, [&](ProgressBar& bar) { bar.set(Persent / 100); });
}

// Shows the numbers already stored in the row, so they must be written before this call.
void DamageMetorSlotScript::DataUpdate(float Persent, bool bDamageMode) {
    DataUpdate(bDamageMode ? Damage : Heal, bDamageMode ? DPS : HPS, Persent);
}

REGISTER(DamageMetorSlotScript, Component) {
    FIELDS(Herotype, Slider, NameLabel, CountLabel, GraySprite, BlackSprite, LightSprite, RedSpirte, BlueSpirte,
           GreenSpirte);
}

} // namespace game
