#pragma once

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Registered.h"

namespace game {

// A choice on the screen of the settings. The feature that follows it declares it in its own source:
//
//     static const SettingChoice numbers({.name = "Numbers", .key = "ShowDamage", .standard = 1});
//     if (numbers.value() == 1) ...
struct SettingChoiceRow {
    const char* name; // in those of its buttons: "1_Numbers_On"
    const char* key; // under which PlayerPrefsScript stores it
    int standard = 0;
    bool ofPlayer = false; // forgotten when another player logs in
    void (*follow)(int value) = nullptr; // what must change at once, below the open settings
};

class SettingChoice : public SettingChoiceRow, public Registered<SettingChoice> {
public:
    SettingChoice(const SettingChoiceRow& row) : SettingChoiceRow(row) {}
    int value() const { return PlayerPrefsScript::GetInt(key, standard); }
};

} // namespace game
