#pragma once

#include <string>
#include <string_view>

#include "client/battle/signs/UnitSign.h"
#include "engine/core/Component.h"

namespace game {

// A sign that a unit always has, from its template or from the column Monster_N_Sign of mob_table.
class FixedSign final : public Component {
public:
    // He comes from behind for somebody of the last row; what he does to his friends wakes a sleeper.
    MEMBER_ENUM(Trait, None, Creeps, Wakes);

    std::string icon;
    UnitSign::Meaning meaning = UnitSign::Meaning::First;
    Trait trait = Trait::None;

    void Read(std::string_view text); // "icon.sword:First:Creeps"; the meaning and the trait may be left out
    bool IsOver() const; // somebody has met him who came from behind, or those whom he would wake are awake
    void onPhysicsStep() override; // says so when the player's answer arrives

private:
    static void ChooseVictim(PlayerController& unit);
    void Whisper(PlayerController& unit);
    bool isCaught = false, hasWhispered = false;
    float openSeconds = 0; // in which he has fought somebody who stands in front
};

} // namespace game
