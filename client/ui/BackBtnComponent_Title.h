#pragma once

#include "client/ui/BackBtnComponent.h"

namespace game {

// Where there is nothing left to close, the back key asks whether to quit.
class BackBtnComponent_Title : public BackBtnComponent {
public:
    void onFrame() override;
};

} // namespace game
