#include "client/events/HotTimeScript.h"
#include "client/items/RewardSlot.h"
#include "client/lobby/AttendancePackageMiddleMenuButton.h"
#include "client/lobby/MiddleMenuScript.h"
#include "client/model/UtilTime.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

using enum PRODUCT_TYPE;

struct MiddleMenuTest : testing::Test {
    Journey journey;
    UserDataManager& player = *UserDataManager::Instance;
    MiddleMenuScript& menu = World::make("Menu").add<MiddleMenuScript>();
    const DateTime now = UserDataManager::Now();

    Ref<Object> entry(const char* name) { return menu.object().addChild(name); }
    Ref<Label> label(const char* name) { return menu.object().addChild(name).add<Label>(); }
};

TEST_F(MiddleMenuTest, TellsOfHotTimesInTheLanguageOfThePlayer) {
    auto& banner = World::make("Banner").add<HotTimeScript>();
    banner.InfoLabel = label("Info");
    player.hotTimeInfos = {make<HotTimeInfo>(now.addDays(-1), now.addDays(1), "00:00:00", "23:59:59", 0.5, 0.25)};
    World::run(2);
    const std::string english = banner.InfoLabel->text;
    EXPECT_FALSE(english.empty());
    changeLanguage("Korean");
    World::run(2);
    EXPECT_NE(banner.InfoLabel->text, english);
    changeLanguage("English");
    World::run(2);
    EXPECT_EQ(banner.InfoLabel->text, english);
}

TEST_F(MiddleMenuTest, TellsWhatTheMarkersOfTheGuildMean) {
    auto blessing = make<BuffInfo>();
    blessing->buff_val = 300;
    blessing->expire_date = now.addDays(1);
    player.userinfo->world_buff.emplace().set(WORLD_BUFF_TYPE::GUILD_GOLD, blessing);
    journey.touch("Others/GuildGold");
    EXPECT_TRUE(journey.until([] {
        Object* hint = Journey::shown("TooltipBoxPanel");
        const Label* text = hint ? hint->below<Label>() : nullptr;
        return text && text->text == localized("Text_GuildBlessing_Gold", 3);
    }));
}

TEST_F(MiddleMenuTest, TellsWhichGiftsAreLeft) {
    menu.AttandenceRemainObj = entry("Gifts");
    menu.AttandenceRemainLabel = label("Left");
    const struct {
        int book, done;
        std::string text; // empty: hidden
    } cases[] = {{1, 10, localized("Text_MiddleMenu_Attendance_Notice", 18)},
                 {1, 28, ""},
                 {2, 3, localized("Text_MiddleMenu_Attendance_Notice", 4)},
                 {2, 7, localized("Text_MiddleMenu_Attendance_Notice2")},
                 {2, 28, ""}};
    player.attendanceInfomation = make<AttendanceInformation>();
    for (auto& [book, done, text] : cases) {
        player.attendanceInfomation->book_id = book;
        player.attendanceInfomation->progression = done;
        menu.RefreshInfo();
        EXPECT_EQ(menu.AttandenceRemainObj->isShown(), !text.empty()) << book << " " << done;
        if (!text.empty()) EXPECT_EQ(menu.AttandenceRemainLabel->text, text);
    }
}

// Beginners finish the first tasks of the festival before its button appears in the town, and no notice reports this.
// So the button has a mark while a reward waits.
TEST_F(MiddleMenuTest, MarksTheFestivalWhileAGiftWaits) {
    auto& town = *UtilFunctions::GetWorldMapScript()->middleMenu->component<MiddleMenuScript>();
    const Object& mark = *town.FestivalEventObject->find("New");
    const auto quests = player.Festival();
    const auto isMarked = [&](QuestInformation& quest, QUEST_STATUS status) {
        quest.status = status;
        town.RefreshInfo();
        return mark.isShown();
    };
    EXPECT_FALSE(isMarked(*quests.front(), QUEST_STATUS::IN_PROGRESS));
    EXPECT_TRUE(isMarked(*quests.front(), QUEST_STATUS::COMPLETED));
    EXPECT_FALSE(isMarked(*quests.front(), QUEST_STATUS::FINISH));
    const auto ofTomorrow =
        std::ranges::find(quests, 2, [](auto& quest) { return FestivalInformation::DayOf(quest->proto_id); });
    EXPECT_FALSE(isMarked(**ofTomorrow, QUEST_STATUS::COMPLETED)) << "its day is still closed";
    EXPECT_TRUE(isMarked(*quests.back(), QUEST_STATUS::COMPLETED)) << "the big prize";
}

TEST_F(MiddleMenuTest, TellsHowLongVisitorsStay) {
    menu.heroAdventRemainTime = label("Left");
    player.userinfo->adventCost = 4;
    const struct {
        DateTime until;
        std::string text;
    } cases[] = {{now.addDays(2).addHours(5.5),
                  UtilFunctions::CountOfTime(UtilFunctions::TimeUnit::Days, 2) + " (4/10)"},
                 {now.addDays(4000), "4/10"}};
    for (auto& [until, text] : cases) {
        player.dungeonCloseTimes.set(WORLD_TYPE::ADVENT, until);
        menu.RefreshInfo();
        EXPECT_EQ(menu.heroAdventRemainTime->text, text);
    }
}

TEST_F(MiddleMenuTest, ShowsTheMonthlyBonusThatStillWaits) {
    menu.FMPackageObject = entry("Buy");
    menu.FMRemainObject = entry("Waits");
    menu.FMRecievedObject = entry("Done");
    menu.FMRemainTime = label("Days");
    struct Bonus {
        int days; // 0: expired
        bool received;
    };
    const struct {
        Bonus first, second;
        std::string shown;
        int days;
    } cases[] = {{{0, false}, {0, false}, "Buy", 0},
                 {{5, false}, {9, false}, "Waits", 5},
                 {{5, true}, {9, false}, "Waits", 9},
                 {{5, true}, {0, false}, "Done", 5},
                 {{0, false}, {9, true}, "Done", 9}};
    for (auto& [first, second, shown, days] : cases) {
        for (auto& [type, bonus] : {std::pair{MONTHLY, first}, {MONTHLY_2, second}}) {
            auto info = make<DailyBonusInfo>();
            info->bonus_expire = now.addDays(bonus.days);
            info->last_receive_date = bonus.received ? now : now.addDays(-1);
            player.dailyBonusInformation.set(type, info);
        }
        menu.RefreshInfo();
        for (auto& state : {menu.FMPackageObject, menu.FMRemainObject, menu.FMRecievedObject})
            EXPECT_EQ(state->isShown(), state->name() == shown) << state->name() << " instead of " << shown;
        if (days) EXPECT_EQ(menu.FMRemainTime->text, localized("Text_CashBonusRemainDay", days));
    }
}

TEST_F(MiddleMenuTest, ShowsWhatTheMonthlyBonusBringsToday) {
    auto bonus = make<DailyBonusInfo>();
    bonus->bonus_expire = now.addDays(5);
    bonus->last_receive_date = now.addDays(-1);
    player.dailyBonusInformation.set(MONTHLY, bonus);
    const int before = player.userinfo->cash;
    menu.OnFixedMonthlyReceive();
    ASSERT_TRUE(journey.until([] { return Journey::shown("RewardList") != nullptr; }));
    const int gained = player.userinfo->cash - before;
    EXPECT_GT(gained, 0);
    Object& list = *Journey::shown("RewardList");
    EXPECT_EQ(list.below<RewardSlot>()->amountLabel->text, std::to_string(gained));
    EXPECT_EQ(list.find("Bottom")->component<Label>()->text, localized("Text_CashBonusRemainDay", 5));
    World::run(30);
    tap(*list.find("Ok"));
    EXPECT_TRUE(journey.until([] { return !Journey::shown("RewardList"); }));
}

TEST_F(MiddleMenuTest, OffersPackagesWhileTheyAreOnSale) {
    const PRODUCT_TYPE type = KV_ATTENDANCE_PACKAGE_1;
    menu.AttendancePackageBase = entry("Package");
    menu.AttendancePackageBase->add<AttendancePackageMiddleMenuButton>();
    menu.AttendancePackageBase->hide();
    player.attendancePackageInformation.clear();
    player.attendanceProductsInformation.clear();
    player.limitedGoodsInformation.clear();
    auto sale = make<AttendancePackageInformation>();
    sale->opendate = now.addDays(-1);
    player.attendancePackageInformation.set(type, sale);

    auto shown = [&]() -> std::string {
        menu.RefreshInfo();
        for (auto* button : menu.object().allBelow<AttendancePackageMiddleMenuButton>())
            return button->IsPurchased() ? "owned" : "offered";
        return "nothing";
    };
    sale->closedate = now.addDays(1);
    EXPECT_EQ(shown(), "offered");
    auto owned = make<AttendanceProductStatusInfo>();
    owned->bonus_expire = now.addDays(3);
    owned->last_receive_date = now;
    player.attendanceProductsInformation.set(type, owned);
    EXPECT_EQ(shown(), "owned");
    owned->last_receive_date = now.addDays(-1);
    EXPECT_EQ(shown(), "nothing") << "today's gift waits elsewhere";
    player.attendanceProductsInformation.clear();
    sale->closedate = now.addDays(-1);
    EXPECT_EQ(shown(), "nothing") << "the sale is over";
    sale->closedate = now.addDays(1);
    EXPECT_EQ(shown(), "offered");
    player.attendancePackageInformation.clear();
    EXPECT_EQ(shown(), "nothing") << "the server does not offer it any more";
}

} // namespace
} // namespace game
