// The examples of client/README.md, docs/screens.md and docs/skills.md, and the templates of all guides. The last test
// checks that every line of code there is compiled here.
#include <gtest/gtest.h>

#include <set>

#include "client/Hook.h"
#include "client/battle/PlayerController.h"
#include "client/battle/Skill.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/statuses/StatusKind.h"
#include "client/check/TableCheck.h"
#include "client/data/Currency.h"
#include "client/data/Enumerations.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Quests.h"
#include "client/data/RewardKind.h"
#include "client/data/UtilTexts.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/events/FestivalEventScript.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/RewardSlot.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/BattleKind.h"
#include "client/model/FeatureLock.h"
#include "client/model/Money.h"
#include "client/model/PlayerSession.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/net/Ask.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/SettingChoice.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/core/Task.h"
#include "engine/store/Files.h"
#include "engine/store/Packer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/check/ChangedContent.h"
#include "tests/client/emulation/RealScreen.h"

#pragma clang diagnostic ignored "-Wunused-variable"

namespace engine {
class Button;
class Label;
class RowList;
class Toggle;
} // namespace engine

namespace game {
struct QuestInformation;
namespace {

struct HeroPanel : Component {
    Ref<Label> name, gold;
    void Show(int vnum);
    Task<> Sell(int64_t id);
};
void HeroPanel::Show(int vnum) {
    auto hero = GameDataTable::Instance().GetHeroInfo(vnum);
    if (hero) setText(name, localized(hero->NAME()));
}

Task<> HeroPanel::Sell(int64_t id) {
    if (!co_await MessageBox::Confirm("Text_Inventory_HeroSell_Warning")) co_return;
    auto& player = user();
    co_await player.heroes().SellHero({id});
    setText(gold, UtilFunctions::GetMoneyUnit(player.userinfo->gold));
}

struct StoryMap {
    static bool IsOpen(int) { return true; }
};
struct Road {
    static inline Hook<bool(int stage)> isOpen{[](int) { return true; }};
};
static const bool answers = Road::isOpen.always(&StoryMap::IsOpen);

namespace way {
static const auto MENU = addMember<ECurrentMenu>("Garden");
static const auto QUEST = addMember<QUEST_SHORTCUT>("GARDEN");
static const auto LOCK = addMember<Tutorial::LOCK_CATEGORY>("GARDEN");
static const FeatureLock lock({.category = LOCK, .level = 12});
static bool hasFruit() { return true; }

static const LobbyWay garden({.open = "OpenGarden",
                              .show = "ShowGarden",
                              .close = "CloseGarden",
                              .back = "SwitchGardenToMap",
                              .panel = "Garden",
                              .menu = MENU,
                              .from = LobbyWay::Dungeons,
                              .lock = LOCK,
                              .shortcut = {QUEST, LOCK},
                              .badge = {&WorldMapScript::DungeonNotify, hasFruit},
                              .door = "caption=Text_Menu_Garden note=Text_Menu_Garden_Note picture=Doors/Garden"});
} // namespace way

namespace battle {
static const WORLD_TYPE MINE = addMember<WORLD_TYPE>("MINE");
static const PARTY_TYPE MINE_PARTY = addMember<PARTY_TYPE>("MINE");
static const ECurrentMenu MINE_MENU = addMember<ECurrentMenu>("Mine");
static UserDataManager::ActInfos stagesOfMine;
static const SessionState forgets(stagesOfMine);
static const EntryPrice SHARDS = {"MOON_SHARD"};
static const BattleKinds mine(
    {{.world = MINE, .party = MINE_PARTY, .menu = MINE_MENU, .price = &SHARDS, .progress = [](UserDataManager&) {
          return &stagesOfMine;
      }}});
} // namespace battle

namespace account {
struct Garden {
    static inline int ripe = 0, openTab = 0;
};
static const SessionState forgets(Garden::ripe, Garden::openTab);
} // namespace account

static const Currency shards({.name = "MOON_SHARD", .icon = "etc/event_item_00", .sprite = "ticket", .most = 500});
static std::set<int> frames;
static const RewardKind frame({.name = "FRAME",
                               .icon = "etc/crystal",
                               .amount = RewardAmount::One,
                               .give = [](UserDataManager&, const RewardInfo& reward) {
                                   frames.insert(toInt(reward.value0));
                               }});
[[maybe_unused]] Task<> money(UserDataManager& player) {
    const Price price = priceOf("MOON_SHARD", 30);
    if (const std::string why = whyNotPay(player, price); !why.empty()) co_await MessageBox::Tell(why);
}
[[maybe_unused]] void rewards(RewardSlot& slot, UserDataManager& player, const Shared<QuestInformation>& quest,
                              const Shared<RewardInformation>& answer) {
    std::vector<RewardInfo> rewards = quest->Rewards();
    slot.Initialize(rewards[0].reward, rewards[0].value0, rewards[0].value1);
    const std::string why = whyNotCarry(player, rewards);
    const std::vector<ReceivedReward> received = rewardsIn(*answer);
}

struct CulvertInfoResult : DefaultResult {
    Shared<CulvertInfo> info = blank;
};
RECORD_FROM(CulvertInfoResult, DefaultResult) { FIELDS(info); }
#define REQUEST(...) __VA_ARGS__
struct NetworkWorldRequests : UserDataManagerNetwork {
    REQUEST(Request<bool> CulvertReset(Callback<bool> response = {}));
};
#undef REQUEST
struct EmulatedWorldRequests : UserDataManagerStandalone {
    Request<bool> CulvertReset(Callback<bool> response);
};
Request<bool> NetworkWorldRequests::CulvertReset(Callback<bool> response) {
    auto answer = co_await Ask<CulvertInfoResult>(NetworkForm("culvert/requestCulvertReset"));
    if (!answer->r) co_return ShowRefused(*answer);
    response(true);
}
Request<bool> EmulatedWorldRequests::CulvertReset(Callback<bool> response) {
    co_await WaitForRandom();
    response(pay(*this, {{REWARD_TYPE::CASH, Constants::CULVERT_RESET_PRICE}}));
}
[[maybe_unused]] Task<> ask(UserDataManager& player, std::string name, int64_t target, int64_t material) {
    const bool accepted = co_await player.account().SetNickname(name);
    auto [done, hero] = co_await player.heroes().TranscendenceHero(target, material);
    player.start(player.account().UpdateInfo());
}

// ---- docs/screens.md ----

class QuestRow;
class QuestScreen : public Component {
public:
    Ref<RowList> rows;
    Ref<Label> title;
    Ref<Button> go;

    void Initialize();
    void OnQuest(QuestRow* row);
    void OnTab(Toggle* tab);
    Task<> Receive();
    void OnClose();
    void OnTopAgain() { ShowQuests(); }

private:
    void ShowQuests();
    void ShowSelected();

    Shared<QuestInformation> selected;
    QUEST_CATEGORY category = QUEST_CATEGORY::DAILY;
    bool isReceiving = false;
};

class QuestRow : public Component {
public:
    Ref<Label> name;
    Ref<Object> done;
    Shared<QuestInformation> quest;

    void Initialize(const Shared<QuestInformation>& entry);
};

void QuestScreen::Initialize() { ShowQuests(); }

void QuestScreen::ShowSelected() {
    const auto row = selected ? selected->proto() : nullptr;
    setText(title, row ? localized(row->NameDesc()) : "");
    setEnabled(go, selected && selected->status == QUEST_STATUS::COMPLETED);
}

void QuestRow::Initialize(const Shared<QuestInformation>& entry) {
    quest = entry;
    const auto row = quest->proto();
    setText(name, row ? localized(row->NameDesc()) : "");
    setShown(done, quest->status == QUEST_STATUS::FINISH);
}
REGISTER(QuestRow, Component) {
    FIELDS(name, done);
    OPERATIONS(Initialize);
}

void QuestScreen::ShowQuests() {
    rows->show<QuestRow>(user().QuestsOf(category));
    ShowSelected();
}

void QuestScreen::OnQuest(QuestRow* row) {
    selected = row->quest;
    ShowSelected();
}

void QuestScreen::OnTab(Toggle* tab) {
    if (!tab->isOn()) return;
    category = toEnum<QUEST_CATEGORY>(tab->object().name());
    ShowQuests();
}

REGISTER(QuestScreen, Component) {
    FIELDS(rows, title, go);
    OPERATIONS(Initialize, OnQuest, OnTab, Receive, OnClose);
}

Task<> QuestScreen::Receive() {
    if (isReceiving || !selected) co_return;
    const During receiving(isReceiving);
    const auto reward = co_await user().quests().GetQuestReward(selected->id);
    if (!reward) co_return;
    ShowQuests();
    if (Object* popup = UtilFunctions::CreateCommonRewardPopup(object()))
        popup->component<CommonRewardPopup>()->Initialize(*reward, localized("Text_Success"));
}

void QuestScreen::OnClose() { CloseScreen(object()); }
[[maybe_unused]] void opens() {
    OpenScreen("QuestScreen");
    OpenScreen("FestivalPanel", 3);
    OpenScreen<FestivalEventScript>("FestivalPanel", 3);
    OpenPopup("OptionPanel");
}
static const SettingChoice numbers({.name = "Numbers", .key = "ShowDamage", .standard = 1});
[[maybe_unused]] void choose() { const bool areShown = numbers.value() == 1; }

// ---- docs/skills.md ----

static const EffectType GLOOM = addMember<EffectType>("Gloom");

namespace {
struct GloomModifier : Modifier {
    float RunSpeed(PlayerController& unit, float speed) override { return speed * (1 - unit.Status[GLOOM].Amount); }
};
} // namespace
static const Shared<Modifier> slower = make<GloomModifier>();
static int hurt(const PlayerController& unit, float amount) { return share(unit.HP(), amount); }

static const StatusKinds gloom(
    {{.type = GLOOM, .lasts = true, .icon = 36, .body = "effects/status/Gloom", .modifier = &slower, .damage = hurt}});

static const StatusKinds dance({{.type = addMember<EffectType>("Dance"),
                                 .lasts = true,
                                 .icon = 37,
                                 .body = "effects/status/Dance",
                                 .stopsSkills = true,
                                 .control = 6,
                                 .motion = "Cheer",
                                 .endsByFriend = true}});

class Skill_Ring : public Skill {
public:
    float Inner = 1;

    void OnSkillAttack(int impact) override;
};

void Skill_Ring::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    for (auto& unit : Held(FindTargets())) {
        if (!unit || !IsInRadius(*unit)) continue;
        if (distance(owner->LandPosition(), unit->LandPosition()) < Inner) continue;
        AddSkillEffects(*unit);
        AddStatusEffects(*unit);
        HitInfo hit = MakeHitInfo(*unit);
        hit.ImpactEffect = HitEffect(impact);
        unit->object().send("OnHit", hit);
    }
}

REGISTER(Skill_Ring, Skill) { FIELDS(Inner); }

// The game's content with the templates from the guides in docs, where each template begins with the name of its file.
struct GuideTemplates : ChangedContent {
    GuideTemplates() {
        std::string* file = nullptr;
        for (const char* guide : {"docs/screens.md", "docs/templates.md", "docs/places.md"})
            for (auto& line : split(Files::read(guide), '\n')) {
                if (line.starts_with("```")) file = nullptr;
                else if (line.starts_with("# content/")) file = &texts[line.substr(10)];
                else if (file) *file += line + "\n";
            }
    }
};
struct GuideScreen : RealScreen {
    std::shared_ptr<GuideTemplates> templates = std::make_shared<GuideTemplates>();
    GuideScreen() { content::add(templates); }
    ~GuideScreen() override { content::remove(templates); }
};

TEST_F(GuideScreen, ReceivesARewardOnce) {
    const int before = player.userinfo->dungeonCost;
    QuestScreen& quests = open<QuestScreen>("QuestScreen");
    tap(*quests.rows->rowAt(0));
    tap(part("Go"));
    wait(1);
    EXPECT_EQ(player.userinfo->dungeonCost, before + 10);
}

TEST(Guides, TemplatesHaveNoFaults) {
    const auto content = std::make_shared<GuideTemplates>();
    content::add(content);
    for (auto& fault : checkContent(*content)) ADD_FAILURE() << fault;
    // Only faults in templates count: the guides' C++ examples name texts and pictures that do not exist.
    for (auto& fault : checkTables(*content))
        if (fault.starts_with("templates/")) ADD_FAILURE() << fault;
    content::remove(content);
    GameDataTable::Reset();
    Localization::clear();
}

// Makes code comparable with the guides, in which the fixture GuideScreen is called RealScreen.
std::string codeOf(const std::string& text) {
    std::string code;
    for (auto& line : split(text, '\n'))
        if (!line.starts_with('#')) code += line.substr(0, line.find("//"));
    std::erase(code, ' ');
    return replaced(code, "TEST_F(RealScreen", "TEST_F(GuideScreen");
}

TEST(Guides, ExamplesCompile) {
    const std::string compiled = codeOf(Files::read("tests/client/sources/GuidesTest.cpp"));
    for (const char* guide : {"client/README.md", "docs/screens.md", "docs/skills.md"}) {
        bool inside = false;
        for (auto& line : split(Files::read(guide), '\n')) {
            if (line.starts_with("```")) inside = line == "```cpp";
            else if (inside) EXPECT_NE(compiled.find(codeOf(line)), std::string::npos) << guide << ": " << line;
        }
    }
}

} // namespace
} // namespace game
