#include "client/battle/Units.h"
#include "client/data/Heroes.h"
#include "client/model/Tutorial.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialFingerContainerScript.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/journey/Journey.h"

using namespace game;

namespace {

// A player who reads no texts. He touches what the hand shows, goes on when the guide has spoken, and otherwise presses
// the largest golden button.
class Beginner : NewAccount {
public:
    explicit Beginner(uint64_t seed = 1, int wonStages = 0) { // of the story, by requests
        whims.seed(seed);
        log::setConsole(false);
        EXPECT_TRUE(StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package"));
        gameRandom().seed(1);
        loadScene("Title");
        EXPECT_TRUE(Journey::until([] { return Journey::pressable("Touch"); }));
        if (wonStages > 0) {
            const auto past = UserDataManager::Instance->start(WinAll(wonStages));
            EXPECT_TRUE(Journey::until([&] { return !past.isRunning(); }));
        }
        Journey::touch("Touch");
        if (wonStages > 0) return;
        EXPECT_TRUE(Journey::until([] { return Journey::shown("Nickname"); }));
        TextInput* name = findObject("Nickname")->below<TextInput>();
        name->set("Mira");
        name->Submit();
    }
    ~Beginner() {
        World::reset();
        log::setConsole(true);
    }

    // Until it is true, or ten minutes of the game have passed.
    template <class F>
    bool playUntil(F reached) {
        for (double begin = realTimeExact(); realTimeExact() - begin < 600;) {
            if (reached()) return true;
            World::run(12);
            Act();
        }
        return reached();
    }
    bool hasWon(int stage) const {
        const auto progress =
            UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, 1, stage, DUNGEON_DIFFICULTY::EASY);
        return progress && progress->clear;
    }
    // What he has done last, for messages.
    std::string story() const { return joined(steps, "\n"); }

    int closed = 0; // boxes that told him something
    int strayEvery = 0; // he does something else instead of so many steps; 0: never
    bool isDisturbed = false; // he closes the game whenever the hand shows something new, and starts it again
    std::map<std::string, int> hands; // how often it has shown what, by name

private:
    static Task<> WinAll(int stages) {
        UserDataManager& user = *UserDataManager::Instance;
        co_await user.account().Login("", true, "", {});
        co_await user.account().SetNickname("Mira");
        for (int stage = 0; stage < stages; stage++) {
            user.userinfo->dungeonCost = 99;
            co_await user.world().DungeonEnter(WORLD_TYPE::DUNGEON, stage / 8 + 1, stage % 8 + 1, make<Party>(),
                                               DUNGEON_DIFFICULTY::EASY, false);
            co_await user.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>());
        }
    }

    void Note(const std::string& step) {
        if (steps.empty() || steps.back() != step) steps.push_back(step);
        if (steps.size() > 40) steps.erase(steps.begin());
    }
    void Tap(Vector2 point, const std::string& what) {
        Note(what);
        Input::tap(point);
        World::run(3);
    }
    static Vector2 middleOf(const Object& object) {
        const Area* area = object.below<Area>();
        return area ? Touches::screenRect(*area).centre() : Vector2();
    }
    bool Press(std::initializer_list<const char*> ways) {
        for (const char* way : ways)
            if (Object* button = Journey::pressable(way); button && Journey::reaches(*button)) {
                Tap(middleOf(*button), std::string("presses ") + way);
                return true;
            }
        return false;
    }

    // He may have sent a hero away. A healer alone would fight for ever.
    bool FillParty(const PartyScript& party) {
        const auto here = std::ranges::count_if(party.GetPartySlots(), [](auto& place) { return place->UID != 0; });
        for (int i = 0; here < 3 && i < 3; i++) {
            const Object* card = findPath("PartySetupPanel/HeroList/Content/Rows/" + std::to_string(i) + "/HeroSlot");
            const auto* hero = card ? card->component<HeroSlot>() : nullptr;
            const auto isHere = [&](auto& place) { return hero && place->UID == hero->UID; };
            if (!hero || std::ranges::any_of(party.GetPartySlots(), isHere) || !Journey::reaches(*card)) continue;
            Tap(middleOf(*card), "chooses a hero");
            return true;
        }
        return false;
    }

    void Act() {
        if (Journey::shown("Loading_PageDoor") || !ReadingTime::isOverForAll()) return;
        if (strayEvery > 0 && ++turns % strayEvery == 0) return Stray();
        const Object* there = findObject("Tutorial");
        const auto* lesson = there ? there->component<TutorialScript>() : nullptr;
        if (lesson && lesson->nextTouch && lesson->nextTouch->isActive())
            return Tap({640, 700}, "listens to the guide");
        if (const auto* drag = findAny<TutorialDragTarget>()) return Drag(*drag);
        const auto* finger = lesson && lesson->oldFingerContainer && lesson->oldFingerContainer->isActive()
                                 ? lesson->oldFingerContainer->component<TutorialFingerContainerScript>()
                                 : nullptr;
        if (finger && finger->roundedBox->object().isActive()) {
            const Vector2 point = Touches::screenRect(*finger->roundedBox).centre();
            const Object* touched = Touches::at(point);
            idle = 0;
            if (touched && ++hands[touched->name()] == 1 && isDisturbed) return Restart();
            return Tap(point, "follows the hand to " + (touched ? touched->path() : "nothing"));
        }
        if (lesson && lesson->BannerLabel->isActive()) return (void)Press({"Portrait/Badge"});
        if (ScenarioPlayer::IsPlaying()) return Tap({640, 300}, "reads");
        if (Battle::Current() && !ResultScript::Current) return (void)Press({"MessagePopup/Retry", "PauseMenu/Resume"});
        if (std::exchange(hasStrayed, false) && Press({"MessagePopup/Retry"})) return; // he does not want to quit
        if (Press({"MessagePopup/Quit"}) || Journey::closeNotice()) {
            closed++;
            return Note("closes a notice");
        }
        if (++idle < 25) return; // the hand may come
        idle = 20;
        if (Object* party = Journey::shown("PartySetupPanel"); party && FillParty(*party->component<PartyScript>()))
            return;
        if (Press({"SummonCard/Close", "EnterGamePanel/Enter", "PartySetupPanel/SetOut", "PartySetupPanel/Save",
                   "Result/Next", "Result/Town"}))
            return;
        if (Journey::shown("WorldUI")) {
            for (int stage = 1; stage <= 8; stage++) { // the next one glows
                const Object* mark = hasWon(stage) ? nullptr : Journey::pressable("1_" + std::to_string(stage));
                if (mark && Journey::reaches(*mark))
                    return Tap(middleOf(*mark), "chooses stage " + std::to_string(stage));
            }
            // He has turned the map to another act, or made it harder.
            if (Object* easy = Journey::shown("Choice_Easy")) Tap(middleOf(*easy), "wants it easy");
            if (Object* acts = findPath("WorldUI/Acts/Row"); acts && acts->find("1"))
                Tap(middleOf(*acts->find("1")), "chooses the first act");
        }
        Press({"Bottom/SetOut", "Back", "Close"});
    }

    // The server keeps the account.
    void Restart() {
        Note("starts the game again");
        UserDataManager::Instance->ClearWorldInfo_Logout();
        loadScene("Title");
        World::run(2);
        Journey::touch("Touch");
    }

    // The back key, or a touch anywhere.
    void Stray() {
        if (whims.chance(0.3f)) {
            Note("presses the back key");
            hasStrayed = true;
            Input::feedKey(Key::Back, true);
            World::frame(1.0 / 60);
            Input::feedKey(Key::Back, false);
            return;
        }
        const Vector2 point{whims.range(0.0f, 1280.0f), whims.range(0.0f, 720.0f)};
        const Object* touched = Touches::at(point);
        Tap(point, "strays to " + (touched ? touched->path() : "nothing"));
    }

    void Drag(const TutorialDragTarget& hint) {
        const Camera* camera = Camera::main();
        if (!camera) return;
        const auto seen = [&](Vector3 place) {
            const Vector3 point = camera->worldToScreen(place + Vector3{0, 0.5f, 0});
            return Vector2{point.x, point.y};
        };
        const Vector2 from = seen(hint.sourcePos), to = seen(hint.targetPos);
        Note("drags a hero");
        for (int i = 0; i <= 15; i++) {
            Input::feedPointer(from + (to - from) * (static_cast<float>(i) / 15));
            if (i == 0) Input::feedButton(true);
            World::frame(1.0 / 60);
        }
        Input::feedButton(false);
        World::run(60);
    }

    std::vector<std::string> steps;
    Random whims;
    int turns = 0;
    bool hasStrayed = false;
    int idle = 0; // turns without a hint
};

} // namespace

TEST(NewPlayer, IsLedThroughTheFirstHour) {
    Beginner player;
    const UserDataManager& user = *UserDataManager::Instance;
    for (int stage = 1; stage <= 4; stage++)
        ASSERT_TRUE(player.playUntil([&] { return player.hasWon(stage); })) << "1-" << stage << "\n" << player.story();
    EXPECT_GE(user.charInfo->size(), 3u);
    ASSERT_TRUE(player.playUntil([&] { return user.bTutorialEnd; })) << "nothing put on\n" << player.story();
    ASSERT_TRUE(player.playUntil([&] { return Battle::BATTLE_INFO() && Battle::BATTLE_INFO()->Stage == 5; }))
        << "he does not know where to go\n"
        << player.story();
    EXPECT_LE(player.closed, 3) << "boxes on the way to 1-5";
    EXPECT_EQ(UserDataManager::Instance->GetParty(PARTY_TYPE::DUNGEON)->Count(), 5);
    // He trains nobody, puts nothing more on and leaves all skills to Auto. Only 1-6, with its announced blow, may take more
    // than one try before the first boss.
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    for (int stage = 5; stage <= 7; stage++) {
        const int keys = user.userinfo->dungeonCost;
        ASSERT_TRUE(player.playUntil([&] { return player.hasWon(stage); })) << "1-" << stage << "\n" << player.story();
        EXPECT_GE(user.userinfo->dungeonCost, keys - (stage == 6 ? 9 : 3)) << "he has lost 1-" << stage;
    }
    EXPECT_EQ(PlayerPrefsScript::GetInt(StoredKeys::Saw("KEEP")), 1) << "nobody has told him to keep a skill back";
}

// Whoever closes the game in a lesson gets it again, and what it gives.
TEST(NewPlayer, MissesNoLessonByClosingTheGame) {
    Beginner player;
    player.isDisturbed = true;
    UserDataManager& user = *UserDataManager::Instance;
    ASSERT_TRUE(player.playUntil([&] { return player.hands["Skill0"] == 2; })) << "the first fight\n" << player.story();
    for (int stage = 1; stage <= 4; stage++) {
        if (user.userinfo) user.userinfo->dungeonCost = 30; // the clock of the device stands still
        ASSERT_TRUE(player.playUntil([&] { return player.hasWon(stage); })) << "1-" << stage << "\n" << player.story();
    }
    ASSERT_TRUE(player.playUntil([&] { return Battle::BATTLE_INFO() && Battle::BATTLE_INFO()->Stage == 5; }))
        << player.story();
    EXPECT_TRUE(user.bTutorialEnd) << "he has put nothing on";
    EXPECT_EQ(user.GetParty(PARTY_TYPE::DUNGEON)->Count(), 5) << "the sealed invitation lies about";
}

TEST(NewPlayer, IsShownTheArena) {
    Beginner player(1, 16);
    const auto hasDefence = [] { return UserDataManager::Instance->GetParty(PARTY_TYPE::ARENA_DEFENCE)->leader != -1; };
    EXPECT_FALSE(hasDefence());
    EXPECT_TRUE(player.playUntil(hasDefence)) << player.story();
}

// He wins the last stage of an act. The result leads on, and the map turns to what has opened.
struct EndOfAct : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Acts, EndOfAct, testing::Values(1, 2, 3));

TEST_P(EndOfAct, ShowsTheWayOn) {
    const int act = GetParam();
    Beginner player(1, 8 * act - 1);
    Greetings::areOn = Lessons::areOn = false;
    const Guard end([] { Greetings::areOn = Lessons::areOn = true; });
    UserDataManager& user = *UserDataManager::Instance;
    user.bTutorialEnd = true;
    const auto isInTown = [] {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        return lobby && lobby->IsReady() && !Journey::shown("Loading_PageDoor");
    };
    ASSERT_TRUE(Journey::until(isInTown));
    for (int friends = 0; friends < 2; friends++) {
        const auto summon = user.start(user.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 0, {}, false));
        ASSERT_TRUE(Journey::until([&] { return !summon.isRunning(); }));
    }
    for (auto& [id, hero] : *user.charInfo) { // strong enough for any boss
        if (hero->proto()->Job == JOB_TYPE::Max) continue; // a dumpling does not fight
        hero->star_rate = 6;
        hero->level = hero->MAX_LEVEL();
    }
    Journey::save(PARTY_TYPE::DUNGEON);
    Journey::choose(WORLD_TYPE::DUNGEON, act, 8);
    Journey::touch("EnterGamePanel/Enter");
    Journey::touch("PartySetupPanel/SetOut");
    int turns = 0; // without another notice over the buttons
    ASSERT_TRUE(player.playUntil([&] {
        const Object* map = Journey::pressable("Map");
        turns = map && Journey::reaches(*map) ? turns + 1 : 0;
        return turns == 4;
    })) << "he does not win\n"
        << player.story();
    EXPECT_TRUE(Journey::pressable("Result/Next")) << "the result knows no way on";

    Journey::touch("Map");
    ASSERT_TRUE(Journey::until([] { return Journey::pressable("MessagePopup/Quit"); })) << "nothing is announced";
    const bool isHard = act == 3;
    const std::string news =
        localized("Text_World_NewStage", localized(format("Text_StageName_Act_{0}", isHard ? 1 : act + 1)),
                  localized(isHard ? "Text_Difficulty_HARD" : "Text_Difficulty_EASY"));
    const auto labels = findObject("MessagePopup")->allBelow<Label>();
    EXPECT_TRUE(std::ranges::any_of(labels, [&](auto* label) { return label->text == news; })) << news;
    Journey::touch("MessagePopup/Quit");
    World::run(60);
    const WorldInfoScript* map = WorldMapScript::GetWorldInfo();
    EXPECT_EQ(map->ACT(), isHard ? 1 : act + 1);
    EXPECT_EQ(map->DIFFICULT(), isHard ? DUNGEON_DIFFICULTY::HARD : DUNGEON_DIFFICULTY::EASY);
    EXPECT_FALSE(Journey::pressable("MessagePopup/Quit")) << "it is announced again";
}

// Whatever he touches between the steps, no lesson holds him up.
TEST(NewPlayer, GetsOnWhereverHeGoes) {
    for (uint64_t seed = 1; seed <= 4 && !HasFailure(); seed++) {
        Beginner player(seed);
        player.strayEvery = 3;
        for (int stage = 1; stage <= 4 && !HasFailure(); stage++)
            EXPECT_TRUE(player.playUntil([&] { return player.hasWon(stage); }))
                << "seed " << seed << ", 1-" << stage << "\n"
                << player.story();
    }
}
