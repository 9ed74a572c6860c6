#pragma once

#include <optional>

#include "tests/client/journey/Album.h"

namespace game {

// A player in the lobby, and an explorer who knows what has no answer on purpose. At the end each fault that he has found
// fails the test.
struct Expedition : testing::Test {
    Journey player;
    Explorer explorer;
    std::optional<Album> album;

    explicit Expedition(const Journey::Past& past = {}) : player(past) {
        if (Album::isWanted()) album.emplace(explorer);
        explorer.skipped = {"PartySetupPanel/Main/Party/Enter/SetOut",
                            "Quit \"Go again and again",
                            "Quit \"Text_AskLogout",
                            "Quit \"Ask_Giveup",
                            "Quit \"Say goodbye",
                            "PracticeSheet/Practise"};
        explorer.silent = {" UI Root/Touch", // the ground between the heroes
                           "WorldUI/Acts/Row", // the act in view
                           "Quest/Window/List/Content/Rows/QuestRow", // the task in view
                           "PartySetupPanel/Main/Sheet/Strongest", // they are chosen already
                           "Equipment/Worn", // the item in view
                           "Dressing/Stage", // the hero moves
                           "NewInventory/Stage/Touch", // the same
                           "/Catalogue/Touch", // the same
                           "WebViewCamera/Open", // another program
                           "MailPanel/Letter/Plain/Content/Picture",
                           "Front/Outside/Finder", // finds the same guilds
                           "Sheet/Strongest", // they are in the party already
                           "GuildRaid/Again", // nothing new
                           "GuildWar/Again",
                           "Enter/GuildLeader", // no hero of the guild comes along
                           "Sheet/Sorting/Sets", // another set without things
                           "Honours/Later", // walks to a statue without a name
                           "Chatting/Window", // nothing to send
                           "ChatInst/Window", // the same in battles
                           "SoulShop/Shelves/Row", // waits for its week
                           "SealedCard(Clone)/TouchEffect", // marked only to be sold or extracted
                           "CriticalSummon(Clone)/Screen/Touch"}; // the guest has come
    }
    ~Expedition() override {
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }
};

} // namespace game
