#pragma once

#include <string>
#include <string_view>

#include "client/battle/signs/UnitSign.h"
#include "engine/core/Component.h"

namespace game {

// A sign that a unit always has, from its template or from the column Monster_N_Sign of mob_table.
class FixedSign final : public Component {
public:
    std::string icon;
    UnitSign::Meaning meaning = UnitSign::Meaning::First;

    void Read(std::string_view text); // "icon.thief:First"; the meaning may be left out
    bool Wakes() const; // what he does to his friends ends the sleep of one
    bool IsOver() const; // somebody has met him who came from behind, or those whom he would wake are awake
    void onPhysicsStep() override; // says so when the player's answer arrives

private:
    bool Creeps() const; // he has come from behind
    static void ChooseVictim(PlayerController& unit);
    void Whisper(PlayerController& unit);
    bool isCaught = false, hasWhispered = false;
    float openSeconds = 0; // in which he has fought somebody who stands in front
};

} // namespace game
