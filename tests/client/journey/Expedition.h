#pragma once

#include <optional>

#include "tests/client/journey/Album.h"

namespace game {

// Base of tests in which an explorer presses the buttons of the lobby. Each fault that the explorer finds fails the
// test.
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
                           "WorldUI/Acts/Row", // the act that is shown already
                           "Quest/Window/List/Content/Rows/QuestRow", // the quest that is shown already
                           "PartySetupPanel/Main/Sheet/Strongest", // the strongest heroes are chosen already
                           "Equipment/Worn", // the item that is shown already
                           "Dressing/Stage", // only makes the hero move
                           "NewInventory/Stage/Touch", // only makes the hero move
                           "/Catalogue/Touch", // only makes the hero move
                           "WebViewCamera/Open", // opens another program
                           "MailPanel/Letter/Plain/Content/Picture",
                           "Front/Outside/Finder", // finds the same guilds again
                           "Sheet/Strongest", // the strongest heroes are chosen already
                           "GuildRaid/Again", // reloads the same numbers
                           "GuildWar/Again",
                           "Enter/GuildLeader", // works only for a party with a guild member's hero
                           "Sheet/Sorting/Sets", // the list stays empty if the player has no items of this set
                           "Honours/Later", // shows another week without a winner, which looks the same
                           "Chatting/Window", // the player has written nothing to send
                           "ChatInst/Window", // the player has written nothing to send
                           "SoulShop/Shelves/Row", // these goods are not on sale this week
                           "SealedCard(Clone)/TouchEffect", // reacts only while heroes are sold or extracted
                           "CriticalSummon(Clone)/Screen/Touch"}; // the summoned hero is shown already
    }
    ~Expedition() override {
        for (auto& fault : explorer.faults) ADD_FAILURE() << fault;
    }
};

} // namespace game
