#pragma once

#include "client/ui/InfoPopup.h"

namespace game {

class RuneSlot;
class RuneInformation;

// The pop-up with all details of a rune.
class CommonRunePopup : public InfoPopup {
public:
    Ref<RuneSlot> runeSlot;

    void Initialize(const Shared<RuneInformation>& rune);
};

} // namespace game
