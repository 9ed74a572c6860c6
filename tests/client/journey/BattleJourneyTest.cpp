#include <malloc.h>

#include "client/battle/Units.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/DefeatResultScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Levels.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/HeroFusionScript.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/social/MailScript.h"
#include "engine/core/Steps.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "tests/client/journey/Journey.h"

using namespace game;

static double usedMegabytes() { return static_cast<double>(mallinfo2().uordblks) / 1e6; }

TEST(Journey, LeadsFromStageToStage) {
    Journey player;
    const UserInfo& user = *UserDataManager::Instance->userinfo;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    for (int battle = 1; battle <= 10 && !HasFailure(); battle++) {
        if (battle > 1) player.touch("Next");
        player.setOut();
        const int gold = user.gold;
        player.fight();
        EXPECT_EQ(ResultScript::Current->currentResultInfo->Stage, (battle - 1) % 8 + 1);
        EXPECT_GT(user.gold, gold);
    }
    player.goHome();
}

TEST(Journey, HearsABlowOnTheSideOnWhichItFalls) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 3, 8);
    player.setOut();
    // Waits for zone 2, away from the world's origin: sounds must be heard from the camera, not from the origin.
    ASSERT_TRUE(Journey::until([] {
        const Battle* battle = Battle::Current();
        return battle && battle->IsPlaying() && Battle::Zone == 2;
    }));
    World::run(300);
    const Ref<SoundClip> blow = loadAsset<SoundClip>("ui/UI_TimeCheck"); // no unit makes this sound
    ASSERT_TRUE(blow);
    for (const bool onTheRight : {false, true}) {
        const auto across = [&](Object& unit) {
            return Camera::main()->worldToViewport(unit.transform().position()).x;
        };
        std::vector<Object*> units = UtilFunctions::GetPlayers(names::Monster);
        for (Object* hero : UtilFunctions::GetPlayers(names::Player)) units.push_back(hero);
        const auto isAtEdge = [&](Object* unit) { return std::abs(across(*unit) - 0.5f) > 0.45f; };
        std::erase_if(units, isAtEdge); // a sound from the edge of the screen is nearly silent on one loudspeaker
        std::ranges::sort(units, {}, [&](Object* unit) { return across(*unit); });
        const Object& struck = onTheRight ? *units.back() : *units.front();
        SoundRecording recording([&](auto& clip) { return clip == blow->name(); });
        SoundManager::Instance().PlaySound(blow, struck.transform().position());
        World::run(20);
        double heard[2] = {};
        for (size_t i = 0; i < recording.samples.size(); i++) heard[i % 2] += std::pow(recording.samples[i], 2);
        EXPECT_GT(heard[onTheRight], heard[!onTheRight]);
        EXPECT_GT(heard[!onTheRight], heard[onTheRight] / 30);
    }
}

TEST(Journey, LeadsHomeAfterALevelThatShowsItsGifts) {
    Journey player;
    UserInfo& user = *UserDataManager::Instance->userinfo;
    user.level = 44;
    user.exp = GameDataTable::Instance().GetUserExpData(user.level)->NeedExp - 1;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.setOut();
    EXPECT_TRUE(player.until([] { return Journey::shown("LevelUpRewardPanel") || (Journey::closeNotice(), false); }));
    player.fight();
    player.goHome();
}

TEST(Journey, RepeatsABattleByItself) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.openParty();
    player.touch("PartySetupPanel/Repeat");
    player.touch("Stop_HeroMaxLevel"); // switches off the stop at a hero's highest level
    player.touch("Series/Go");
    player.touch("MessagePopup/Quit");
    double before = 0;
    // Battles after which more memory is in use. A few are allowed, since rare pictures and sounds are loaded late.
    int growing = 0;
    for (int run = 1; run <= 10 && !HasFailure(); run++) {
        player.arrive();
        EXPECT_EQ(AutoRepeatInfo::PlayRepeatCount, run - 1);
        const double used = usedMegabytes(), grown = used - std::exchange(before, used);
        growing += run > 3 && grown > 0.02;
    }
    EXPECT_LT(growing, 4);
    EXPECT_EQ(AutoRepeatInfo::PlayRepeatWin, 9);

    player.touch("AutoStop/StopButton");
    player.fight();
    EXPECT_FALSE(isBattleRepeated());
    player.goHome();
}

// On this difficulty, a window with the player's rank follows each victory. It must not stop the series of battles.
TEST(Journey, RepeatsABattleByItselfOnTheHardestRoad) {
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;
    for (auto& [id, hero] : *user.charInfo) {
        if (hero->proto()->Job >= JOB_TYPE::Boss) continue;
        hero->star_rate = 6;
        hero->level = hero->MAX_LEVEL();
    }
    Journey::save(PARTY_TYPE::DUNGEON);
    user.userinfo->dungeonCost = 100;
    LobbyRoad::OpenBattleInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HELL);
    player.openParty();
    player.touch("PartySetupPanel/Repeat");
    player.touch("Series/Go");
    player.touch("MessagePopup/Quit");
    EXPECT_TRUE(player.until([] { return AutoRepeatInfo::PlayRepeatWin == 2; }));
}

TEST(Journey, CanSetOutAgainAfterARefusal) {
    Journey player;
    int& keys = UserDataManager::Instance->userinfo->dungeonCost;
    const int before = std::exchange(keys, 100);
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.openParty();
    player.touch("PartySetupPanel/SetOut");
    keys = 0; // the party screen has already counted the keys, but the request will be refused
    player.touch("MessagePopup/Quit");
    keys = std::max(before, 20);
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
}

// A paused fight stays paused until the server has answered the request for the next fight, however late that is. If
// the request is refused, the paused fight goes on; otherwise the next fight replaces it.
TEST(Journey, KeepsAPausedFightUntilTheNextOneIsAccepted) {
    Journey player;
    int& keys = UserDataManager::Instance->userinfo->dungeonCost;
    keys = 100;
    player.choose(WORLD_TYPE::DUNGEON, 1, 8);
    player.setOut();
    EXPECT_TRUE(player.until([] { return Battle::Current()->IsPlaying() && Battle::Current()->PlayTime() > 1; }));
    player.touch("Pause");
    player.touch("PauseMenu/Restart");
    player.touch("PartySetupPanel/SetOut");
    const Ref<Battle> paused = Battle::Current();
    const float time = paused->PlayTime();
    keys = 0; // too few, so the server refuses the battle
    player.touch("MessagePopup/Quit");
    keys = 100;
    player.touch("PartySetupPanel/SetOut"); // the button works again
    ASSERT_TRUE(paused);
    EXPECT_EQ(paused->PlayTime(), time);
    EXPECT_TRUE(player.until([&] {
        if (paused) EXPECT_EQ(paused->PlayTime(), time);
        return HasFailure() || !paused;
    }));
    EXPECT_TRUE(player.until([] { return Battle::Current() && Battle::Current()->IsPlaying(); }));
}

// The heroes of the next fight appear in the old scene while their own scene loads. Nothing of the last fight may be
// left there, since the heroes would attack the old enemies.
TEST(Journey, LeavesNothingOfTheLastFightToTheNextHeroes) {
    Journey player;
    UserDataManager::Instance->userinfo->dungeonCost = 100;
    player.choose(WORLD_TYPE::DUNGEON, 1, 8);
    player.setOut();
    EXPECT_TRUE(player.until([] { return Battle::Current()->IsPlaying() && Battle::Current()->PlayTime() > 1; }));
    const Ref<Battle> last = Battle::Current();
    const Ref<Object> veteran = last->Players().front();
    player.touch("Pause");
    player.touch("PauseMenu/Restart");
    player.touch("PartySetupPanel/SetOut");
    int frames = 0;
    EXPECT_TRUE(player.until([&] {
        const auto heroes = UtilFunctions::GetPlayers(names::Player);
        if (!last || veteran || heroes.empty()) return !last;
        frames++;
        const auto fights = [](const Object* object) { return object->isActive() && livesInSteps(*object); };
        EXPECT_EQ(std::ranges::count_if(rootObjects(), fights), std::ssize(heroes));
        return false;
    }));
    EXPECT_GT(frames, 0);
}

// Each screen that the player opens from a result screen leads back to that result.
TEST(Journey, LooksIntoTheShopTheLettersAndAFullPouchFromAResult) {
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.setOut();
    player.fight();
    const Ref<Object> result = ResultScript::Current->ResultWidgetObject;
    player.touch("Owned/Money");
    player.touch("CrystalShopPanel/Crystals");
    player.touch("CrystalShopPanel/Invite");
    player.touch("CrystalShopPanel/Back");
    EXPECT_TRUE(player.until([&] { return result->isActive(); }));
    if (user.hasNewMailEvent()) {
        player.touch("Owned/NewMail");
        player.touch("MailPanel/Close");
    }

    const RuneInformation rune = *user.runeInfo->begin()->second;
    for (int64_t id = 1'000'000; !user.HasRuneFull(); id++) {
        user.runeInfo->set(id, make<RuneInformation>(rune));
        user.runeInfo->at(id)->id = id;
        user.runeInfo->at(id)->equip_char_id = 0;
    }
    player.touch("Next");
    player.openParty();
    player.touch("PartySetupPanel/SetOut");
    player.touch("MessagePopup/Quit"); // agrees to make room for runes
    EXPECT_TRUE(player.until([] {
        const Object* runes = Journey::shown("NewInventory");
        return runes && runes->component<WorldInventoryScript>()->bHeroRuneMode;
    }));
    EXPECT_TRUE(player.until([] { return !Journey::shown("PartySetupPanel") && !Journey::shown("EnterGamePanel"); }));
    player.touch("NewInventory/Back");
    EXPECT_TRUE(player.until([&] { return result->isActive(); }));
    player.goHome();
}

TEST(Journey, ChoosesAGiftInTheMiddleOfABattle) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 8);
    player.setOut();
    EXPECT_TRUE(player.until([] { return Battle::Current()->IsPlaying(); }));
    player.touch("Pause");
    player.touch("PauseMenu/Mail");
    EXPECT_TRUE(player.until([] { return Journey::shown("MailPanel"); }));
    for (auto& [id, mail] : *UserDataManager::Instance->mailInfos)
        if (mail->rewards && !mail->rewards->empty() && mail->rewards->front()->reward == REWARD_TYPE::SELECT_SCROLL) {
            Journey::shown("MailPanel")->component<MailScript>()->OnMailReceive(mail);
            break;
        }
    player.touch("SummonSelectScript/Candidate");
    player.touch("SummonSelectScript/Forum");
    player.touch("UserForum/Close");
    player.touch("SummonSelectScript/Close");
    player.touch("MailPanel/Close");
    player.touch("PauseMenu/Resume");
}

static void lose(Journey& player) {
    player.choose(WORLD_TYPE::DUNGEON, 1, 8);
    player.setOut();
    EXPECT_TRUE(player.until([&] {
        for (auto& hero : Battle::Current()->Players())
            if (auto* unit = unitOf(hero.get())) unit->characterInfo->HP = std::min(unit->characterInfo->HP, 1);
        for (auto& monster : Battle::Current()->Monsters())
            if (auto* unit = unitOf(monster.get()))
                unit->characterInfo->HP = unit->characterInfo->HPMaximum = 1'000'000;
        return player.shown("MessagePopup");
    }));
    player.touch("MessagePopup/Retry"); // declines to revive the heroes
    player.fight();
    EXPECT_EQ(ResultScript::Current->BattleResultSceneLose->isActive(), true);
    EXPECT_TRUE(player.until([] {
        const auto* advice = findAny<DefeatResultScript>();
        return advice && advice->battleAdvice->isActive();
    })) << "nobody says what would have helped";
}

TEST(Journey, TrainsWhomTheAdviceNames) {
    Journey player;
    const int64_t weakest = player.party()->Get(2);
    UserDataManager::Instance->charInfo->at(weakest)->level = 2;
    lose(player);
    player.touch("DefeatAdvice/Train");
    EXPECT_TRUE(player.until([] { return Journey::pressable("NewInventory/Fuse"); }));
    const auto& hub = *WorldMapScript::Panel<WorldInventoryScript>("NewInventory");
    EXPECT_EQ(hub.SelectedCharacterID, weakest);
    EXPECT_EQ(hub.heroFusionScript->targetSlot->UID, weakest);
}

TEST(Journey, FindsAdviceAfterADefeat) {
    Journey player;
    lose(player);
    player.touch("DefeatAdvice/Summon");
    EXPECT_TRUE(player.until([] { return currentScene() == "WorldMap"; }));
    player.touch("Costs/Arena/More"); // opens another page of the shop
    player.touch("CrystalShopPanel/Back");
    player.touch("Bottom/SetOut");
}

TEST(Journey, LeadsHomeFromEachDungeon) {
    using enum WORLD_TYPE;
    Journey player;
    UserDataManager& user = *UserDataManager::Instance;
    for (const WORLD_TYPE world : {PROP, GUERILLA, GOLDENCAT, SOUL, EXAM, ADVENT, CULVERT}) {
        SCOPED_TRACE(enumText(world));
        user.userinfo->dungeonCost = user.userinfo->goldenticket = 100;
        user.userinfo->soulDungeonCost = user.userinfo->adventCost = user.userinfo->guerillaCost = 100;
        setBattleRepeated(false);
        const Ref<EnterStageScript> loader = World::make("Loader").add<EnterStageScript>();
        loader->Initialize(world, 1, 1, DUNGEON_DIFFICULTY::EASY, player.party(), user.charInfo);
        player.arrive();
        player.fight();
        player.goHome();
    }
}
