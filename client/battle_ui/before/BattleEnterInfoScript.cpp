#include "client/battle_ui/before/BattleEnterInfoScript.h"

#include <algorithm>
#include <set>

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/before/BattleRankingScript.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/data/Constants.h"
#include "client/data/Drops.h"
#include "client/data/GameDataTable.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/data/Monsters.h"
#include "client/data/RewardKind.h"
#include "client/data/StageMonsters.h"
#include "client/data/Stages.h"
#include "client/data/Waves.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/RewardSlot.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/DungeonRules.h"
#include "client/model/HeroNames.h"
#include "client/model/PartyRules.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyGuests.h"
#include "client/party/PartyScript.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/CSUIElementViewGrid.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/StagePicture.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Texture.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- Opening ----

WorldDungeonRewardData BattleEnterInfoScript::Definition() const {
    return GameDataTable::Instance().GetStageRewardInfo(world, act, stage, dungeon_difficulty);
}

void BattleEnterInfoScript::Initialize(WORLD_TYPE World, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                                       bool bMissionToEnter, std::string NewDiffculty) {
    if (bInit) return;
    world = World;
    act = Act;
    stage = Stage;
    dungeon_difficulty = difficulty;
    bResultMissionViaToEnter = bMissionToEnter;
    newDiffcultyString = std::move(NewDiffculty);
    if (newDiffcultyString.empty() && kindOf(world).hasDegrees)
        newDiffcultyString = UtilFunctions::DungeonLevelName(stage);

    const char* fault = Definition().act == 0 ? "Text_Error_NoSettingWorldProto" : nullptr;
    if (!fault && GameDataTable::Instance().GetStageData(world, act, stage, difficulty).empty())
        fault = "Text_Error_NoSettingWaveData";
    if (fault) {
        MessageBox::Tell(fault);
        return OnClose();
    }
    bInit = true;
    start(InitProcess());
}

Task<> BattleEnterInfoScript::InitProcess() {
    const Guard done([this] { bInit = false; });
    try {
        const WorldDungeonRewardData info = Definition();
        ShowStage(info);
        ShowChallenge(info);
        ShowEnterButtons(info);
        InitializeMobInfo();
        ShowCertainRewards(info);
        InitializeRewards(info);
    } catch (...) { // for example, the tables lack a row of this stage
        OnClose();
        throw;
    }
    LobbyRoad::OnNoInput(true);
    setShown(infoContainer, false);
    do co_await nextFrame();
    while (!UtilFunctions::GetTextureLoader()->IsCompleteLoadings());
    setShown(infoContainer, true);
    restartTweens(object());
    Tutorial::SendTutorialMessage("EVENT_BATTLEINFO");
}

void BattleEnterInfoScript::BringToFront() {
    if (Panel* panel = object().component<Panel>()) panel->depth += 500;
}

// ---- The stage ----

std::string BattleEnterInfoScript::MakePlayTimeString(int playTime) {
    return playTime == 0 ? "--:--" : format("{0:D2}:{1:D2}", playTime / 60, playTime % 60);
}

void BattleEnterInfoScript::ShowStage(const WorldDungeonRewardData& info) {
    const auto& tables = GameDataTable::Instance();
    const auto progress = user().GetStageInfo(world, act, stage, dungeon_difficulty);
    const auto stages = tables.GetDungeonInfos(world);
    const bool isOnly = std::ranges::count(stages, act, &WorldDungeonRewardData::act) <= 1; // the only stage of its act
    const std::string number = !kindOf(world).hasNumbers || isOnly ? "" : format("{0}-{1}", act, stage);
    const std::string name = localized(tables.GetStageName(world, act, stage, dungeon_difficulty));
    setText(stageNumberText, number);
    setText(stageTitle, stageNumberText || number.empty() ? name : number + "  " + name);
    setText(gold_text, format("{0:N0}", info.gold));
    setText(exp_text, localized("Text_ExperienceEach", format("{0:N0}", info.exp)));
    const EntryPrice* price = kindOf(world).price;
    for (auto& text : costTexts) {
        setText(text, std::to_string(info.cost));
        setShown(text, info.cost > 0);
    }
    for (auto& icon : costIcons) {
        setSprite(icon, (price ? price : &EntryPrice::Stamina)->Icon());
        setShown(icon, info.cost > 0);
    }
    setTexture(placePicture, stagePicture(world, act, stage, dungeon_difficulty));
    int zones = 0;
    for (auto& wave : tables.GetStageData(world, act, stage, dungeon_difficulty)) zones = std::max(zones, wave->Zone);
    setText(zonesText, zones > 1 ? localized("Text_BattleInfo_Zones", zones) : "");
    const bool hasDegrees = !newDiffcultyString.empty() || std::ranges::any_of(stages, [&](auto& other) {
        return other.difficulty != dungeon_difficulty;
    });
    with(difficulty_text, [&](Label& label) { label.object().parent()->show(hasDegrees); });
    const std::string difficulty =
        newDiffcultyString.empty() ? memberText<"Text_Difficulty_">(dungeon_difficulty) : newDiffcultyString;
    setText(difficulty_text, localized("Text_Battle_Enter_Difficulty") + difficulty);

    setShown(RankingScript, false);
    setShown(RankingButton, RankingScript && progress && progress->useRankMode);
    setShown(UserForumButton, UserForum && progress && progress->useUserForum);
    if (progress) {
        setText(lastPlayTime_text, MakePlayTimeString(progress->lastPlayTime));
        setText(bestPlayTime_text, MakePlayTimeString(progress->bestPlayTime));
    }
    if (lastPlayTime_text && bestPlayTime_text)
        for (Label* time : {lastPlayTime_text.get(), bestPlayTime_text.get()})
            time->object().parent()->show(progress && progress->bestPlayTime > 0 && world != WORLD_TYPE::WORLDBOSS);
}

// ---- How hard the stage is ----

static std::string captionOf(const Improvement& improvement) {
    const auto hero = ownHero(improvement.hero);
    const std::string name = hero ? shortNameOf(*hero) : "";
    switch (improvement.kind) {
        case Improvement::Star: return localized("Text_Improve_Star", name);
        case Improvement::Train: return localized("Text_Improve_Train", name);
        case Improvement::Equip: return localized("Text_Improve_Equip", name);
        case Improvement::Summon: return localized("Text_Improve_Summon");
        default: return "";
    }
}

// Returns the heroes that the party screen would show when it opens.
static PartyHeroes partyFor(const WorldDungeonRewardData& stage) {
    PartyHeroes heroes;
    const PARTY_TYPE type = partyTypeOf(stage.world, stage.act);
    const auto saved = user().GetParty(type, PartyScript::SavedPartyIndex(type, stage.act));
    const PartyRules rules = PartyRules::Of(stage);
    for (int slot = 0; saved && slot < stage.slots; slot++)
        if (const auto hero = ownHero(saved->Get(slot)); hero && rules.WhyNot(memberOf(*hero)) == JoinRefusal::None)
            heroes.push_back(hero);
    const auto& own = *user().charInfo;
    if (heroes.empty()) return strongestHeroes(own, rules);
    const std::vector<LentHero> members(heroes.begin(), heroes.end());
    for (auto& hero : whoFills(members, own, rules)) heroes.push_back(hero);
    return heroes;
}

// Shows how hard the stage is for the party, and how the party could become stronger. Both are hidden during the first
// tutorials, because nobody can lose there, and the screens that make heroes stronger are still locked.
void BattleEnterInfoScript::ShowChallenge(const WorldDungeonRewardData& info) {
    improvement = {};
    std::string text;
    if (strengthOf(info) > 0 && !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC)) {
        const PartyHeroes party = partyFor(info);
        const Challenge challenge = challengeOf(info, withGuests(party, info));
        const bool isHard = challenge >= Challenge::Tough;
        text = memberText<"Text_Challenge_">(challenge);
        setColor(challengeText, themeColor(isHard ? "bad" : "ink"));
        improvement = bestImprovement(party);
        const bool isFoundItem = improvement.kind == Improvement::Equip && info.world == WORLD_TYPE::DUNGEON;
        if (!isHard && !isFoundItem && improvement.kind != Improvement::Star) improvement = {};
    }
    setText(challengeText, text);
    setText(improveCaption, captionOf(improvement));
    setShown(improveButton, static_cast<bool>(improvement));
}

void BattleEnterInfoScript::OnImprove() { follow(improvement); }

// Shows the buttons that lead to the party screen or into the battle. If no other hero could join the saved party,
// setOutButton begins the battle without the party screen.
void BattleEnterInfoScript::ShowEnterButtons(const WorldDungeonRewardData& info) {
    const bool isSettled = PartyScreen::IsSettled(info);
    setShown(enterButton, !isSettled);
    setShown(setOutButton, isSettled);
    setShown(partyButton, isSettled);
}

// Called when a screen above this one closes: the player may have trained or summoned a hero there.
void BattleEnterInfoScript::OnTopAgain() {
    if (bInit || Definition().act == 0) return;
    ShowChallenge(Definition());
    ShowEnterButtons(Definition());
}

// ---- Monsters ----

// Removes all copies of the slot from a list, before new ones are added.
static void clear(CSUIElementViewGrid& view, const Component& slot) {
    view.Initialize();
    for (Object& old : slot.object().parent()->children()) {
        if (&old == &slot.object()) continue;
        old.hide();
        old.setName("Deleted");
        old.destroy();
    }
}
static void layOut(CSUIElementViewGrid& view) {
    view.Reposition();
    with(view.scrollView, [](ScrollView& scroll) { scroll.ResetPosition(); });
}

void BattleEnterInfoScript::InitializeMobInfo() {
    clear(*MonstElementViewScript, *monsterSlot);
    for (auto& monster : monstersOf(world, act, stage, dungeon_difficulty)) {
        Object& copy = cloneBeside(monsterSlot->object());
        copy.show();
        monster->ModifyStat();
        HeroSlot& slot = *copy.component<HeroSlot>();
        slot.InitializeMob(monster, false);
        // Levels begin at 1 again with each star, so a high level can belong to a weak monster.
        for (auto& label : {slot.level, slot.lvLabel}) setShown(label, false);
        if (monster->monsterType == MonsterType::Boss) copy.transform().setLocalScale(Vector3::one() * 1.18f);
    }
    layOut(*MonstElementViewScript);
}

// ---- Rewards ----

static bool isGem(const CWorldDropData& drop) {
    return RewardKind::of(drop.RewardType01).amount == RewardAmount::Value1;
}

// Whether one slot is enough to show both rewards.
static bool isSame(const CWorldDropData& a, const CWorldDropData& b) {
    if (a.RewardType01 != b.RewardType01) return false;
    switch (a.RewardType01) {
        using enum REWARD_TYPE;
        case HERO: return a.RewardType02 == b.RewardType02;
        case ITEM: return a.RewardType02 == b.RewardType02 && a.RewardType03 == b.RewardType03;
        case RUNE:
        case GRINDER: return a.RewardType03 == b.RewardType03;
        default: return !isGem(a) || a.RewardType02 == b.RewardType02;
    }
}

std::vector<CWorldDropData> BattleEnterInfoScript::Rewards(const WorldDungeonRewardData& info) {
    const auto& tables = GameDataTable::Instance();
    std::vector<CWorldDropData> rewards;
    for (int group : {info.drop_item01, info.drop_item02, info.drop_item03, info.drop_item04, info.drop_item05}) {
        if (group == 0) continue;
        for (auto& drop : tables.GetDropList(group)) {
            if (std::ranges::any_of(rewards, [&](auto& known) { return isSame(known, *drop); })) continue;
            if (drop->RewardType01 != REWARD_TYPE::GRINDER) {
                rewards.push_back(*drop);
                continue;
            }
            for (int stone : tables.GetGrinderPerData(toInt(drop->RewardType03))->GetGrinderIDs()) {
                rewards.push_back(*drop);
                rewards.back().RewardType02 = std::to_string(stone);
            }
        }
    }
    std::ranges::stable_sort(rewards, [](const CWorldDropData& a, const CWorldDropData& b) {
        if (!isGem(a) || !isGem(b)) return isGem(a) && !isGem(b);
        if (a.RewardType01 != b.RewardType01) return a.RewardType01 < b.RewardType01;
        return toIntOr(a.RewardType02, 0) < toIntOr(b.RewardType02, 0);
    });
    return rewards;
}

void BattleEnterInfoScript::ShowCertainRewards(const WorldDungeonRewardData& info) {
    const BattleKind& kind = kindOf(world);
    const auto prize = kind.prize ? kind.prize(user()) : std::vector<RewardInfo>();
    setShown(gainsTitle, prize.empty());
    setShown(goldGain, prize.empty() && (info.gold > 0 || info.exp == 0));
    setShown(experienceGain, prize.empty());
    setShown(seasonGain, !prize.empty());
    if (!prize.empty()) setTexture(seasonPicture, bossPicture(act));
    for (size_t i = 0; i < seasonRewards.size(); i++) {
        setShown(seasonRewards[i], i < prize.size());
        if (seasonRewards[i] && i < prize.size())
            seasonRewards[i]->Initialize(prize[i].reward, prize[i].value0, prize[i].value1);
    }
}

void BattleEnterInfoScript::InitializeRewards(const WorldDungeonRewardData& info) {
    clear(*RewardElementViewScript, *rewardSlot);
    const auto rewards = Rewards(info);
    const auto progress = user().GetStageInfo(world, act, stage, dungeon_difficulty);
    const bool isTaken = kindOf(world).isTower && progress && progress->clear; // a floor gives its rewards once
    setShown(findsTitle, !rewards.empty());
    if (Localized* title = findsTitle ? findsTitle->component<Localized>() : nullptr) {
        title->key = isTaken ? "Text_BattleInfo_Taken" : "Text_BattleInfo_Finds";
        title->OnLocalize();
    }
    for (auto& reward : rewards) {
        Object& copy = cloneBeside(rewardSlot->object());
        copy.show();
        RewardSlot& slot = *copy.component<RewardSlot>();
        slot.Initialize(reward, world);
        slot.ShowRange();
        setAlpha(Ref<Widget>(copy.component<Widget>()), isTaken ? 0.35f : 1);
    }
    layOut(*RewardElementViewScript);
}

// ---- Buttons ----

void BattleEnterInfoScript::OnEnter() { start(CheckUserDataExceed(false)); }
void BattleEnterInfoScript::OnSetOut() { start(CheckUserDataExceed(true)); }

// Enters the battle. If the rewards could exceed the player's limit for gold, tickets or coins, he has to agree first,
// since he would lose the excess.
Task<> BattleEnterInfoScript::CheckUserDataExceed(bool setsOut) {
    auto mayLose = [](const char* question) { return MessageBox::Confirm(question, "Text_OK", "Text_Cancel"); };
    const WorldDungeonRewardData info = Definition();
    const Shared<UserInfo> self = user().userinfo;
    if (self->gold + info.gold > Constants::USER_GOLD_MAX && !co_await mayLose("Text_Exceed_UserGoldYesNo")) co_return;
    if (self->goldenticket + 1 > Constants::USER_GOLDENTICKET_MAX &&
        !co_await mayLose("Text_Exceed_UserGoldenTicketYesNo"))
        co_return;
    if (world == WORLD_TYPE::SOUL) {
        int coins = 0;
        for (int group : {info.drop_item01, info.drop_item02, info.drop_item03, info.drop_item04, info.drop_item05})
            if (group != 0)
                for (auto& drop : GameDataTable::Instance().GetDropList(group))
                    if (drop->RewardType01 == REWARD_TYPE::SOUL_COIN) coins = drop->RewardMaxValue;
        if (self->soulcoin + coins > Constants::USER_SOULCOIN_MAX && !co_await mayLose("Text_Exceed_UserSoulCoinYesNo"))
            co_return;
    }
    OnEnterBattle(setsOut);
}

void BattleEnterInfoScript::OnEnterBattle(bool setsOut) {
    const int limit = GameDataTable::Instance().GetLimited_UserLevel(world, act, stage, dungeon_difficulty);
    if (user().userinfo->level < limit) {
        const Object& button = setsOut && setOutButton ? *setOutButton : *enterButton;
        UtilFunctions::CreateTooltipBox(button.transform().position(), localized("Text_Limited_UserLevel", limit));
        return;
    }
    // If the player can buy the missing entries, the party screen offers them. If he cannot, this message tells him
    // before he chooses a party.
    std::string why;
    PopupType box{};
    if (!UtilFunctions::CheckDungeonCost(world, act, stage, dungeon_difficulty, why, box) &&
        box == PopupType::POPUP_OK) {
        MessageBox::Tell(why);
        return;
    }
    if (LobbyRoad::isOpen()) {
        // With `setsOut`, the panel stays until the loading screen covers it.
        if (!setsOut) LobbyRoad::CloseBattleInfo();
        LobbyRoad::OpenBattleParty(
            {.world = world, .act = act, .stage = stage, .difficulty = dungeon_difficulty, .setsOut = setsOut});
    } else if (ResultScript* result = ResultScript::Current.get()) {
        if (bResultMissionViaToEnter) result->OpenlMissionViaPartyPane(world, act, stage, dungeon_difficulty, setsOut);
        else result->OpenPartyPanel(world, act, stage, dungeon_difficulty, false, setsOut);
    }
    setBattleRepeated(false);
    AutoRepeatInfo::Clear();
}

void BattleEnterInfoScript::OnClose() {
    with(MonstElementViewScript, [](CSUIElementViewGrid& view) { view.Initialize(); });
    with(RewardElementViewScript, [](CSUIElementViewGrid& view) { view.Initialize(); });
    if (!LobbyRoad::isOpen()) return CloseScreen(object());
    LobbyRoad::CloseBattleInfo();
    LobbyRoad::OnNoInput(false);
}

void BattleEnterInfoScript::OnRanking() {
    with(RankingScript, [&](BattleRankingScript& ranking) {
        ranking.object().show(!ranking.object().isShown());
        if (ranking.object().isShown()) ranking.Initialize(world, act, stage, dungeon_difficulty);
    });
}

void BattleEnterInfoScript::OnUserForum() {
    if (!UserForum) return;
    UserForum->show();
    UserForum->send("Initialize", Definition().id);
}

REGISTER(BattleEnterInfoScript, Component) {
    FIELDS(monsterSlot, MonstElementViewScript, rewardSlot, RewardElementViewScript, stageNumberText, stageTitle,
           gold_text, exp_text, difficulty_text, bestPlayTime_text, lastPlayTime_text, zonesText, costTexts, costIcons,
           placePicture, gainsTitle, goldGain, experienceGain, seasonGain, seasonPicture, seasonRewards, infoContainer,
           enterButton, challengeText, improveButton, improveCaption, RankingScript, RankingButton, UserForumButton,
           UserForum, findsTitle, setOutButton, partyButton);
    OPERATIONS(OnEnter, OnSetOut, OnClose, OnImprove, OnRanking, OnUserForum, OnTopAgain);
}

} // namespace game
