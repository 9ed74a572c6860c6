#pragma once

#include <vector>

#include "client/check/CheatInputSlot.h"
#include "engine/core/Task.h"

namespace game {

// The cheat panel, in developer mode only. It sends the server a cheat of any kind with up to four values.
class CheatManager : public Component {
public:
    Ref<CheatInputSlot> TypeSlot;
    std::vector<Ref<CheatInputSlot>> Values;

    void Initialize();
    void Type_Submit(const std::string& text);
    void OnCheat();
    void OnArenaTwo(); // opens the second arena, for which the lobby has no button
    void Onclose();

private:
    Task<> CheatProcess();

    CHEAT_TYPE cheatType{};
};

} // namespace game
