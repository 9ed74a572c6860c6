#pragma once

#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "tests/client/model/TestUserData.h"

namespace game {

// The component that TestUserData::make() creates. A test that needs its own answer to a request derives a class from
// it.
class AllTestRequests : public TestUserData,
                        public AccountRequests,
                        public WorldRequests,
                        public HeroRequests,
                        public ItemRequests,
                        public PartyRequests,
                        public ShopRequests,
                        public QuestRequests,
                        public SocialRequests,
                        public ArenaRequests,
                        public GuildRequests {
public:
    ~AllTestRequests() override;

    AccountRequests& account() override { return *this; }
    WorldRequests& world() override { return *this; }
    HeroRequests& heroes() override { return *this; }
    ItemRequests& items() override { return *this; }
    PartyRequests& parties() override { return *this; }
    ShopRequests& shop() override { return *this; }
    QuestRequests& quests() override { return *this; }
    SocialRequests& social() override { return *this; }
    ArenaRequests& arena() override { return *this; }
    GuildRequests& guild() override { return *this; }

#define REQUEST(...) \
    __VA_ARGS__ override { return this->answer(__func__, std::move(response)); }
#include "client/model/requests/AccountRequests.inc"
#include "client/model/requests/ArenaRequests.inc"
#include "client/model/requests/GuildRequests.inc"
#include "client/model/requests/HeroRequests.inc"
#include "client/model/requests/ItemRequests.inc"
#include "client/model/requests/PartyRequests.inc"
#include "client/model/requests/QuestRequests.inc"
#include "client/model/requests/ShopRequests.inc"
#include "client/model/requests/SocialRequests.inc"
#include "client/model/requests/WorldRequests.inc"
#undef REQUEST

private:
    Callback<> response; // used by the macro REQUEST for requests without a callback
};

} // namespace game
