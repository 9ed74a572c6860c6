#pragma once

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Registered.h"

namespace game {

// A choice that players make on the settings screen. Each feature declares its own choices in its source:
//
//     static const SettingChoice numbers({.name = "Numbers", .key = "ShowDamage", .standard = 1});
//     if (numbers.value() == 1) ...
struct SettingChoiceRow {
    const char* name; // part of the buttons' names: the button "1_Numbers_On" sets "Numbers" to 1
    const char* key; // the key under which PlayerPrefsScript stores the value
    int standard = 0;
    bool ofPlayer = false; // reset when another player logs in
    void (*follow)(int value) = nullptr; // called when the player confirms the settings; null: nothing to do
};

class SettingChoice : public SettingChoiceRow, public Registered<SettingChoice> {
public:
    SettingChoice(const SettingChoiceRow& row) : SettingChoiceRow(row) {}
    int value() const { return PlayerPrefsScript::GetInt(key, standard); }
};

} // namespace game
