#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/QuestRequests.h"

namespace game {

class EmulatedQuestRequests : public virtual UserDataManagerStandalone, public QuestRequests {
public:
    QuestRequests& quests() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/QuestRequests.inc"
#undef REQUEST
};

} // namespace game
