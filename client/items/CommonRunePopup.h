#pragma once

#include "client/ui/InfoPopup.h"

namespace game {

class RuneSlot;
class RuneInformation;

// Tells all about a rune.
class CommonRunePopup : public InfoPopup {
public:
    Ref<RuneSlot> runeSlot;

    void Initialize(const Shared<RuneInformation>& rune);
};

} // namespace game
