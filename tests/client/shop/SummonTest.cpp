#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/data/SpecialUnits.h"
#include "client/heroes/CommonHeroPopup.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/HeroSlotCard.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/CrystalShop.h"
#include "client/model/Money.h"
#include "client/model/SoulStones.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/ShopRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/shop/CrystalShopScript.h"
#include "client/shop/offers/AttendancePackageScript.h"
#include "client/shop/offers/PackagePurchaseScript.h"
#include "client/shop/soulstones/SoulStoneShopBuyPopUp.h"
#include "client/shop/summon/CriticalSummonScript.h"
#include "client/shop/summon/ElevenSummonScript.h"
#include "client/shop/summon/Farewell.h"
#include "client/shop/summon/SummonCardScript.h"
#include "client/shop/summon/SummonCard_ContinueDrawing.h"
#include "client/shop/summon/SummonScript.h"
#include "client/shop/summon/SummonSelectScript.h"
#include "client/social/MailScript.h"
#include "engine/sound/Sound.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Widget.h"
#include "tests/client/emulation/RealScreen.h"

namespace game {

struct SummonTest : RealScreen {
    Object* shop = nullptr;

    SummonTest() {
        player.charInfo->clear();
        player.userinfo->heroSlotBuyCount = 50;
        player.userinfo->MileagePoint = 0;
        TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_ShopFrom, OpenPageType::SUMMON});
        for (int tries = 0; tries < 4; tries++) { // closes today's offers, which open over the shop
            wait(1);
            for (Object* object : activeObjects())
                if (object->component<PackagePurchaseScript>() || object->component<AttendancePackageScript>()) {
                    object->destroyNow();
                    break;
                }
        }
        shop = lobby().CrystalShopPanelScript.get();
    }
    template <class T>
    static T* shown() {
        for (Object* object : activeObjects())
            if (T* component = object->component<T>()) return component;
        return nullptr;
    }
    int heroes() const { return static_cast<int>(player.charInfo->size()); }
    void press(const char* offer, const char* button) { tap(*shop->find(offer)->find(button)); }
    static void pressBackKey() {
        for (bool down : {true, false}) {
            Input::feedKey(Key::Back, down);
            wait(0.5);
        }
    }
};

// If the player presses the button again before the server has answered, he must pay only once.
TEST_F(SummonTest, TakesEachPriceOnce) {
    const struct {
        const char *offer, *button;
        REWARD_TYPE currency;
        int price, heroes;
    } cases[] = {{"Letters", "One", REWARD_TYPE::NORMAL_SCROLL, 1, 1},
                 {"Letters", "Ten", REWARD_TYPE::NORMAL_SCROLL, 10, 10},
                 {"Rare", "One", REWARD_TYPE::RARE_SCROLL, 1, 1},
                 {"Rare", "Eleven", REWARD_TYPE::CASH, 700, 11},
                 {"Friends", "Hero", REWARD_TYPE::FRIENDSHIP, 300, 1}};
    for (auto& each : cases) {
        const int had = owned(player, each.currency), before = heroes();
        press(each.offer, each.button);
        shop->find(each.offer)->find(each.button)->send("OnClick");
        wait(3);
        EXPECT_EQ(owned(player, each.currency), had - each.price) << each.offer << " " << each.button;
        EXPECT_EQ(heroes(), before + each.heroes) << each.offer << " " << each.button;
        if (auto* cards = shown<ElevenSummonScript>()) cards->object().destroyNow();
        if (auto* entrance = shown<CriticalSummonScript>()) entrance->object().destroyNow();
        if (auto* card = shown<SummonCardScript>()) card->object().destroyNow();
        wait(0.1);
    }
}

TEST_F(SummonTest, CountsSealedInvitationsUnlessCrystalsStandBesideTheNumber) {
    SummonScript& page = *shop->below<SummonScript>();
    Object &letter = World::make("Letter"), &crystals = World::make("Crystals");
    const auto shows = [&](int invitations) {
        player.userSummonResourceInformation->rare_scroll = invitations;
        wait(0.1);
        return page.rareHeroScrollAmount->text;
    };
    EXPECT_EQ(shows(0), "0");
    page.rareCardIcon = letter;
    page.rareCashIcon = crystals;
    EXPECT_EQ(shows(0), "70");
    EXPECT_TRUE(crystals.isShown() && !letter.isShown());
    EXPECT_EQ(shows(2), "2");
    EXPECT_TRUE(letter.isShown() && !crystals.isShown());
}

TEST_F(SummonTest, AnnouncesTheEventsOfANewWeekWhileItIsOpen) {
    const Guard clock([] { DateTime::setClock({}); });
    DateTime::setClock(DateTime(2026, 12, 27, 23, 59, 50)); // a Sunday; a new week begins in ten seconds
    device.run(player.shop().GetUserSummonResourceInformation());
    DateTime::setClock(DateTime(2026, 12, 28, 0, 0, 5));
    wait(2);
    EXPECT_EQ(player.userSummonEventInformation->particularSummonEventStartDate, DateTime(2027, 1, 1));
}

TEST_F(SummonTest, BringsAPromisedGuestByMoonlightOnWeekends) {
    const Guard clock([] { DateTime::setClock({}); });
    Object& card = *shop->find("Moonlight", Hidden::Include);
    const struct {
        DateTime now;
        std::optional<TimeSpan> left;
    } cases[] = {{{2026, 12, 24, 23, 59, 59}, {}}, // a Thursday; the event lasts from Friday to Sunday
                 {{2026, 12, 25}, TimeSpan::days(3)},
                 {{2026, 12, 27, 22}, TimeSpan::hours(2)},
                 {{2026, 12, 28}, {}},
                 {{2027, 1, 2, 12}, TimeSpan::hours(36)}};
    for (auto& [now, left] : cases) {
        DateTime::setClock(now);
        device.run(player.shop().GetUserSummonResourceInformation());
        wait(0.1);
        EXPECT_EQ(card.isActive(), left.has_value()) << now.text();
        if (left)
            EXPECT_EQ(card.find("Stock")->component<Label>()->text,
                      UtilFunctions::MakeRemainTimeStr(*left - TimeSpan::seconds(1)));
    }
    wait(1); // the clock has reached a new day, so the shop loads again
    const int crystals = player.userinfo->cash;
    press("Moonlight", "Eleven");
    wait(3);
    EXPECT_EQ(player.userinfo->cash, crystals - 700);
    auto* cards = shown<ElevenSummonScript>();
    ASSERT_TRUE(cards && cards->heroes.size() == 11);
    EXPECT_GE(cards->heroes.back()->star_rate, 4);
}

TEST_F(SummonTest, AsksForCrystalsWhenTheLettersAreUsedUp) {
    player.userSummonResourceInformation->rare_scroll = 1;
    const int crystals = player.userinfo->cash;
    press("Rare", "One");
    wait(3);
    auto* again = shown<SummonCard_ContinueDrawing>();
    for (int tries = 0; !again && tries < 20; tries++) { // the entrance animation of a rare hero takes longer
        wait(0.5);
        again = shown<SummonCard_ContinueDrawing>();
    }
    ASSERT_TRUE(again);
    again->OnButton();
    wait(3);
    EXPECT_EQ(player.userSummonResourceInformation->rare_scroll, 0);
    EXPECT_EQ(player.userinfo->cash, crystals); // the second press has cost no crystals
    EXPECT_EQ(heroes(), 1);
}

TEST_F(SummonTest, AsksOnceBeforeItGoesOnForCrystals) {
    player.userSummonResourceInformation->rare_scroll = 2;
    const int crystals = player.userinfo->cash;
    const auto goOn = [&] {
        for (int tries = 0; tries < 40 && !shown<SummonCard_ContinueDrawing>(); tries++) wait(0.5);
        ASSERT_TRUE(shown<SummonCard_ContinueDrawing>());
        wait(3);
        shown<SummonCard_ContinueDrawing>()->OnButton();
        wait(3);
    };
    press("Rare", "One");
    wait(3);
    goOn();
    const auto* card = shown<SummonCardScript>();
    EXPECT_EQ(card ? card->cameBy : shown<CriticalSummonScript>()->cameBy, SUMMON_TYPE::RARE_SCROLL)
        << "the chat would say that this hero cost crystals";
    boxes.shown.clear();
    boxes.confirms = [](auto&) { return false; };
    goOn();
    EXPECT_EQ(player.userinfo->cash, crystals);
    boxes.confirms = [](auto&) { return true; };
    for (const int paid : {70, 140}) {
        goOn();
        EXPECT_EQ(player.userinfo->cash, crystals - paid);
    }
    EXPECT_EQ(boxes.shown.size(), 2);
}

TEST_F(SummonTest, LetsANewFaceIntroduceItself) {
    for (const bool isKnown : {false, true}) {
        auto& card = *clone(*loadTemplate("screens/shop/SummonCard"), *root).component<SummonCardScript>();
        card.Initialize({{player.CreateHero(1100, 2)}, SUMMON_TYPE::NORMAL_SCROLL});
        auto* entrance = shown<CriticalSummonScript>();
        EXPECT_EQ(entrance != nullptr, !isKnown);
        if (entrance) entrance->Close();
        World::run(2);
    }
}

TEST_F(SummonTest, ImpatientTouchesShowANewGuestBeforeTheyEndHisEntrance) {
    auto& card = *clone(*loadTemplate("screens/shop/SummonCard"), *root).component<SummonCardScript>();
    card.Initialize({{player.CreateHero(1100, 2)}, SUMMON_TYPE::FRIEND_SCROLL});
    wait(2);
    const Vector2 middle =
        Touches::screenRect(*shown<CriticalSummonScript>()->object().find("Touch")->component<Widget>()).centre();
    for (const bool isOver : {false, false, true}) { // each touch skips to the next part: light, name, end
        Input::tap(middle);
        wait(0.6);
        EXPECT_EQ(shown<CriticalSummonScript>() == nullptr, isOver);
    }
}

TEST_F(SummonTest, SaysThatTheNextGuestCostsCrystals) {
    player.CreateHero(1100, 2); // the player knows this hero already, so the entrance animation is left out
    auto& card =
        *clone(*loadTemplate("screens/shop/SummonCard"), *UtilFunctions::GetUIRoot()).component<SummonCardScript>();
    card.object().show();
    for (auto [type, text] : {std::pair(SUMMON_TYPE::RARE_SCROLL, "Text_Invite_OnceMore"),
                              std::pair(SUMMON_TYPE::CRYSTAL_SCROLL, "Text_Invite_ForCrystals")}) {
        card.Initialize({{player.CreateHero(1100, 2)}, type});
        wait(0.1);
        EXPECT_EQ(card.ContinueDrawingScript->price->caption->text, text);
    }
}

TEST_F(SummonTest, ImpatientClicksInviteNobodyElse) {
    player.CreateHero(1100, 2); // the player knows this hero already, so the entrance animation is left out
    auto& card =
        *clone(*loadTemplate("screens/shop/SummonCard"), *UtilFunctions::GetUIRoot()).component<SummonCardScript>();
    card.object().show();
    card.Initialize({{player.CreateHero(1100, 2)}, SUMMON_TYPE::NORMAL_SCROLL});
    wait(0.1);
    Object& again = card.ContinueDrawingScript->button->object();
    const int letters = owned(player, REWARD_TYPE::NORMAL_SCROLL);
    for (int clicksAfter = 0; clicksAfter < 2;) { // clicks after the hero has appeared
        Input::tap(Touches::screenRect(*again.component<Widget>()).centre());
        wait(0.15);
        clicksAfter += card.FrontCard->isShown();
    }
    wait(3);
    EXPECT_EQ(owned(player, REWARD_TYPE::NORMAL_SCROLL), letters);
    tap(again);
    wait(3);
    EXPECT_EQ(owned(player, REWARD_TYPE::NORMAL_SCROLL), letters - 1);
}

TEST_F(SummonTest, OpensAllLettersAndSellsWhomThePlayerPicks) {
    SoundCapture sounds;
    auto heard = [&](const char* kind) {
        return std::ranges::count_if(sounds.played,
                                     [&](auto& sound) { return sound.clip.find(kind) != sound.clip.npos; });
    };
    press("Rare", "Eleven");
    wait(3);
    EXPECT_EQ(heard("/Letter"), 11);
    auto* cards = shown<ElevenSummonScript>();
    ASSERT_TRUE(cards);
    const Object* behind = shop->find("Rare")->find("Eleven");
    const Object* touched = Touches::at(Touches::screenRect(*behind->component<Widget>()).centre());
    EXPECT_TRUE(touched && touched->isBelow(cards->object())) << (touched ? touched->path() : "nothing");
    cards->OnOpenAll();
    for (int second = 0; second < 120 && !cards->ButtonClose->isShown(); second++) {
        if (auto* entrance = shown<CriticalSummonScript>()) entrance->OnSkip();
        wait(0.5);
    }
    ASSERT_TRUE(cards->ButtonClose->isShown()) << device.complaints();
    EXPECT_EQ(heard("/Opened"), 11);
    const std::vector picked{cards->heroes[0], cards->heroes[10]};
    for (size_t index : {0, 3, 10, 3}) { // card 3 is touched twice, so its hero is not sold
        tap(*cards->cards[index]);
        wait(0.2);
    }
    std::string question, result;
    SummonCardScript::MakeSellConfirmString(picked, question, result);
    const int gold = player.userinfo->gold;
    boxes.shown.clear();
    tap(*cards->ButtonSell);
    wait(4);
    EXPECT_EQ(heroes(), 9);
    EXPECT_GT(player.userinfo->gold, gold);
    ASSERT_FALSE(boxes.shown.empty());
    EXPECT_EQ(boxes.shown.back().text, result);
    EXPECT_FALSE(shown<ElevenSummonScript>());
}

// A dumpling gives no soul stones, so the player would lose it for nothing.
TEST_F(SummonTest, KeepsDumplingsWhileOthersBecomeSoulStones) {
    const auto guest = player.CreateHero(1100, 1), dumpling = player.CreateHero(dumplingNumber, 1);
    auto& cards = *clone(*loadTemplate("screens/shop/ElevenSummon"), *root).component<ElevenSummonScript>();
    cards.object().show();
    cards.Initialize({{guest, dumpling}, SUMMON_TYPE::NORMAL_SCROLL_10});
    wait(3);
    cards.OnOpenAll();
    wait(3);
    const int gold = player.userinfo->gold;
    tap(*cards.ButtonSelectAll);
    tap(*cards.ButtonSoulExtraction);
    wait(4);
    EXPECT_FALSE(player.charInfo->contains(guest->id)) << device.complaints();
    EXPECT_TRUE(player.charInfo->contains(dumpling->id));
    EXPECT_EQ(player.userinfo->gold, gold - soulYieldOf({guest}).gold);
}

// A beginner must not give away a hero for soul stones, which are useless until the workshop opens.
TEST_F(SummonTest, GivesNoSoulStonesBeforeTheWorkshopIsOpen) {
    const auto guest = player.CreateHero(1100, 1);
    const auto stage = player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 4, DUNGEON_DIFFICULTY::EASY);
    for (const bool isOpen : {false, true}) {
        stage->clear = isOpen;
        EXPECT_EQ(device.ask(agreeTo(Farewell::SoulStones, {guest})), isOpen);
    }
}

TEST_F(SummonTest, TellsAboutANewHero) {
    player.CreateHero(1100, 2); // the player knows this hero already, so the entrance animation is left out
    auto& card = *clone(*loadTemplate("screens/shop/SummonCard"), *root).component<SummonCardScript>();
    card.object().show();
    card.Initialize({{player.CreateCharacter(1100, 1, 3)}, SUMMON_TYPE::NORMAL_SCROLL});
    wait(0.5);
    pressBackKey(); // ignored while the card lies face down
    EXPECT_TRUE(shop->isActive() && card.object().isActive());
    wait(3);
    tap(card.heroSlotCard->object());
    EXPECT_TRUE(shown<CommonHeroPopup>());
    pressBackKey();
    EXPECT_FALSE(shown<CommonHeroPopup>());
    pressBackKey();
    EXPECT_TRUE(shop->isActive() && !card.object().isActive());
}

TEST_F(SummonTest, KeepsTheShopOpenBehindTheLetters) {
    press("Rare", "Eleven");
    wait(3);
    auto* cards = shown<ElevenSummonScript>();
    ASSERT_TRUE(cards);
    pressBackKey();
    EXPECT_TRUE(shop->isActive());
    ASSERT_TRUE(shown<ElevenSummonScript>());
    cards->OnOpenAll();
    for (int second = 0; second < 120 && !cards->ButtonClose->isShown(); second++) {
        if (auto* entrance = shown<CriticalSummonScript>()) entrance->OnSkip();
        wait(0.5);
    }
    const Vector2 card = Touches::screenRect(*cards->cards[0]->component<Widget>()).centre();
    for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        Input::feedTouch(0, phase, card);
        wait(0.7);
    }
    auto* sheet = shown<CommonHeroPopup>();
    ASSERT_TRUE(sheet);
    tap(*sheet->object().find("Close"));
    pressBackKey();
    EXPECT_FALSE(shown<ElevenSummonScript>());
    EXPECT_TRUE(shop->isActive());
}

// The shop for soul stones has a summon page that is never shown. This page must still show the new hero's card.
TEST_F(SummonTest, ShowsWhomSoulStonesBring) {
    player.userSummonResourceInformation->soul_stones.assign(5, 500);
    Object& stones = clone(*loadTemplate("screens/shop/SoulStoneShop"), *root);
    stones.show();
    auto& purchase = *stones.below<SoulStoneShopBuyPopUp>(Hidden::Include);
    purchase.object().show();
    purchase.Initialize(GameDataTable::Instance().FindProductByProductType(PRODUCT_TYPE::SOULSTONE_SCROLL_1).front());
    purchase.OnBuy();
    wait(3);
    EXPECT_EQ(heroes(), 1);
    EXPECT_TRUE(shown<SummonCardScript>() || shown<CriticalSummonScript>());
}

// The chosen hero must stay chosen when the player opens another list.
TEST_F(SummonTest, LetsThePlayerChooseFromAllLists) {
    const auto scroll = make<RewardInfo>(RewardInfo{REWARD_TYPE::SELECT_SCROLL, "4", "2"});
    const auto mail = UserDataManagerStandalone::CreateMail("", "", std::vector{scroll});
    player.mailInfos->set(mail->id, mail);
    Object& letter = clone(*loadTemplate("screens/shop/SummonSelectScript"), *root);
    letter.show();
    auto& choice = *letter.component<SummonSelectScript>();
    choice.Initialize(mail);
    wait(0.1);
    auto* guest = choice.heroBase->object().parent()->below<HeroSlot>();
    ASSERT_TRUE(guest);
    choice.OnSelectHero(guest);
    choice.Refresh(JOB_TYPE::Healer);
    choice.OnSummonHero();
    wait(3);
    EXPECT_EQ(heroes(), 1) << device.complaints();
}

// The best gift for frequent summons is a mail in which the player chooses a hero.
TEST_F(SummonTest, LetsARegularGuestChooseAHero) {
    const auto scroll = [&]() -> Shared<MailInformation> {
        for (auto& [id, mail] : *player.mailInfos)
            if (mail->rewards->front()->reward == REWARD_TYPE::SELECT_SCROLL) return mail;
        return nullptr;
    };
    player.mailInfos->clear();
    for (int tries = 0; tries < 100 && !scroll(); tries++) { // the gifts are random
        player.userinfo->MileagePoint = Constants::USER_MILEAGEMAX;
        device.run(player.shop().MileageGoodGet());
    }
    ASSERT_TRUE(scroll());
    const auto mail = scroll();
    player.mailInfos->clear();
    player.mailInfos->set(mail->id, mail);
    const int crystals = player.userinfo->cash;
    shop->component<CrystalShopScript>()->CloseToPreviousCondition();
    wait(1);
    auto& letters = open<MailScript>("MailPanel");
    wait(1);
    tap(*letters.rows->rowAt(0)->find("Take"));
    wait(1);
    auto* choice = shown<SummonSelectScript>();
    ASSERT_TRUE(choice) << device.complaints();
    tap(choice->heroBase->object().parent()->below<HeroSlot>()->object());
    for (const char* button : {"Summon", "Ok"}) {
        tap(*choice->object().find(button));
        wait(1);
    }
    wait(2);
    EXPECT_EQ(heroes(), 1);
    EXPECT_EQ(player.userinfo->cash, crystals + 500);
}

TEST_F(SummonTest, BringsTheHeroAlthoughTheShopCloses) {
    const int letters = player.userSummonResourceInformation->normal_scroll;
    press("Letters", "One");
    wait(0.05);
    shop->component<CrystalShopScript>()->CloseToPreviousCondition();
    wait(3);
    const bool isPaid = player.userSummonResourceInformation->normal_scroll == letters - 1;
    EXPECT_EQ(heroes(), isPaid ? 1 : 0);
}

} // namespace game
