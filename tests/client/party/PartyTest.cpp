// The way from a stage into its battle, by touches.
#include "client/battle/EnterStageScript.h"
#include "client/battle_ui/BattleEnterInfoScript.h"
#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/Party.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/core/Template.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Toggle.h"
#include "tests/Tap.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

struct PartyRoad : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    Object* root = nullptr;
    BoxScript boxes;

    PartyRoad() {
        device.run(player.Login("", true, "", {}));
        for (WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::CULVERT}) device.run(player.GetWorldInfo(world));
        root = &clone(*loadTemplate("theme/Root"));
        root->add<WorldMapScript>();
        device.complaints();
    }
    WorldMapScript& lobby() { return *root->component<WorldMapScript>(); }

    static void wait(double seconds) { World::run(static_cast<int>(seconds * 60)); }
    PartyScript& open(PartyScreen::Request request) {
        lobby().OpenBattleParty(request);
        PartyScript& party = *findObject(PartyScreen::panel)->component<PartyScript>();
        for (int frame = 0; frame < 600 && !party.bAutoReady; frame++) World::frame(1.0 / 60);
        EXPECT_TRUE(party.bAutoReady);
        return party;
    }
    static const TempPartyInfo& shown(PartyScript& party) {
        return *party.temp_parties.find(party.LastActivePartyIndex());
    }
    static EnterStageScript* loader() { return findAny<EnterStageScript>(); }
    // The first hero of the list that may join, and whether the list holds one.
    static HeroSlot* joiner(PartyScript& party) {
        for (auto& entry : party.heroInv->heroInfos) {
            HeroSlot* card = party.heroInv->GetViewSlot(entry->key());
            if (card && !party.CheckDuplicateHero(*card)) return card;
        }
        return nullptr;
    }
};

} // namespace

TEST_F(PartyRoad, LeadsFromAStageIntoItsBattle) {
    lobby().OpenBattleInfo(WORLD_TYPE::DUNGEON, 1, 3, DUNGEON_DIFFICULTY::EASY);
    wait(0.5);
    auto& stage = *findObject("EnterGamePanel")->component<BattleEnterInfoScript>();
    tap(*stage.enterButton);
    wait(3);
    EXPECT_FALSE(findObject("EnterGamePanel"));
    ASSERT_TRUE(findObject(PartyScreen::panel));
    auto& party = *findObject(PartyScreen::panel)->component<PartyScript>();
    ASSERT_TRUE(party.bAutoReady);
    EXPECT_EQ(PlayerPrefsScript::GetInt("AutoBattle"), 1);

    const int before = shown(party).COUNT();
    HeroSlot* hero = joiner(party);
    ASSERT_TRUE(hero);
    const int64_t id = hero->UID;
    tap(hero->object());
    EXPECT_EQ(shown(party).COUNT(), before + 1);
    EXPECT_EQ(device.complaints(), "");
    tap(*party.enterButton);
    EXPECT_TRUE(party.bEnterDungeon());
    for (int frame = 0; frame < 600 && !loader(); frame++) World::frame(1.0 / 60);
    ASSERT_TRUE(loader());
    EXPECT_EQ(loader()->stage, 3);
    EXPECT_EQ(loader()->eventObject, &party.object());
    EXPECT_GT(player.GetParty(PARTY_TYPE::DUNGEON, 0)->GetPartySlot(id), 0);
}
