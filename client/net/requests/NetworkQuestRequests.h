#pragma once

#include "client/model/requests/QuestRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkQuestRequests : public virtual UserDataManagerNetwork, public QuestRequests {
public:
    QuestRequests& quests() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/QuestRequests.inc"
#undef REQUEST
};

} // namespace game
