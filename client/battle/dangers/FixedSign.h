#pragma once

#include <string>
#include <string_view>

#include "client/battle/signs/UnitSign.h"
#include "engine/core/Component.h"

namespace game {

// A sign that a unit has from the beginning. It comes from the unit's template, or from the column Monster_N_Sign of
// mob_table.
class FixedSign final : public Component {
public:
    // Creeps: the monster sneaks up on a hero of the back row. Wakes: its skill cures its allies, and so wakes sleeping
    // ones.
    MEMBER_ENUM(Trait, None, Creeps, Wakes);

    std::string icon;
    UnitSign::Meaning meaning = UnitSign::Meaning::First;
    Trait trait = Trait::None;

    void Read(std::string_view text); // for example "icon.sword:First:Creeps"; meaning and trait can be left out
    bool IsOver() const; // the sign has no meaning any more: a hero has caught the monster, or nobody sleeps
    void onPhysicsStep() override; // lets the monster speak when the hero strikes whom the player has sent to it

private:
    static void ChooseVictim(PlayerController& unit);
    void Whisper(PlayerController& unit);
    bool isCaught = false, hasWhispered = false;
    float secondsMet = 0; // seconds for which heroes of the front row have fought the monster
};

} // namespace game
