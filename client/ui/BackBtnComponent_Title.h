#pragma once

#include "client/ui/BackBtnComponent.h"

namespace game {

// On the title screen there is nothing to close, so the back key asks whether to quit.
class BackBtnComponent_Title : public BackBtnComponent {
public:
    void onFrame() override;
};

} // namespace game
