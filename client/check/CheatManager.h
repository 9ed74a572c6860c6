#pragma once

#include <vector>

#include "client/check/CheatInputSlot.h"
#include "engine/core/Task.h"

namespace game {

// Sends every kind of grant with up to four values. Opens in developer mode only.
class CheatManager : public Component {
public:
    Ref<CheatInputSlot> TypeSlot;
    std::vector<Ref<CheatInputSlot>> Values;

    void Initialize();
    void Type_Submit(const std::string& text);
    void OnCheat();
    void OnArenaTwo(); // the lobby hides its way into the second arena
    void Onclose();

private:
    Task<> CheatProcess();

    CHEAT_TYPE cheatType{};
};

} // namespace game
