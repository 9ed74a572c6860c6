#pragma once

#include <functional>

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/StatLines.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroFusionScript.h"
#include "client/heroes/growth/HeroPromoteScript.h"
#include "client/heroes/growth/HeroTranscendenceScript.h"
#include "client/heroes/growth/SkillLevelUpScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GemInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/ValueRow.h"
#include "tests/client/journey/Journey.h"

namespace game {

// Trains, promotes and awakens heroes on their screen. The test must have a BoxScript, which answers message boxes.
struct HeroJourney {
    // Ids of the heroes: `twin` trains `hero`, `material` promotes him, and `awake` helps him to transcend. `leader`,
    // `guide` and `other` are used by single tests.
    int64_t leader = 0, hero = 0, twin = 0, material = 0, guide = 0, awake = 0, other = 0;

    static UserDataManager& user() { return *UserDataManager::Instance; }
    static CharacterInformation& record(int64_t id) { return *user().charInfo->at(id); }

    // Replaces all heroes of the account with the heroes of this struct. A test with a GameServer must call this before
    // takeOver().
    void bringHeroes(UserDataManagerStandalone& device) {
        std::vector<int64_t> all;
        for (auto& [id, old] : *device.charInfo) all.push_back(id);
        auto add = [&](int vnum, int stars, int below) {
            auto one = device.CreateCharacter(vnum, stars, 1);
            one->level = one->MAX_LEVEL() - below;
            device.charInfo->set(one->id, one);
            return one->id;
        };
        leader = add(1100, 4, 0);
        hero = add(80100, 5, 1);
        twin = add(80100, 5, 0);
        material = add(80200, 5, 0);
        guide = add(80200, 5, 0);
        awake = add(80102, 6, 0);
        other = add(54200, 3, 3);
        device.userinfo->leaderHeroID = leader;
        removeHeroes(device, all);
        const auto gems = device.start(device.items().GetUserGemInformation());
        EXPECT_TRUE(Journey::until([&] { return !gems.isRunning(); }));
        device.userGemInfo->RainbowGems->count.assign(6, 9);
    }

    static void open() {
        Journey::touch("Bottom/Heroes");
        ASSERT_TRUE(
            Journey::until([] { return Journey::shown("NewInventory") && !Journey::shown("LoadingProgress"); }));
        World::run(90);
    }
    static WorldInventoryScript& hub() { return *Journey::shown("NewInventory")->component<WorldInventoryScript>(); }

    static void touchHero(int64_t id) {
        HeroSlot* slot = hub().heroInventory->GetViewSlot(id);
        ASSERT_TRUE(slot) << "hero " << id << " is not in the list";
        tap(slot->object());
        World::run(60);
    }
    static void go(const std::string& menu) {
        Journey::touch("Menu/" + menu);
        World::run(30);
    }
    // Closes the panels that show raised skills.
    static void seeSkills() {
        World::run(60);
        while (Journey::shown("SkillLevels")) Journey::touch("SkillLevels/Veil");
    }
    // Watches the animation of a success: the first touch skips to its end, the second one presses the button that
    // closes it.
    static void seeMoment(const std::string& show) {
        ASSERT_TRUE(Journey::until([&] { return Journey::shown(show + "(Clone)") != nullptr; })) << show;
        Journey::touch(show + "/Touch");
        Journey::touch(show + "/Done");
        EXPECT_FALSE(Journey::shown(show + "(Clone)"));
        World::run(30);
    }
    static void expectGone(int64_t id) {
        EXPECT_FALSE(user().charInfo->contains(id));
        EXPECT_FALSE(hub().heroInventory->HasHero(id)) << "the list still shows him";
        EXPECT_FALSE(IsFavoriteHero(id));
        for (auto& [type, parties] : *user().partyInfo)
            for (auto& [index, party] : parties)
                for (int slot = 0; slot < 8; slot++) EXPECT_NE(party->Get(slot), id) << enumText(type) << index;
    }

    // Improves `hero` in each way. Before each request, calls `answer` with the improved hero, so that a test can put
    // him into the server's answer.
    using Answer = std::function<void(const std::string& act, const CharacterInformation& grown)>;
    void growInEachWay(const Answer& answer = [](auto&, auto&) {}) {
        open();
        touchHero(hero);
        EXPECT_EQ(hub().SelectedCharacterID, hero);

        go("Growth");
        touchHero(twin);
        EXPECT_EQ(hub().heroFusionScript->CurrentMTL_COUNT(), 1);
        CharacterInformation grown = record(hero);
        grown.level = grown.MAX_LEVEL();
        grown.skill_level_0++;
        answer("fusionHero", grown);
        Journey::touch("Fusion/Fuse");
        ASSERT_TRUE(Journey::until([&] { return !user().charInfo->contains(twin); }));
        seeSkills();
        World::run(120);
        seeSkills();
        expectGone(twin);
        ASSERT_EQ(record(hero).level, record(hero).MAX_LEVEL());
        EXPECT_EQ(hub().heroInventory->GetViewSlot(hero)->currentInfo, user().charInfo->at(hero));

        Journey::touch("Fusion/Promote");
        World::run(30);
        touchHero(material);
        grown = record(hero);
        grown.star_rate++;
        grown.level = 1;
        // Before the promotion, the screen already shows the attack that the hero will have.
        const Object* attack = hub().heroPromoteScript->gains->object().find("ATK");
        EXPECT_EQ(attack->component<ValueRow>()->after->text, statNumber(grown.STAT()->ATK));
        answer("promoteHero", grown);
        Journey::touch("Promotion/Promote");
        seeSkills();
        seeMoment("PromotionShow");
        expectGone(material);
        EXPECT_EQ(record(hero).star_rate, 6);

        for (int step = 1; step <= 2; step++) {
            go("Awaken");
            EXPECT_EQ(hub().SelectedCharacterID, hero);
            grown = record(hero);
            grown.vnum++;
            grown.id += step * 1000;
            answer("heroAwaken", grown);
            Journey::touch("Awakening/Awake");
            seeMoment("AwakenEffect");
            hero = hub().SelectedCharacterID; // a server may give him a new id
            ASSERT_TRUE(user().charInfo->contains(hero));
            EXPECT_EQ(record(hero).vnum, 80100 + step);
        }

        CharacterInformation& ready = record(hero);
        ready.skill_level_0 = ready.skill_max_level_0;
        ready.skill_level_1 = ready.skill_max_level_1;
        ready.skill_level_2 = ready.skill_max_level_2;
        go("Beyond");
        touchHero(awake);
        EXPECT_FALSE(hub().heroTranscendenceScript->EMPTY_MATERIAL());
        grown = record(hero);
        grown.vnum = 80103;
        grown.trans_level = 1;
        grown.id += 5000;
        answer("heroTrans", grown);
        Journey::touch("Beyond/Transcend");
        seeMoment("TranscendenceEffect");
        expectGone(awake);
        hero = hub().SelectedCharacterID;
        ASSERT_TRUE(user().charInfo->contains(hero));
        EXPECT_EQ(record(hero).trans_level, 1);
    }
};

} // namespace game
