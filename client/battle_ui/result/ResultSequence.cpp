// Shows a result step by step. ResultProcess() calls the steps in their order.
#include <algorithm>
#include <cmath>
#include <iterator>
#include <optional>

#include "client/battle/Battle.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/result/AutoRepeatInfo.h"
#include "client/battle_ui/result/BattleAdvice.h"
#include "client/battle_ui/result/Improvements.h"
#include "client/battle_ui/result/ResultScript.h"
#include "client/battle_ui/result/ResultStage.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/data/Quests.h"
#include "client/data/Stages.h"
#include "client/events/LevelUpScript.h"
#include "client/heroes/HeroLevelupSlot.h"
#include "client/heroes/HeroSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/BattleKind.h"
#include "client/model/Belongings.h"
#include "client/model/HeroGrowth.h"
#include "client/model/HeroUse.h"
#include "client/model/InventoryMenu.h"
#include "client/model/OpenedNews.h"
#include "client/model/QuestNews.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/story/ChapterMissions.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/NewLevels.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"

namespace game {

using PLAYER_INFO = ResultPendingInfo::PLAYER_INFO;
static constexpr size_t maxHeroes = 6; // heroes that fit on the result screen

std::vector<Ref<Button>> ResultScript::Buttons() const {
    return {nextStageButton, prevStageButton, replayButton, mapButton, EqupmentButton, battleReportButton, townButton};
}

// After its last stage, the story begins again on a harder difficulty. Returns that difficulty after the last stage,
// and nothing after any other stage.
static std::optional<DUNGEON_DIFFICULTY> harderRoadAfter(const ResultPendingInfo& info) {
    if (info.Stage < Constants::DUNGEON_STAGE_MAX) return {};
    const auto next =
        GameDataTable::Instance().GetDungeonMinMaxStageData(info.world, info.Act, info.Stage + 1, info.difficult);
    if (!next || next->difficulty == info.difficult) return {};
    return next->difficulty;
}

// Whether the result has no buttons for another battle.
static bool isSingle(WORLD_TYPE world) {
    const BattleKind& kind = kindOf(world);
    return kind.isRaid() || kind.noReplay;
}

// Whether the result has buttons for the stages before and after this one.
static bool hasNeighbours(const ResultPendingInfo& info) {
    return !isSingle(info.world) && info.world != WORLD_TYPE::GOLDENCAT &&
           !(info.world == WORLD_TYPE::GUERILLA && info.difficult == DUNGEON_DIFFICULTY::HARD);
}

// Chooses what the large golden button does. After a victory it leads to the next stage. After a defeat, or if no next
// stage is open, it repeats the battle. A small button beside it offers the other choice.
void ResultScript::ChooseGoldenButton(eRESULT eWin, const ResultPendingInfo& info) {
    const auto next = user().GetStageInfo(info.world, info.Act, info.Stage + 1, info.difficult);
    const bool leadsOn = eWin == eRESULT::WIN && next && hasNeighbours(info);
    setShown(leadsOn ? repeatFirstButton : replayButton, false);
    setShown(leadsOn ? nextAfterwardsButton : nextStageButton, false);
    const bool beginsAnew = leadsOn && harderRoadAfter(info);
    Localized* onward = beginsAnew ? nextStageButton->object().below<Localized>(Hidden::Include) : nullptr;
    if (onward) onward->key = "Text_Result_HarderRoad";
    if (leadsOn) return;
    if (repeatFirstButton) replayButton = repeatFirstButton;
    Localized* caption = replayButton ? replayButton->object().below<Localized>(Hidden::Include) : nullptr;
    // The template says "Try again", which suits only a defeat.
    if (caption && eWin == eRESULT::WIN) caption->key = "Text_Result_Again";
    if (nextAfterwardsButton) nextStageButton = nextAfterwardsButton;
}

// The button that leads back says "Map" after a stage of the story, and "Back" after all other battles. If the result
// offers no other battle, the golden button leads back.
void ResultScript::ChooseWayBack(WORLD_TYPE world) {
    const bool isOnlyWay = isSingle(world) && leaveButton;
    setShown(isOnlyWay ? mapButton : leaveButton, false);
    if (isOnlyWay) mapButton = leaveButton;
    if (isOnlyWay || !mapButton || world == WORLD_TYPE::DUNGEON) return;
    if (auto* caption = mapButton->object().below<Localized>(Hidden::Include)) caption->key = "Text_Result_Leave";
    if (const Object* icon = mapButton->object().find("Icon")) setSprite(icon->component<Sprite>(), "icon.back");
}

void ResultScript::EnableButtons(bool on) {
    for (auto& button : Buttons()) engine::setEnabled(button, on);
}

// The button that the player touched while the buttons were visible but disabled, because the server was being asked
// for news. SingleProcess presses this button once it is enabled, unless the player has touched something else since.
// Quick double touches don't count: they were meant to skip the numbers.
static Ref<Button> touchedEarly;

void ResultScript::onFrame() {
    if (Input::pointerWentDown()) {
        const Object* touched = Touches::isHasty() ? nullptr : Touches::hovered();
        Button* button = touched ? touched->component<Button>() : nullptr;
        const bool isOff = button && !button->isEnabled() && std::ranges::count(Buttons(), Ref(button)) > 0;
        touchedEarly = isOff ? button : nullptr;
    }
    skipsWaits |= Input::pointerWentDown();
    const bool isBusy = isBattleRepeated() || (mapButton && !mapButton->isEnabled());
    // The buttons of the top menu appear where the button "Skip" was. They are enabled a second later, so that hasty
    // touches of "Skip" don't press them.
    constexpr double pause = 1; // seconds
    const bool isMenuShown = TopMenuPanel && TopMenuPanel->isActive();
    if ((Input::pointerWentDown() && Touches::isHasty()) || isBusy || !isMenuShown) menuBlockedAt = realTime();
    isMenuReady |= realTime() - menuBlockedAt > pause;
    for (auto& button : TopMenuButtons) engine::setEnabled(button, !isBusy && isMenuReady);
    const bool isSeen = ResultWidgetObject && ResultWidgetObject->isShown();
    if (isSeen && !std::exchange(wasResultSeen, isSeen)) { // the inventory has covered the result until now
        CheckTutorialLockIcons();
        RefreshHeroes();
    }
    wasResultSeen = isSeen;
    const bool isLocked = NextLockIcon && NextLockIcon->isShown();
    // Some tutorial steps are done when the player has read them. Then the lock disappears.
    if (isLocked && LessonDue().empty()) CheckTutorialLockIcons();
}

void ResultScript::EndSeries() {
    setBattleRepeated(false);
    if (UIBattleHUD* screen = UIBattleHUD::Current()) screen->SetAutoStopButton(false);
}

// ---- The outcome, and the panel of the battle's kind ----

Task<> ResultScript::ShowOutcome(eRESULT eWin, Shared<ResultPendingInfo> info) {
    const bool isWon = eWin == eRESULT::WIN;
    setShown(BattleResultSceneObject, true);
    setShown(BattleResultSceneWin, false);
    setShown(BattleResultSceneLose, false);
    if (auto* stage = object().below<ResultStage>()) stage->Show(eWin, *info);
    if (isWon && info->rank != 0 && RankUpObj) {
        SetRankupInfo(*info);
        RankUpObj->show();
        constexpr double timeToSee = 2.5; // seconds until the notice closes by itself while battles repeat
        for (const double end = gameTime() + timeToSee; RankUpObj && RankUpObj->isActive(); co_await nextFrame())
            if (isBattleRepeated() && gameTime() >= end) RankUpObj->hide();
    }
    setShown(isWon ? BattleResultSceneWin : BattleResultSceneLose, true);
    using enum UISoundManager::UISOUNDKEY;
    UISoundManager::PlaySound(isWon ? UI_Winner : UI_Loser);
    skipsWaits = false;
    const double until = gameTime() + (isWon ? ResultPanelTimingWin : ResultPanelTimingLose);
    while (!skipsWaits && gameTime() < until) co_await nextFrame();
}

// Shows the panel for the arena or for the world boss. Returns false for all other battles, which have none.
bool ResultScript::ShowOwnPanel(eRESULT eWin, const Shared<ResultPendingInfo>& info,
                                const Shared<UserPlayData>& playData) {
    const ResultPanel kind = kindOf(info->world).result;
    if (kind == ResultPanel::Usual) return false;
    const Ref<Object> panel = kind == ResultPanel::Arena ? arenaResultScript : worldBossResultScript;
    if (TopMenuPanel) {
        TopMenuPanel->show();
        TopMenuPanel->send("SetResultExpression", info->world);
    }
    if (!panel) { // the player still needs a button to leave
        setShown(ResultWidgetObject, true);
        ShowWaysHome();
        return true;
    }
    const Battle* battle = Battle::Current();
    panel->show();
    panel->send("Initialize",
                Outcome{eWin, info, playData, myPrevScore, enemyPrevScore, battle ? battle->accumulationDamage : 0});
    return true;
}

void ResultScript::StartFor(Component& panel, Task<> task) {
    ResultScript* result = panel.object().above<ResultScript>();
    (result ? static_cast<Component&>(*result) : panel).start(std::move(task));
}

void ResultScript::ShowWaysHome() {
    setShown(mapButton, true);
    setShown(townButton, true);
    EnableButtons(true);
}

// ---- Heroes, numbers and experience ----

static std::string timeText(float seconds) {
    const int whole = static_cast<int>(seconds);
    return format("{0:D2}:{1:D2}", whole / 60, whole % 60);
}

// Fills the slot and the experience bar of a hero. Returns the hero's level before the battle.
static int fillCard(const PLAYER_INFO& hero, HeroSlot& card, HeroLevelupSlot* bar, int gain) {
    if (const auto owned = hero.Owned()) {
        card.Initialize(owned);
        if (bar) bar->Initialize(owned->star_rate, owned->level, owned->exp, gain, owned->trans_level);
        return owned->level;
    }
    if (hero.isOwn()) {
        card.Initialize(hero.vnum, hero.level, hero.star_rate);
        if (bar) bar->Initialize(hero.star_rate, hero.level, hero.exp, 100, 0);
        return hero.level;
    }
    card.Initialize(hero.AsGuest());
    if (bar) bar->Initialize(hero.star_rate, hero.level, 0, 0, 0);
    card.SetFriendOrScenarioIcon(true);
    return hero.level;
}

void ResultScript::ShowHeroes(const ResultPendingInfo& info, bool isWon) {
    levelBars.clear();
    levelsBefore.clear();
    if (!heroBaseSlot) return;
    heroBaseSlot->object().show();
    for (size_t i = 0; i < std::min(maxHeroes, info.players.size()); i++) {
        Object* copy = UtilFunctions::MakeClone(&heroBaseSlot->object());
        levelBars.emplace_back(copy->below<HeroLevelupSlot>(Hidden::Include));
        auto& card = *copy->component<HeroSlot>();
        levelsBefore.push_back(fillCard(info.players[i], card, levelBars.back().get(), info.reward->EXP));
        card.SetLeader(info.players[i].isLeader);
        // After a victory, the slot of a hero lent by the story says that he goes home.
        setShown(Ref<Object>(copy->find("GoesHome")), isWon && info.players[i].bScenario);
    }
    heroBaseSlot->object().hide();
    if (heroGrid) heroGrid->Reposition();
    if (!heroes_bg_widget) return;
    heroes_bg_widget->width = info.players.size() < 5 ? heroes_4_width : heroes_5_width;
    if (!heroGrid || levelBars.empty()) return;
    const float needed = heroGrid->cellWidth * static_cast<float>(levelBars.size());
    const float scale = std::min(1.0f, static_cast<float>(heroes_bg_widget->width) / needed);
    heroGrid->transform().setLocalScale({scale, scale, 1});
}

void ResultScript::RefreshHeroes() {
    for (size_t i = 0; i < levelBars.size() && currentResultInfo; i++) {
        const PLAYER_INFO& hero = currentResultInfo->players[i];
        const auto owned = hero.Owned();
        if (!owned || !levelBars[i]) continue;
        levelBars[i]->Refresh(owned);
        if (levelBars[i]->targetHeroSlot) levelBars[i]->targetHeroSlot->SetLeader(hero.isLeader);
    }
}

void ResultScript::ShowStageName(const ResultPendingInfo& info) {
    if (!battleSceneName) return;
    const std::string name = GameDataTable::Instance().GetStageName(info.world, info.Act, info.Stage, info.difficult);
    battleSceneName->key = name;
    battleSceneName->OnLocalize();
}

Task<> ResultScript::CountUp(Shared<ResultPendingInfo> info) {
    const RewardInformation& reward = *info->reward;
    const bool learns = std::ranges::any_of(info->players, [](const PLAYER_INFO& hero) {
        const auto owned = hero.Owned();
        return owned && owned->LEVEL() < owned->MAX_LEVEL();
    });
    const int experience = learns ? reward.EXP : 0; // for each hero, not for all together
    const auto& self = user().userinfo;
    const bool hasGuildScore = self && self->guildId != 0 && reward.GuildContribution != 0;
    setShown(guildScoreContainer, hasGuildScore);
    const BattleKind& kind = kindOf(info->world);
    setShown(goldContainer, kind.hasPay || reward.GOLD > 0);
    setShown(experienceContainer, kind.hasPay || experience > 0);
    setShown(damageContainer, info->raidDamage > 0);
    if (battleInfoGrid) battleInfoGrid->Reposition();
    if (battleInfoScrollView) battleInfoScrollView->ResetPosition();
    setShown(PlayTimeBestScoreObj, info->playTimeBestScore);

    auto show = [&](float share) {
        auto part = [share](int whole) {
            return format("{0:N0}", static_cast<int>(static_cast<float>(whole) * share));
        };
        setText(Coin, part(reward.GOLD));
        setText(ExpLabel, experience > 0 ? localized("Text_ExperienceEach", part(experience)) : "0");
        if (hasGuildScore) setText(guildScoreLabel, part(reward.GuildContribution));
        setText(PlayTimeLabel, timeText(info->playTime * share));
        setText(damageLabel, format("{0:N0}", static_cast<int64_t>(static_cast<double>(info->raidDamage) * share)));
    };
    using enum UISoundManager::UISOUNDKEY;
    constexpr float pace = 0.16f; // seconds between the sounds of two coins
    for (float time = 0, coin = 0; time < CoinLengthT && !skipsWaits; time += frameTime()) {
        show(time / CoinLengthT);
        if (reward.GOLD > 0 && time >= coin) {
            UISoundManager::PlaySound(UI_DropGold, 0.6f);
            coin += pace;
        }
        co_await nextFrame();
    }
    show(1);
    if (reward.GOLD > 0) UISoundManager::PlaySound(UI_GetGold);
}

// Gives the heroes their experience, and waits until their experience bars have stopped growing.
Task<> ResultScript::GiveExperience(Shared<ResultPendingInfo> info) {
    for (auto& bar : levelBars) {
        if (bar && skipsWaits) bar->gaugeSpeed = 0.01f;
        if (bar) bar->Play();
    }
    for (auto& hero : info->players)
        if (const auto owned = hero.Owned()) owned->PushExp(info->reward->EXP);
    co_await user().heroes().GetCharacterInfo();
    do co_await nextFrame();
    while (std::ranges::any_of(levelBars, [](auto& bar) { return bar && !bar->COMPLETED(); }));
    auto hasNewLevel = [](auto& bar) { return bar && bar->levelObject && bar->levelObject->isShown(); };
    if (std::ranges::any_of(levelBars, hasNewLevel))
        UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_HeroLevelUp);
}

// ---- The buttons ----

void ResultScript::SetResultButtons(eRESULT eWin) {
    const ResultPendingInfo& info = *currentResultInfo;
    const WORLD_TYPE world = info.world;
    const auto& player = user();
    const bool leadsElsewhere = hasNeighbours(info);
    const auto next = player.GetStageInfo(world, info.Act, info.Stage + 1, info.difficult);
    const auto previous = player.GetStageInfo(world, info.Act, info.Stage - 1, info.difficult);
    setShown(mapButton, true);
    setShown(townButton, true);
    setShown(replayButton, !isSingle(world));
    setShown(nextStageButton, leadsElsewhere && next);
    setShown(prevStageButton, leadsElsewhere && previous);
    setShown(nextStageNewObject, leadsElsewhere && next && eWin == eRESULT::WIN && !next->clear);
    if (world == WORLD_TYPE::GUERILLA && info.difficult == DUNGEON_DIFFICULTY::HARD) return;
    setShown(EqupmentButton, true);
    setShown(battleReportButton, !kindOf(world).isRaid());
    setShown(TopMenuPanel, true);
    if (TopMenuPanel) TopMenuPanel->send("SetResultExpression", world);
    setShown(TopMenuMailNotify, player.hasNewMailEvent());
}

void ResultScript::CheckTutorialLockIcons() {
    for (auto& icon : {ReplayLockIcon, PreviousLockIcon, EquipLockIcon, NextLockIcon, nextAreaRecommend})
        setShown(icon, false);
    if (!LessonDue().empty()) {
        setShown(NextLockIcon, true);
        setShown(nextStageNewObject, false);
    } else if (Tutorial::IsInTutorials()) setShown(nextAreaRecommend, true);
    if (Tutorial::IsLock(Tutorial::LOCK_CATEGORY::HERO_INV)) setShown(EquipLockIcon, true);
}

// ---- Notices ----

// Returns the player's heroes who have reached their highest level in this battle.
std::vector<Shared<CharacterInformation>> ResultScript::NewlyGrown(const ResultPendingInfo& info) const {
    std::vector<Shared<CharacterInformation>> grown;
    for (size_t i = 0; i < levelsBefore.size(); i++)
        if (const auto hero = info.players[i].Owned();
            hero && levelsBefore[i] < hero->MAX_LEVEL() && hero->LEVEL() == hero->MAX_LEVEL())
            grown.push_back(hero);
    return grown;
}

static bool stopsFor(const std::vector<Shared<CharacterInformation>>& grown) {
    return !grown.empty() && (!isSeriesOptionOn("PopupIgnore") || isSeriesOptionOn("HeroMaxLevel"));
}

// Returns the heroes of the party who can get a star now if a hero found in this battle is used up.
static PartyHeroes whoTakesFoundStar(const PartyHeroes& party, const ResultPendingInfo& info) {
    PartyHeroes found, takers;
    if (!info.reward || !info.reward->HERO) return {};
    for (auto& reward : *info.reward->HERO)
        if (const auto hero = ownHero(reward->id); hero && isExpendable(*hero)) found.push_back(hero);
    std::ranges::copy_if(party, std::back_inserter(takers), [&](auto& hero) { return canReceiveStar(*hero, found); });
    return takers;
}

// Tells the player which heroes have reached their highest level. If one of them can get another star, offers to open
// the screen for it. Returns whether a message box has opened.
Task<bool> ResultScript::TellHighestLevels(Shared<ResultPendingInfo> info) {
    PartyHeroes heroes, transcended, party;
    for (auto& hero : NewlyGrown(*info)) (hero->trans_level != 0 ? transcended : heroes).push_back(hero);
    for (auto& player : info->players)
        if (const auto hero = player.Owned()) party.push_back(hero);
    if (!transcended.empty()) co_await MessageBox::Tell(highestLevelNotice(transcended));
    std::string text = heroes.empty() ? "" : highestLevelNotice(heroes);
    std::ranges::copy(whoTakesFoundStar(party, *info), std::back_inserter(heroes));
    if (heroes.empty()) co_return !transcended.empty();
    const StarNews news = starNewsOf(heroes, spareHeroes(party, reservesFor(*info)));
    text += (text.empty() || news.text.empty() ? "" : "\n\n") + news.text;
    BoxText box{.text = text, .bNoLocalization = true, .onlyOk = !news.way};
    if (news.way) {
        box.confirm = news.button;
        box.refuse = "Text_Later";
    }
    const bool follows = co_await MessageBox::Confirm(std::move(box)) && news.way;
    if (follows && !std::exchange(bTransitionToWorld, true)) {
        // The player has agreed in this box, so the promotion doesn't ask him again.
        InventoryMenu::agreedStar = {news.way.partner, news.way.hero};
        follow(news.way);
    }
    co_await user().social().UpdateMailInfo();
    setShown(TopMenuMailNotify, user().hasNewMailEvent());
    co_return true;
}

// Whether the new levels bring gifts that only the large window shows, not the small pop-up.
static bool needWindow(const UserDataManager& player) {
    return player.hasUserLevelUpEvent && LevelUpScript::TellsOfGifts(player.prev_Level, player.userinfo->level);
}
static Task<> tellGreatLevels() {
    constexpr double timeToSee = 2.5; // seconds until the window closes by itself
    const During postponing(OpenedNews::arePostponed);
    auto& player = user();
    const Running<> told = player.start(player.LevelUpResult());
    Ref<Object> shown;
    for (double end = 0; told.isRunning(); co_await nextFrame()) {
        Object* panel = findObject("LevelUpPanel");
        if (panel && shown != panel) {
            shown = panel;
            end = gameTime() + timeToSee;
        } else if (panel && gameTime() >= end) {
            if (auto* level = panel->component<LevelUpScript>()) level->OnClose();
        }
    }
}

// After the last stage of the story, tells the player once that the story begins again on a higher difficulty. Returns
// whether a message box has opened.
static Task<bool> tellHarderRoad(Shared<ResultPendingInfo> info) {
    const auto harder = harderRoadAfter(*info);
    if (info->world != WORLD_TYPE::DUNGEON || !harder) co_return false;
    const std::string told = StoredKeys::Saw("HARDER_ROAD_" + std::string(enumText(*harder)));
    const auto first = user().GetStageInfo(info->world, 1, 1, *harder);
    if (PlayerPrefsScript::GetInt(told) != 0 || !first || first->clear) co_return false;
    PlayerPrefsScript::SetInt(told, 1);
    co_await MessageBox::Tell(localized("Text_Result_RoadBeyond", memberText<"Text_Difficulty_">(*harder)));
    co_return true;
}

static Task<> announce(Shared<QuestInformation> quest) {
    forgetCompletedQuest(user(), quest->id);
    const Ref<Object> notice = UtilFunctions::CreateQuestCompletePopup(quest);
    if (notice) notice->show();
    while (notice && notice->isActive()) co_await nextFrame();
}

Task<bool> ResultScript::TellCompletedQuest() {
    if (Tutorial::IsPlayingTutorial()) co_return false; // the town announces the quest later
    auto& player = user();
    const Shared<QuestInformation> quest = questToAnnounce(player, false);
    if (!quest || !WorldMapScript::Panel(UtilFunctions::questCompleteAssetName)) co_return false;
    co_await announce(quest);
    co_return true;
}

Task<> ResultScript::TellDoneTask() {
    const ResultPendingInfo& info = *currentResultInfo;
    auto& player = user();
    if (info.world != WORLD_TYPE::DUNGEON || Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC)) co_return;
    const auto mission = player.GetCpaterRewardQuestCurrent(info.world, info.Act, info.difficult);
    if (!mission || mission->status != QUEST_STATUS::IN_PROGRESS) co_return;
    if (const auto quest = doneTaskOf(*mission)) co_await announce(quest);
}

// ---- The whole sequence ----

Task<> ResultScript::ResultProcess(eRESULT eWin, Shared<ResultPendingInfo> info, Shared<UserPlayData> playData) {
    co_await ShowOutcome(eWin, info);
    for (auto& panel : {arenaResultScript, worldBossResultScript, ResultWidgetObject}) setShown(panel, false);
    currentResultInfo = info;
    if (ShowOwnPanel(eWin, info, playData)) co_return;

    // After a defeat without gold or raid damage, no numbers have to count up, so the advice follows at once.
    skipsWaits |= eWin == eRESULT::LOSE && info->reward && info->reward->GOLD == 0 && info->raidDamage == 0;
    setShown(ResultWidgetObject, true);
    ChooseGoldenButton(eWin, *info);
    ChooseWayBack(info->world);
    for (auto& button : Buttons()) setShown(button, false);
    setShown(TopMenuPanel, false);
    setShown(PlayTimeBestScoreObj, false);
    setText(PlayTimeLabel, "00:00");
    for (auto& label : {ExpLabel, Coin, guildScoreLabel}) setText(label, "0");
    if (!info->reward) co_return ShowWaysHome(); // without the server's answer, the player can only leave
    ShowHeroes(*info, eWin == eRESULT::WIN);
    InitializeRewardSlot(*info);
    ShowStageName(*info);
    co_await nextFrame();

    co_await CountUp(info);
    co_await GiveExperience(info);
    SetResultButtons(eWin);
    CheckTutorialLockIcons();
    EnableButtons(false);
    for (auto& guide : TutorialGuildMakers) UtilFunctions::CallPanel(guide.get(), "Initialize");
    if (info->world == WORLD_TYPE::GUERILLA) co_await user().world().GetWorldInfo(info->world);
    if (isBattleRepeated() && stopsFor(NewlyGrown(*info))) EndSeries();
    if (isBattleRepeated()) co_await RepeatProcess(eWin, info);
    else co_await SingleProcess(eWin, info);
}

// Sent after a victory, when the buttons of the result can be used.
static const auto READ = addMember<TutorialScript::EVENT>("EVENT_BATTLE_RESULT_READ");

Task<> ResultScript::SingleProcess(eRESULT eWin, Shared<ResultPendingInfo> info) {
    AutoRepeatInfo::Clear();
    Tutorial::SendTutorialMessage("EVENT_BATTLE_RESULT");
    openPanelsBefore = UILoadManager::Instance().OpenPanels().size();
    Tutorial::SendTutorialMessage("EVENT_BATTLE_REWARD_POPUP_OPEN");
    co_await (eWin == eRESULT::LOSE ? PopupReward(info->reward, "", info) : TellNewHeroes(info));
    Tutorial::SendTutorialMessage("EVENT_BATTLE_REWARD_POPUP_CLOSE");
    if (eWin == eRESULT::LOSE) {
        co_await TellHighestLevels(info); // a lost battle can bring experience, too
        if (!bTransitionToWorld) co_await Advise(info->bFirstDefeat);
        co_return;
    }
    const bool isRoadTold = co_await tellHarderRoad(info);
    const bool tellsLevels = !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC);
    if (tellsLevels && needWindow(user())) co_await tellGreatLevels();
    std::optional<NewLevels> levels;
    if (tellsLevels) levels = takeNewLevels(user());
    co_await ProcessChapterReward(co_await TellHighestLevels(info) || isRoadTold || hasShownNewHero);
    if (bTransitionToWorld) co_return;
    EnableButtons(true);
    Tutorial::SendTutorialMessage("EVENT_BATTLE_RESULT_READ");
    const Ref<Button> early = std::exchange(touchedEarly, nullptr);
    // If the finger is still on the button, lifting it will press the button anyway.
    if (early && !Input::pointerIsDown() && !Tutorial::IsPlayingTutorial()) early->OnClick();
    co_await TellFinds(info);
    if (levels && !PlayerGoesOn()) co_await TellNewLevels(*levels);
    if (!PlayerGoesOn()) co_await TellDoneTask();
    if (!PlayerGoesOn()) co_await TellCompletedQuest();
}

// Shows the advice after a defeat. New levels and completed quests would cover it, so the player learns of them later.
Task<> ResultScript::Advise(bool isFirstDefeat) {
    const auto advice = start(OpenDefeatPanel(isFirstDefeat));
    co_await nextFrame();
    constexpr double timeToRead = 1.5; // seconds to see the advice before the buttons are enabled
    if (advice.isRunning()) co_await seconds(timeToRead);
    EnableButtons(true);
    co_await advice;
    if (UIBattleHUD* screen = UIBattleHUD::Current()) screen->SetAutoStopButton(false);
}

} // namespace game
