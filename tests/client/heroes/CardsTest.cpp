#include "client/data/Monsters.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroLevelupSlot.h"
#include "client/heroes/HeroPopupInfo.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/SkillInfoScript.h"
#include "client/heroes/SkillSlot.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "engine/base/Log.h"
#include "engine/store/Content.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Stars.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// Replaces the pop-up about a hero, and remembers what the pop-up would show.
class PopupProbe : public Component {
public:
    static inline HeroPopupInfo last;
    void Initialize(const HeroPopupInfo& info) { last = info; }
};
REGISTER(PopupProbe, Component) { OPERATIONS(Initialize); }

// Tests the card that shows a hero in lists, with the theme's template and the heroes of TestHeroes.
struct Cards : FromTemplate {
    void SetUp() override {
        FromTemplate::SetUp();
        content::add(folder);
        root->setTag("UIRoot");
        tables.load();
        tables.texts["hero_exp_table"] =
            "level,star_rate_1,star_rate_2,star_rate_3,star_rate_4,star_rate_5,star_rate_6\n1,9,100,9,9,9,9\n"
            "2,9,200,9,9,9,9\n3,9,300,9,9,9,9\n";
        GameDataTable::Instance().Initialize_HeroExpTable();
        player.charInfo = make<OrderedMap<int64_t, Shared<CharacterInformation>>>();
        DateTime::setClock(DateTime(2024, 5, 1, 12));
        card = build("[HeroSlot]  use=cards/HeroSlot\n").component<HeroSlot>();
    }
    void TearDown() override {
        DateTime::setClock({});
        content::remove(folder);
        FromTemplate::TearDown();
        PopupProbe::last = {};
    }
    template <class Hero = CharacterInformation>
    Shared<Hero> hero(int vnum, int star, int64_t id = 0) {
        auto hero = make<Hero>();
        hero->id = id;
        hero->vnum = vnum;
        hero->star_rate = star;
        return hero;
    }
    std::string stars() const {
        Stars& row = *card->starSprite;
        return row.object().isShown() ? row.name + " " + std::to_string(row.count) : "";
    }
    bool isShown(std::string_view part) const { return card->object().find(part)->isShown(); }

    Shared<ContentFolder> folder = make<ContentFolder>("content");
    TestHeroes tables;
    LogCapture log;
    TestUserData& player = TestUserData::make();
    HeroSlot* card = nullptr;
};

} // namespace

TEST_F(Cards, ShowStarsAndLevel) {
    struct {
        int vnum, star;
        bool forced;
        const char* stars;
    } cases[] = {{1200, 3, false, "star 3"},         {1201, 3, false, "star.awakened 3"},
                 {1202, 2, false, "star.radiant 2"}, {1203, 6, false, "star.radiant 6"},
                 {1200, 3, true, "star.radiant 3"},  {1200, 1, false, "star 1"}};
    for (auto& given : cases) {
        if (given.forced) card->SetForceAwaken(true);
        card->Initialize(hero(given.vnum, given.star));
        EXPECT_EQ(stars(), given.stars) << given.vnum;
    }
    EXPECT_EQ(card->level->text, "1");
    card->SetLevel(30); // the highest level with one star
    EXPECT_EQ(card->level->text, "MAX");
}

TEST_F(Cards, KeepMarksUntilTheirHeroChanges) {
    auto mira = hero(1200, 3, 7);
    card->Initialize(mira);
    card->SetLock(true);
    card->SetDisable(true);
    card->SetBanned(true);
    card->SetJoin(true);
    card->ShowSelectMarker(true);
    card->Initialize(mira);
    for (const char* mark : {"Locked", "Veil", "Banned", "Joined", "Chosen"}) EXPECT_TRUE(isShown(mark)) << mark;
    EXPECT_EQ(card->object().component<Widget>()->touchable, false);

    mira->level++;
    card->Initialize(mira);
    EXPECT_EQ(card->level->text, "2");
    for (const char* mark : {"Locked", "Veil", "Banned", "Joined", "Chosen"}) EXPECT_FALSE(isShown(mark)) << mark;
    tap(card->object());

    card->SetEmpty();
    EXPECT_TRUE(card->isEmpty());
    EXPECT_FALSE(isShown("Face"));
    EXPECT_EQ(stars(), "");
}

TEST_F(Cards, KnowTheHeroBehindThem) {
    auto copy = hero(1200, 3, 7), grown = hero(1200, 3, 7);
    player.charInfo->add(7, grown);
    card->Initialize(copy);
    EXPECT_EQ(card->GetCharacterInformation(), grown);
    card->Initialize(1200, 1, 3, true, true); // a friend's hero of the same kind
    EXPECT_EQ(card->GetCharacterInformation(), card->currentInfo);

    auto lender = make<FriendInformation>();
    lender->pzguid = 5;
    lender->leaderInfo = hero<CharacterInformationFriend>(1200, 3, 7);
    card->Initialize(Shared<FriendInformation>(lender));
    // The card must return the lent hero, although one of the player's own heroes has the same ID.
    EXPECT_EQ(card->GetCharacterInformation(), lender->leaderInfo);
    player.friendInfos = make<OrderedMap<int64_t, Shared<FriendInformation>>>();
    player.friendInfos->add(5, lender);
    EXPECT_EQ(card->GetCharacterInformation(), lender->leaderInfo);

    card->Initialize_OtherUserHero(copy);
    EXPECT_EQ(card->GetCharacterInformation(), copy);
}

TEST_F(Cards, TellWhenALentHeroIsBack) {
    Localization::merge("key,English\nText_FriendUseRemainTime,{0}:{1:D2}\n");
    Object& more = build("[Lender]\n  [Name] : Label\n  [Rest] : Label\n");
    card->friendName = more.find("Name")->component<Label>();
    card->friendUseRemainTime = more.find("Rest")->component<Label>();
    auto lender = make<FriendInformation>();
    lender->name = "[b]Ann";
    lender->leaderInfo = hero<CharacterInformationFriend>(1200, 3, 7);
    lender->nextFriendUsableDate = DateTime(2024, 5, 2, 14, 5);
    card->Initialize(Shared<FriendInformation>(lender));
    EXPECT_EQ(card->friendUseRemainTime->text, "26:05");
    DateTime::setClock(DateTime(2024, 5, 2, 14, 5));
    frame();
    EXPECT_FALSE(more.find("Rest")->isShown());

    auto member = make<GuildMemberInformation>();
    member->leaderInfo = hero<CharacterInformationFriend>(1200, 3, 8);
    member->nextFriendUsableDate = DateTime(2024, 5, 3);
    card->Initialize(Shared<FriendInformation>(member));
    EXPECT_FALSE(card->IS_FRIEND());
    EXPECT_TRUE(isShown("Veil"));
    card->SetAlwaysAvailUseForGuild(true);
    frame();
    EXPECT_FALSE(isShown("Veil"));
}

TEST_F(Cards, OpenAPopupAboutTheirHero) {
    Object& popup = build("[HeroPopup]  hidden : PopupProbe\n");
    card->heroPopupPrefab = popup;

    auto boss = make<SMonsterInfo>();
    boss->monsterType = MonsterType::Boss;
    boss->statInfo = GameDataTable::Instance().GetCharacterInfo(3, 1500, 1, true);
    card->InitializeMob(boss, true);
    EXPECT_EQ(stars(), "star.radiant 3");
    card->OpenInfo();
    EXPECT_EQ(PopupProbe::last.mob, boss);

    // When the card then shows a hero, nothing may remain of the boss.
    card->Initialize(hero(1200, 3, 7));
    EXPECT_EQ(stars(), "star 3");
    card->OpenInfo();
    EXPECT_EQ(PopupProbe::last.mob, nullptr);
    EXPECT_TRUE(PopupProbe::last.bShowSkill);

    // The equipment of a lent hero comes from the server.
    auto lender = make<FriendInformation>();
    lender->leaderInfo = hero<CharacterInformationFriend>(1200, 3, 9);
    card->Initialize(Shared<FriendInformation>(lender));
    auto dressed = hero(1200, 3, 9);
    player.answers("GetFriendLeaderInfo", dressed, make<OrderedMap<int64_t, Shared<NewItemInformation>>>(),
                   make<OrderedMap<int64_t, Shared<RuneInformation>>>());
    card->OpenInfo();
    frame();
    frame();
    EXPECT_EQ(PopupProbe::last.hero, dressed);
    EXPECT_TRUE(dressed->ITEMS);
}

// ---- Growth and skills ----

TEST_F(Cards, CountUpExperience) {
    Object& bar = build(
        "[Growth] : HeroLevelupSlot expGauge=Bar PluseExp=Gain levelObject=Up\n"
        "  [Bar] : Sprite\n  [Gain] : Label\n  [Up]\n");
    auto& growth = *bar.component<HeroLevelupSlot>();
    growth.targetHeroSlot = card;
    card->Initialize(hero(1200, 2, 7)); // two stars: levels 1 to 10; level 1 needs 100 experience

    struct {
        int level, exp, gained;
        const char* shown;
        float fill;
    } cases[] = {{1, 50, 50, "2", 0}, {1, 50, 150, "2", 0.5f}, {9, 0, 5000, "MAX", 0}};
    for (auto& given : cases) {
        card->level->text = "";
        growth.Initialize(2, given.level, given.exp, given.gained, 0);
        growth.Play();
        EXPECT_FALSE(growth.COMPLETED());
        run(2);
        EXPECT_TRUE(growth.COMPLETED());
        EXPECT_EQ(growth.PluseExp->text, "+ " + std::to_string(given.gained));
        EXPECT_EQ(card->level->text, given.shown);
        EXPECT_TRUE(bar.find("Up")->isShown());
        EXPECT_NEAR(growth.expGauge->fill, given.fill, 0.001);
    }
    // The bar does not grow at the last level, nor after a raid, which brings no experience.
    for (auto [level, gained] : {std::pair(10, 70), std::pair(1, 0)}) {
        growth.Initialize(2, level, 0, gained, 0);
        growth.Play();
        EXPECT_TRUE(growth.COMPLETED());
        EXPECT_FALSE(bar.find("Gain")->isShown());
    }
}

TEST_F(Cards, ShowSkills) {
    Object& object = build(
        "[Skill] : SkillSlot levelLabel=Number skillLevelExplantionGrid=Lines levelDescObject=Line\n"
        "  [Number] : Label\n"
        "  [Lines] : Grid\n"
        "    [Line]\n"
        "      [Level] : Label color=102030\n"
        "      [Desc] : Label\n");
    auto& slot = *object.component<SkillSlot>();
    auto skill = make<CSkillDesc>();
    skill->id = 1200;
    skill->SkillType = CSkillDesc::ESkillType::Active;
    skill->SkillName = "Skill_H001200_00";

    // One letter for each line's colour: (w)hite, (y)ellow or (d)ark.
    struct {
        int level, byRune, limit;
        const char *text, *lines;
    } cases[] = {{4, 6, 5, "[FF0000]5[-]/5", "wwwy"},
                 {5, 8, 5, "5/5", "wwww"},
                 {3, 3, 8, "3/8", "wwddddd"},
                 {1, 1, 1, "", ""}};
    for (auto& given : cases) {
        slot.Initialize({skill, given.level, given.byRune, given.limit});
        EXPECT_EQ(slot.levelLabel->object().isShown() ? slot.levelLabel->text : "", given.text);
        std::string lines;
        for (Object* line : shownChildren(*object.find("Lines"), GridOrder::AsGiven)) {
            const Color color = line->find("Level")->component<Label>()->color;
            lines += color == Color() ? 'w' : color.r > 0.9f ? 'y' : 'd';
        }
        EXPECT_EQ(lines, given.lines);
    }
}

TEST_F(Cards, TellAboutASkillAtTheFinger) {
    Input::feedButton(true);
    frame();
    Object& panel = build("[SkillInfoPanel]  use=SkillInfoPanel\n");
    auto skill = make<CSkillDesc>();
    skill->SkillName = "Skill_H001200_00";
    struct {
        Vector2 finger, frame; // in units of the screen; the frame is 440 by 170
    } cases[] = {{{0, 0}, {0, 85}}, {{-400, 0}, {-180, 85}}, {{0, 300}, {0, 215}}};
    for (auto& given : cases) {
        Input::feedPointer(pixel(given.finger));
        frame();
        panel.component<SkillInfoScript>()->Open({skill, 1});
        const Vector3 place = panel.find("Frame")->transform().localPosition();
        EXPECT_NEAR(place.x, given.frame.x, 0.1);
        EXPECT_NEAR(place.y, given.frame.y, 0.1);
    }
    Ref<Object> shown = panel;
    run(20);
    EXPECT_TRUE(shown) << "while the player still reads";
    Input::feedButton(false);
    run(4.8);
    EXPECT_TRUE(shown);
    run(0.2);
    EXPECT_FALSE(shown);
}
