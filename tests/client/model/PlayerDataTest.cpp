#include <gtest/gtest.h>

#include "client/data/KoreanConvertUtil.h"
#include "client/data/Shop.h"
#include "client/data/UtilRandom.h"
#include "client/data/UtilRewards.h"
#include "client/data/UtilTexts.h"
#include "client/model/UtilTime.h"
#include "client/presentation/SoundManager.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/widgets/Localization.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

struct PlayerState : testing::Test {
    TestUserData& data = TestUserData::make();
    void SetUp() override { at({2024, 5, 1, 12}); } // a Wednesday
    void TearDown() override {
        World::reset();
        DateTime::setClock({});
    }
    void at(DateTime now) { DateTime::setClock(now); }
};

} // namespace

// ---- Clocks ----

TEST_F(PlayerState, FollowsTheClockOfTheServer) {
    at({2024, 12, 31, 23, 59, 30});
    data.serverAdjustTime = 60;
    EXPECT_EQ(UserDataManager::Now(), DateTime(2025, 1, 1, 0, 0, 30));
    EXPECT_EQ(UserDataManager::Today(), DateTime(2025, 1, 1));
    at({2040, 1, 1});
    EXPECT_EQ(UserDataManager::CurrentTime(), 2208988860);
}

TEST_F(PlayerState, NamesTheDayOnWhichAnOfferComesBack) {
    CProductData offer;
    for (auto& [days, day] : {std::pair("0/1/2/3/4/5/6", "Text_Tomorrow"), std::pair("1/4", "Text_Tomorrow"),
                              std::pair("3/6", "Text_OnWeekday_6"), std::pair("3", "Text_OnWeekday_3")}) {
        offer.openDay = days;
        EXPECT_EQ(UtilFunctions::NextOpenDay(offer), day) << days;
    }
}

// A date has no value if the server has not sent it, for example the time of a friend's last visit.
TEST_F(PlayerState, TellsNoAgeOfADateWithoutAValue) {
    for (auto* tell : {UtilFunctions::MakeTimeSpanString, UtilFunctions::MakeExactTimeSpanString}) {
        EXPECT_EQ(tell(DateTime()), "");
        EXPECT_NE(tell(DateTime(2024, 5, 1, 9)), "");
    }
}

TEST_F(PlayerState, KnowsAnotherDayWeekAndMonth) {
    struct {
        DateTime marked, now;
        bool day, week, month;
    } cases[] = {{{2024, 5, 1, 0, 1}, {2024, 5, 1, 23, 59}, false, false, false},
                 {{2024, 5, 1, 23, 59}, {2024, 5, 2, 0, 0}, true, false, false},
                 {{2024, 5, 5, 23, 59}, {2024, 5, 6, 0, 0}, true, true, false},   // Sunday to Monday
                 {{2024, 5, 6}, {2024, 5, 12, 23, 59}, true, false, false},       // Monday to Sunday
                 {{2024, 5, 6}, {2024, 5, 13}, true, true, false},
                 {{2024, 5, 31, 23}, {2024, 6, 1}, true, false, true},
                 {{2024, 5, 1}, {2025, 5, 1}, true, true, true},
                 {{2024, 12, 30}, {2025, 1, 1}, true, false, true}};
    for (auto& [marked, now, day, week, month] : cases) {
        SCOPED_TRACE(marked.text() + " to " + now.text());
        at(marked);
        UtilFunctions::StoreNowDateTime("Mark");
        at(now);
        EXPECT_EQ(UtilFunctions::CheckAnotherDay("Mark"), day);
        EXPECT_EQ(UtilFunctions::CheckAnotherWeek("Mark"), week);
        EXPECT_EQ(UtilFunctions::CheckAnotherMonth("Mark"), month);
    }
    PlayerPrefsScript::SetString("Mark_0", "broken");
    EXPECT_TRUE(UtilFunctions::CheckAnotherDay("Mark"));
}

TEST_F(PlayerState, RefillsOneEntryAtATime) {
    TestTables tables{{"userExpDataProto", "Level,NeedExp,MaxKeyValue\n1,100,12\n"}};
    GameDataTable::Instance().Initialize_UserExpData();
    data.userinfo->dungeonCost = 10;
    data.userinfo->dungeonUpdateTS = UserDataManager::Now();
    data.userinfo->arenaUpdateTS = data.userinfo->adventUpdateTS = DateTime(2030, 1, 1);
    DateTime due = data.LAST_DUNGEON_COST_NEXT_UPDATE_TIME();
    at(due.addSeconds(-1));
    data.SimultedUpdateCosts();
    EXPECT_EQ(data.userinfo->dungeonCost, 10);
    at(due);
    data.SimultedUpdateCosts();
    data.SimultedUpdateCosts();
    EXPECT_EQ(data.userinfo->dungeonCost, 11);
    for (int i = 0; i < 5; i++) {
        at(data.LAST_DUNGEON_COST_NEXT_UPDATE_TIME());
        data.SimultedUpdateCosts();
    }
    EXPECT_EQ(data.userinfo->dungeonCost, 12); // the maximum at this level
}

TEST_F(PlayerState, KnowsThePhasesOfTheWar) {
    data.guildArenaSetPartyStartDate = DateTime(2024, 4, 29, 9);
    data.guildArenaSetPartyEndDate = DateTime(2024, 4, 29, 12);
    data.guildArenaBattleStartDate = DateTime(2024, 4, 29, 12);
    data.guildArenaBattleEndDate = DateTime(2024, 4, 29, 21);
    for (auto [hour, state] : {std::pair{8, GuildWarOpenState::InspectionTime},
                               {9, GuildWarOpenState::DefenceSettingTime},
                               {12, GuildWarOpenState::OffenceTime},
                               {21, GuildWarOpenState::InspectionTime}}) {
        at({2024, 5, 1, hour});
        EXPECT_EQ(data.GuildWarOpenState(), state) << hour;
    }
    data.guildArenaBattleWeek = std::vector<int>();
    EXPECT_EQ(data.NextBattleDay(), std::nullopt);
    data.guildArenaBattleWeek = std::vector<int>{3};
    EXPECT_EQ(data.NextBattleDay(), DateTime(2024, 5, 8)); // today does not count
}

// ---- What is remembered ----

TEST_F(PlayerState, RemembersQuestsThatWereShown) {
    for (int64_t id : {101, 102, 103}) data.questInfos->add(id, std::make_shared<QuestInformation>());
    for (int64_t id : {101, 102, 999}) data.AddQuestNewFlag(id);
    data.SaveQuestNewFlag();
    data.questNewList = {};
    data.LoadQuestNewFlag();
    EXPECT_EQ(data.GetQuestNewFlag(), (std::set<int64_t>{101, 102})); // there is no quest 999

    PlayerPrefsScript::SetString("QUEST_NEW_FLAGS", "{\"flags\" : ['7', 'x");
    data.LoadQuestNewFlag();
    EXPECT_EQ(data.GetQuestNewFlag(), (std::set<int64_t>{101, 102})); // a damaged text changes nothing
}

TEST_F(PlayerState, LooksForNewGoodsInTheStore) {
    EXPECT_TRUE(data.IS_STOREREFRESH());
    for (auto [date, isNew] : {std::pair{"2024-05-01 12:00", true}, {"2024-05-01 12:01", false}, {"soon", true}}) {
        PlayerPrefsScript::SetString("StoreRefreshDate", date);
        EXPECT_EQ(data.IS_STOREREFRESH(), isNew) << date;
    }
}

// ---- Parties ----

TEST_F(PlayerState, TakesAHeroOutOfEveryParty) {
    *data.GetParty(PARTY_TYPE::DUNGEON, 1) = Party(0, {7, 8});
    *data.GetParty(PARTY_TYPE::LAST_ACTIVE_PARTY) = Party(0, {7, 8});
    *data.GetParty(PARTY_TYPE::PROP) = Party(0, {8});
    data.start(data.ReleaseParty(7));
    World::run(10);
    EXPECT_FALSE(data.IsPartyMember(7));
    EXPECT_EQ(data.GetParty(PARTY_TYPE::DUNGEON, 1)->leader, 1);
    EXPECT_EQ(std::count(data.asked.begin(), data.asked.end(), "SetParty"), 2);
}

// ---- The log ----

TEST_F(PlayerState, DropsNotesThatCannotBeSent) {
    data.changes["SendClientLog"] = [&] {
        if (data.asked.size() == 1) throw Error("The line is dead");
    };
    data.WriteLog("first");
    data.WriteLog("second");
    World::run(10);
    data.WriteLog("third");
    World::run(10);
    EXPECT_EQ(data.asked.size(), 3u);
    EXPECT_TRUE(data.logPull.empty());
}

// ---- Music ----

// Returns a clip with one second of silence.
static std::unique_ptr<SoundClip> silence(const char* name) {
    std::string samples(8000, '\x80'), head = "RIFF....WAVEfmt \x10";
    head += std::string("\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\x40\x1f\0\0", 27);
    return std::make_unique<SoundClip>(name, head + samples);
}

TEST_F(PlayerState, PlaysTheLastMusicThatWasAskedFor) {
    const auto first = silence("first"), second = silence("second"), third = silence("third");
    SoundCapture heard;
    auto& sounds = SoundManager::Instance();
    sounds.PlayBGM(first.get());
    World::run(5);
    sounds.PlayBGM(second.get(), 0.3f);
    sounds.StopBGM();
    sounds.PlayBGM(third.get());
    World::run(90); // the first clip fades out for a second before the third one begins
    ASSERT_FALSE(heard.played.empty());
    EXPECT_EQ(heard.played.back().clip, "third");
    EXPECT_NEAR(heard.played.back().volume, 0.45f, 0.001f);
    sounds.PlayBGM(nullptr);
}

TEST_F(PlayerState, HearsNoMusicGrowLouderWhileItFadesOut) {
    const auto fanfare = silence("fanfare");
    auto& sounds = SoundManager::Instance();
    const SoundSource& music = *sounds.object().component<SoundSource>();
    for (const float itsOwnVolume : {1.4f, 0.8f}) {
        sounds.PlayBGM(fanfare.get(), itsOwnVolume);
        World::run(5);
        const float full = music.volume;
        EXPECT_NEAR(full, 0.45f * itsOwnVolume, 0.001f);
        sounds.StopBGM();
        float last = full;
        for (int frame = 0; frame < 25; frame++) {
            World::frame(0.02);
            EXPECT_LE(music.volume, last);
            last = music.volume;
        }
        EXPECT_NEAR(last, full / 2, 0.02f) << "it takes a second";
        sounds.SetBGMMute(true); // the running fade must not raise the volume again
        World::run(2);
        EXPECT_EQ(music.volume, 0);
        EXPECT_FALSE(sounds.Music());
        sounds.SetBGMMute(false);
    }
}

// ---- Texts ----

TEST_F(PlayerState, FindsTheRightKoreanParticle) {
    Localization::setLanguage("Korean");
    for (auto [text, read] : {std::pair{"검(을/를) 얻었다", "검을 얻었다"},
                              {"사과(을/를)", "사과를"},
                              {"[FF0000]불[-](이/가)", "[FF0000]불[-]이"},
                              {"x", "x"}})
        EXPECT_TRUE(KoreanConvertUtil::ConvertPostposition(text).starts_with(read))
            << KoreanConvertUtil::ConvertPostposition(text);
    Localization::setLanguage("English");
    EXPECT_EQ(KoreanConvertUtil::ConvertPostposition("검(을/를)"), "검(을/를)");
}

TEST(UtilFunctions, FillPlacesByName) {
    OrderedMap<std::string, std::string> values = {{"Level", "3"}, {"LevelMax", "10"}, {"Rate", "12.345"}};
    EXPECT_EQ(UtilFunctions::FormatPropertyDict("{Level}/{LevelMax} {Rate:F1} {Gone}", values, "-"), "3/10 12.3 -");
    EXPECT_EQ(UtilFunctions::GetSpriteResize({0, 10}, 100), Vector2(0, 10));
    EXPECT_EQ(UtilFunctions::StepValue(7, 0), 7);
    int number = 0;
    EXPECT_TRUE(UtilFunctions::GetIntegerFromString("Slot12", number));
    EXPECT_EQ(number, 12);
    EXPECT_FALSE(UtilFunctions::GetIntegerFromString("12", number));
}

TEST(UtilFunctions, FillPlacesWithTheFieldsOfARecord) {
    UserInfo user;
    user.level = 7;
    user.username = "Sula";
    EXPECT_EQ(UtilFunctions::FormatProperty("{username} {level:D3} {username} {gone}", user, "-"), "Sula 007 Sula -");
}

TEST(UtilFunctions, SeeWhatIsStraightAhead) {
    const Vector3 forward{0.3f, 0.1f, 0.7f};
    EXPECT_TRUE(UtilFunctions::SightOfView(0.1f, forward, {}, forward * 3, 10));
    EXPECT_FALSE(UtilFunctions::SightOfView(0.5f, forward, {}, forward * -3, 10));
    EXPECT_FALSE(UtilFunctions::SightOfView(0.5f, forward, {}, forward * 30, 10));
}
