/*
 * Tests a pop-up with the stats and skills of a hero or monster, and another that sells places for
 * heroes. The first is filled several times with different data, so each Initialize has to replace
 * what the one before has shown. The second is driven by taps through a refusal, a cancellation, a
 * failed purchase and a successful one, in this order, since the player's gold and purchases carry
 * over. Message boxes and requests are recorded, which shows what each attempt has led to.
 */
#include "client/data/Monsters.h"
#include "client/data/Shop.h"
#include "client/data/Skills.h"
#include "client/heroes/CommonHeroPopup.h"
#include "client/heroes/ImmuneInfoPopupScript.h"
#include "client/heroes/ImmuneInfoPopupSlotScript.h"
#include "client/heroes/LockSlotScript.h"
#include "client/heroes/SkillSlot.h"
#include "client/heroes/SlotExtendPopupScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/ui/InfoPopup.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// Each test starts with a player without heroes. The content folder is added before the tables are
// loaded and removed at the end.
struct Popups : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        root->setTag("UIRoot");
        tables.load();
        player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
    }
    void TearDown() override {
        content::remove(folder);
        FromTemplate::TearDown();
    }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    TestHeroes tables;
    TestUserData& player = TestUserData::make();
};

} // namespace

TEST_F(Popups, TellTheStatsOfAHero) {
    auto& popup = *InfoPopup::Open(loadTemplate("boxes/HeroPopup"))->component<CommonHeroPopup>();
    auto hero = make<CharacterInformation>();
    hero->vnum = 1200;
    hero->star_rate = 3;
    hero->level = 1;
    popup.Initialize(HeroPopupInfo{.hero = hero});
    auto stats = hero->STAT();
    EXPECT_EQ(popup.hp->text, format("{0:N0}", stats->HP));
    EXPECT_EQ(popup.atk->color, Color());

    EXPECT_FALSE(popup.ImmuneButton->isShown());

    auto boss = make<SMonsterInfo>();
    boss->monsterType = MonsterType::Boss;
    boss->statInfo = GameDataTable::Instance().GetCharacterInfo(3, 1500, 1, true);
    // 37.5 percent must be cut to 37 and not rounded to 38.
    boss->statInfo->CriRate = 0.375f;
    boss->statInfo->DEF = 12'000;
    tables.texts["skill_data"] = "id,SkillType,SkillName\n1500,Active,Roll\n1500,Active,Stomp\n";
    GameDataTable::Instance().Initialize_SkillData();
    // Skills are counted from 1 in the order of the table, and usedSkillLevel holds the level at
    // the same index. Stomp goes into the first slot with level 3, without a gap for Roll.
    boss->usedSkills = {2}; // only the second skill, Stomp
    boss->usedSkillLevel = {3};
    popup.Initialize(HeroPopupInfo{.mob = boss, .bShowActiveSkillLevel = true});
    EXPECT_EQ(popup.critical->text, "37%");
    EXPECT_EQ(popup.def->text, "10,000"); // the maximum; the monster has 12,000
    EXPECT_EQ(popup.skillSlots[0]->skill().DESC->SkillName, "Stomp");
    EXPECT_EQ(popup.skillSlots[0]->skill().LEVEL, 3);
    frame();
    // The same pop-up now gets two skills after one, so its slots have to be laid out anew.
    boss->usedSkills = {1, 2};
    boss->usedSkillLevel = {1, 1};
    popup.Initialize(HeroPopupInfo{.mob = boss});
    frame();
    const auto place = [&](size_t skill) { return popup.skillSlots[skill]->transform().localPosition().x; };
    EXPECT_GT(place(1), place(0) + 100) << "the second skill lies over the first one";

    // The monster is immune to magic, for which there is no icon, and to effects that lower its attack.
    tap(*popup.ImmuneButton);
    auto* effects = popup.immuneInfoPopupScript->rows.get();
    EXPECT_EQ(effects->count(), 1);
    EXPECT_EQ(effects->rowAt(0)->component<ImmuneInfoPopupSlotScript>()->sprite->name, "Debuff_004");
    popup.immuneInfoPopupScript->OnClose();
    tap(*popup.object().find("Close"));
    // The object is looked up by name, as the reference popup must not be used once the pop-up is
    // gone.
    EXPECT_FALSE(findObject("HeroPopup(Clone)"));
}

TEST_F(Popups, SellPlacesForHeroes) {
    tables.texts["SlotsData"] = "id,Slot_type,OpenCounter,Sell_type,SellPrice,OpenSlot\n1,HERO,1,GOLD,50000,44\n";
    GameDataTable::Instance().Initialize_SlotsDataTable();
    Object& screen = build(
        "[Screen]\n  [Lock] : Widget width=50 height=50 : LockSlotScript\n"
        "  [SlotExtend]  use=boxes/SlotExtend\n");
    auto& lock = *screen.below<LockSlotScript>();
    // Hidden::Include lets the search find the pop-up while it is not shown.
    auto& popup = *screen.below<SlotExtendPopupScript>(Hidden::Include);
    lock.Initialize();
    BoxScript boxes;
    using State = SlotExtendPopupScript::POPUP_STATE;

    // One less than the price. The pop-up opens all the same, and only Ok leads to the refusal.
    player.userinfo->gold = 49999;
    lock.OnBuy();
    EXPECT_EQ(popup.CurrnetSlotLabel->text + " " + popup.OpenSlotLabel->text + " " + popup.SlotPriceLabel->text,
              "40 44 50,000");
    EXPECT_TRUE(popup.PriceGoldIcon->isShown());
    tap(*popup.QusetionObject->find("Ok"));
    run(0.5);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_Store_NotEnoughGOLD");
    EXPECT_FALSE(popup.object().isShown());

    player.userinfo->gold = 50000;
    lock.OnBuy();
    tap(*popup.QusetionObject->find("Cancel"));
    run(0.5);
    EXPECT_EQ(popup.state, State::Cancel);
    // Neither the cancelled attempt nor the one without enough gold has sent a request.
    EXPECT_TRUE(player.asked.empty());

    // No answer is set for BuySlots yet, so the purchase fails although the gold equals the price.
    lock.OnBuy();
    tap(*popup.QusetionObject->find("Ok"));
    run(0.5);
    EXPECT_EQ(boxes.shown.back().text, "Text_NotBought");
    EXPECT_FALSE(popup.object().isShown());

    player.answers("BuySlots", true);
    player.changes["BuySlots"] = [&] {
        player.userinfo->heroSlotBuyCount = 1;
        lock.object().hide(); // the list can hide this button during a purchase, which must still be completed
    };
    lock.OnBuy();
    tap(*popup.QusetionObject->find("Ok"));
    run(0.5);
    EXPECT_TRUE(popup.CompleteObject->isShown());
    // The old number is still shown beside the new one, although the purchase has already been
    // entered in the player's data.
    EXPECT_EQ(popup.Complete_CurrnetSlotLabel->text + " " + popup.Complete_OpenSlotLabel->text, "40 44");
    tap(*popup.CompleteObject->find("Ok"));
    EXPECT_FALSE(popup.object().isShown());

    lock.object().show();
    // The table has an offer for OpenCounter 1 only, and this one has been bought. The button was
    // hidden during the purchase, so it is shown again first.
    lock.OnBuy(); // no more slots are for sale
    EXPECT_FALSE(popup.object().isShown());
    // These are the failed purchase and the successful one; the last attempt adds none.
    EXPECT_EQ(player.asked.size(), 2u);
}
