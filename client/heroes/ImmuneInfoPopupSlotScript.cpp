#include "client/heroes/ImmuneInfoPopupSlotScript.h"

#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ImmuneInfoPopupSlotScript::Initialize(ImmuneType type) {
    setSprite(sprite, format("Debuff_{0:D3}", GetImmuneNumber(type)));
    setText(title, localized("Text_Immune_" + enumText(type)));
}

int ImmuneInfoPopupSlotScript::GetImmuneNumber(ImmuneType type) {
    switch (type) {
        case ImmuneType::Knockback: return 31;
        case ImmuneType::AttackPointDown: return 4;
        case ImmuneType::DefPointDown: return 3;
        case ImmuneType::AttackSpeedDown: return 19;
        case ImmuneType::MoveSpeedDown: return 6;
        case ImmuneType::SkillCostDown: return 29;
        case ImmuneType::CriticalDown: return 28;
        case ImmuneType::ResistDown: return 8;
        case ImmuneType::HitRateDown: return 5;
        case ImmuneType::TakeHealDown: return 23;
        case ImmuneType::Bleed: return 18;
        case ImmuneType::Charmed: return 14;
        case ImmuneType::Fear: return 15;
        case ImmuneType::Hold: return 9;
        case ImmuneType::Frost: return 24;
        case ImmuneType::Stone: return 25;
        case ImmuneType::Stun: return 20;
        case ImmuneType::Sleep: return 26;
        case ImmuneType::Blind: return 17;
        case ImmuneType::Silence: return 16;
        case ImmuneType::NotHeal: return 11;
        case ImmuneType::NotAdd: return 10;
        case ImmuneType::Addicted: return 7;
        case ImmuneType::Poison: return 21;
        case ImmuneType::Venom: return 27;
        case ImmuneType::Bomb: return 30;
        case ImmuneType::AirHold: return 22;
        case ImmuneType::InterruptCost: return 32;
        case ImmuneType::AddDurationDebuff: return 33;
        case ImmuneType::RemoveBuff: return 34;
        default: return 0;
    }
}

REGISTER(ImmuneInfoPopupSlotScript, Component) { FIELDS(sprite, title); }

} // namespace game
