#pragma once

#include <string>
#include <string_view>

#include "client/battle/signs/UnitSign.h"
#include "engine/core/Component.h"

namespace game {

// Gives a unit a sign (an icon over its head, see UnitSign) from the beginning of the fight. The sign comes from the
// unit's template, or from the column Monster_N_Sign of mob_table.
class FixedSign final : public Component {
public:
    // Creeps: the monster sneaks up on a hero of the back row. Wakes: its skill cures its allies, and so wakes sleeping
    // ones.
    MEMBER_ENUM(Trait, None, Creeps, Wakes);

    std::string icon;
    UnitSign::Meaning meaning = UnitSign::Meaning::First;
    Trait trait = Trait::None;

    void Read(std::string_view text); // for example "icon.sword:First:Creeps"; meaning and trait can be left out
    bool IsOver() const;
    void onPhysicsStep() override; // lets the monster speak when a hero attacks it on the player's order

private:
    static void ChooseVictim(PlayerController& unit);
    void Whisper(PlayerController& unit);
    bool isCaught = false, hasWhispered = false;
    float secondsMet = 0; // seconds for which heroes of the front row have fought the monster
};

} // namespace game
