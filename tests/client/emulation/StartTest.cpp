#include <gtest/gtest.h>

#include "client/records/NewItemInformation.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/LobbyStart.h"

using namespace game;

TEST(EmulatedStart, PreparesThePlayerForTheLobby) {
    Emulation device;
    EXPECT_TRUE(device.run(fromTitleToLobby(device.player)));
    expectReadyForTheLobby(device.player);
    EXPECT_EQ(device.complaints(), "");
}
