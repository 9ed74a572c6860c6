#include "client/lobby/MiddleMenuScript.h"

#include "client/arena/ArenaTwo.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/lobby/FeatureTile.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/FirstEvenings.h"
#include "client/model/Money.h"
#include "client/model/QuestNews.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/ArenaRecords.h"
#include "client/records/EventRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TweenPosition.h"

namespace game {

using enum Tutorial::LOCK_CATEGORY;
using namespace Constants;

void MiddleMenuScript::onStarted() {
    if (Tutorial::IsLock(ETC)) object().hide();
    setShown(arenaTwoButton, false);
}

void MiddleMenuScript::Show(const Ref<Object>& entry, bool on) {
    if (!entry) return;
    const FeatureTile* feature = entry->component<FeatureTile>();
    on = on && (!feature || feature->IsThere());
    if (entry->isShown() == on) return;
    entry->show(on);
    if (topGrid) topGrid->Reposition();
    Grid* grid = entry->parent() ? entry->parent()->component<Grid>() : nullptr; // some buttons are not in topGrid
    if (grid && grid != topGrid.get()) grid->Reposition();
}

// ---- What is open ----

static void showLeft(const Ref<Label>& label, const std::string& text, bool on = true) {
    setText(label, text);
    setEnabled(label, on);
}
// Returns, for example, "3 hours (2/5)". The entry has only one line, so the time is given in its largest unit.
static std::string timeAndCount(TimeSpan time, int remaining, int maximum) {
    return localized("Text_WithNote", UtilFunctions::MakeTimeSpanStringOnly(time),
                     format("{0}/{1}", remaining, maximum));
}

// Shows an entry while its feature is open. Features that the player has not unlocked yet stay hidden, so that a
// beginner sees fewer buttons.
void MiddleMenuScript::ShowTimed(const Ref<Object>& entry, bool isOpen, Tutorial::LOCK_CATEGORY category) {
    Show(entry, isOpen && !Tutorial::IsLock(category));
}

void MiddleMenuScript::RefreshInfo() {
    UserDataManager& player = user();
    const auto& info = player.userinfo;

    ShowTimed(GuerilaObject, player.IS_GUERILLA(), GUERILLA_DUNGEON);
    if (player.IS_GUERILLA() && info)
        showLeft(guerillaRemainCost, format("{0}/{1}", info->guerillaCost, MAX_GUERILLA_COST));

    ShowTimed(HeroAdventObject, player.IS_HEROADVENT(), HEROADVENT);
    if (player.IS_HEROADVENT() && info) {
        const DateTime until = player.dungeonCloseTimes.at(WORLD_TYPE::ADVENT);
        const Purse keys = purseOf(player, "ADVENT_KEY");
        showLeft(heroAdventRemainTime, UtilFunctions::HasEnd(until)
                                           ? timeAndCount(until - UserDataManager::Now(), keys.amount(), keys.most())
                                           : format("{0}/{1}", keys.amount(), keys.most()));
    }

    Show(guildRaidObject, player.CAN_GUILDRAID());
    if (player.CAN_GUILDRAID())
        showLeft(remainGuildRaidCost,
                 timeAndCount(player.myRaidCloseDate - UserDataManager::Now(), MAX_GUILDRAID_COST - player.myRaidCost,
                              MAX_GUILDRAID_COST),
                 player.myRaidCost < MAX_GUILDRAID_COST);
    Show(guildWarObject, player.CAN_GUILDWAR());
    if (player.CAN_GUILDWAR() && info)
        showLeft(remainGuildWarCost,
                 timeAndCount(player.RemainingTimeForGuildArenaOffence(),
                              MAX_GUILDWAR_COST - info->myGuildWarTodayAttackCount, MAX_GUILDWAR_COST),
                 info->myGuildWarTodayAttackCount < MAX_GUILDWAR_COST);
    UpdateWorldBoss();
    UpdateOwnEntries();

    if (info) {
        UpdateExpRemainTime();
        UpdateCashBonusRemainDays();
        UpdateKeyBonusRemainDays();
        UpdateWorldBuff();
    }
    UpdateLinks();
    UpdateFestival();
    UpdatePackageShop();
    Show(SpeedGrowthPackageShortcut, false);
    UpdateAttendanceNotice();
    UpdateAttendancePackages();
}

void MiddleMenuScript::UpdateOwnEntries() {
    for (const LobbyWay* way : LobbyWay::all()) {
        if (!way->timed.entry || !topGrid) continue;
        const auto left = way->timed.left();
        Object* entry = left ? way->EntryIn(topGrid->object(), "LobbyShort", way->timed.entry)
                             : topGrid->object().find(way->open.name);
        if (!entry) continue;
        Show(entry, left.has_value());
        if (!left) continue;
        if (Object* text = entry->find("Left")) setText(text->component<Label>(), *left);
        setShown(entry->find("Closed"), way->IsClosed());
    }
}

void MiddleMenuScript::UpdateWorldBoss() {
    UserDataManager& player = user();
    const auto& boss = player.WORLD_BOSS_INFO();
    const bool isThere = player.IS_WORLDBOSS() && (!boss || boss->boss_id != 0); // 0: the server has no world boss
    ShowTimed(WorldBossObject, isThere, WROLD_BOSS);
    if (!isThere) return;
    if (boss) {
        setSprite(worldBossSprite, format("WorldBoss_Top_{0}", boss->boss_id));
        const auto kind = static_cast<size_t>(boss->boss_id);
        if (kind < WorldBossEffectsColors.size())
            for (auto& effect : WorldBoosEffects) setColor(effect, WorldBossEffectsColors[kind]);
    }
    const int used = player.MyWorldBossCost();
    const auto next = player.NextWorldBossDay();
    showLeft(remainWorldBossCost,
             next ? timeAndCount(*next - UserDataManager::Now(), WORLDBOSS_ENTER_MAXKEY - used, WORLDBOSS_ENTER_MAXKEY)
                  : "",
             next && used < WORLDBOSS_ENTER_MAXKEY);
}

void MiddleMenuScript::UpdateExpRemainTime() {
    const auto& info = user().userinfo;
    Show(expRemainObject, !info->EXP_BONUS_EXPIRED());
    setText(expRemainTime, UtilFunctions::MakeRemainTimeStr(info->EXP_REMAIN_TIME()));
}

void MiddleMenuScript::UpdateWorldBuff() {
    const auto& buffs = user().userinfo->world_buff;
    auto show = [&](WORLD_BUFF_TYPE type, const Ref<Object>& marker, const Ref<Label>& label) {
        const auto* buff = buffs ? buffs->find(type) : nullptr;
        Show(marker, buff && !(*buff)->EXPIRED());
        if (buff) setText(label, format("+ {0}%", (*buff)->buff_val / 100));
    };
    show(WORLD_BUFF_TYPE::GUILD_GOLD, guild_gold, guild_gold_label);
    show(WORLD_BUFF_TYPE::GUILD_EXP, guild_exp, guild_exp_label);
}

void MiddleMenuScript::OnGuildBlessing(Object* marker) {
    const bool isGold = guild_gold.get() == marker;
    const auto& buffs = user().userinfo->world_buff;
    const auto* buff = buffs ? buffs->find(isGold ? WORLD_BUFF_TYPE::GUILD_GOLD : WORLD_BUFF_TYPE::GUILD_EXP) : nullptr;
    if (!buff) return;
    UtilFunctions::CreateTooltipBox(marker->transform().position(),
                                    localized(isGold ? "Text_GuildBlessing_Gold" : "Text_GuildBlessing_Exp",
                                              (*buff)->buff_val / 100));
}

void MiddleMenuScript::UpdateLinks() {
    UserDataManager& player = user();
    Show(eventUrlBtn, !player.EVENT_URL().value_or("").empty());
    Show(eventUrlBtn2, player.HAS_EVENT_URL2());
    if (player.HAS_EVENT_URL2()) setText(eventUrl2Label, localized(player.EVENT_URL2_STR()));
    Show(cafeUrlBtn, !player.CAFE_URL().value_or("").empty());
    if (player.serverLockInfo) Show(noticeUrlBtn, player.serverLockInfo->bURLLink);
}

void MiddleMenuScript::UpdateFestival() {
    const auto& festival = user().FESTIVAL_INFO();
    Show(FestivalEventObject,
         festival && festival->HAS_INSPECTION() && FirstEvenings::AreOver(user(), FirstEvenings::festival));
    if (festival) setText(FestivalEventLabel, festival->RemainTime());
    if (FestivalEventObject && FestivalEventObject->isShown())
        setShown(FestivalEventObject->find("New"), hasFestivalGift(user()));
}

void MiddleMenuScript::UpdatePackageShop() {
    const auto& offers = user().limitedGoodsInformation;
    if (!PackageShopShortcut) return;
    bool any = false;
    for (auto& product : GameDataTable::Instance().GetProductDatas(SHOP_TYPE::PACKAGE)) {
        const auto* offer = product->buyLimitPeriod == 30 ? offers.find(product->productType) : nullptr;
        any |= offer && *offer && (*offer)->buy_enable;
    }
    Show(PackageShopShortcut, any);
}

void MiddleMenuScript::UpdateAttendanceNotice() {
    const auto& book = user().attendanceInfomation;
    if (!book || !AttandenceRemainLabel || (book->book_id != 1 && book->book_id != 2)) return;
    const int done = book->progression;
    const bool isFirstWeek = book->book_id == 2 && done < 7;
    Show(AttandenceRemainObj, isFirstWeek || done < 28);
    if (book->book_id == 2 && !isFirstWeek)
        setText(AttandenceRemainLabel, localized("Text_MiddleMenu_Attendance_Notice2"));
    else setText(AttandenceRemainLabel, localized("Text_MiddleMenu_Attendance_Notice", (isFirstWeek ? 7 : 28) - done));
}

// ---- Buttons ----

void MiddleMenuScript::OnGuerillaDungeon() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (hub && !hub->ShowsLock(GUERILLA_DUNGEON, GuerilaObject.get())) TellLobby("OpenGuerillaDungeon");
}
void MiddleMenuScript::OnHeroAdventDungeon() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (hub && !hub->ShowsLock(HEROADVENT, HeroAdventObject.get())) TellLobby("OpenHeroAdventDungeon");
}
void MiddleMenuScript::OnGuildRaid() { TellLobby("OpenGuildRaid"); }
void MiddleMenuScript::OnGuildWar() {
    if (TellLobby("OpenGuild")) TellLobby("OpenGuildWar");
}
void MiddleMenuScript::OnWorldBoss() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (hub && !hub->ShowsLock(WROLD_BOSS, WorldBossObject.get())) TellLobby("OpenWorldBoss");
}
void MiddleMenuScript::OnAttendance() {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) hub->OpenAttendance();
}
void MiddleMenuScript::OnNotice() {
    if (WorldMapScript* hub = UtilFunctions::GetWorldMapScript()) hub->OpenNotice();
}

static void openShop(OpenPageType page) {
    TellLobby("OpenCrystalShop", CrystalShopPage{OpendCondition::Worldmap_TopBtnFrom, page});
}
void MiddleMenuScript::OnEXPBuff() { openShop(OpenPageType::GOLD); }
void MiddleMenuScript::OnSpeedGrowthPackage() { openShop(OpenPageType::ITEM); }
void MiddleMenuScript::OnFixedMonthlyPurchase() { openShop(OpenPageType::PACKAGE); }

void MiddleMenuScript::OnEvent() {
    if (const auto address = user().EVENT_URL()) UtilFunctions::OpenWebView(*address, localized("Text_WebView_Event"));
}
void MiddleMenuScript::OnEvent2() { UtilFunctions::OpenWebView(user().EVENT_URL2(), localized("Text_Webview_Event")); }
void MiddleMenuScript::OnCafe() {
    if (const auto address = user().CAFE_URL()) UtilFunctions::OpenWebView(*address, localized("Text_WebView_Cafe"));
}
void MiddleMenuScript::OnEvent3() { TellLobby("OpenFestival"); }

void MiddleMenuScript::OnArenaTwoButton() {
    WorldMapScript* hub = UtilFunctions::GetWorldMapScript();
    if (!hub) return;
    hub->OpenBattleParty({.world = WORLD_TYPE::ARENATWO,
                          .act = 1,
                          .stage = 1,
                          .difficulty = DUNGEON_DIFFICULTY::EASY,
                          .function_enter = [self = Ref<MiddleMenuScript>(this)](Shared<Party> party) {
                              if (party && self) self->start(UtilFunctions::BattleProcess(party));
                          }});
}

// ---- Sliding the menu out and back ----

void MiddleMenuScript::OnTweenContainer(Object* container) {
    if (!tween || !container) return;
    tween->setEnabled(true);
    if (container->transform().localPosition() == tween->from) tween->PlayForward();
    else tween->PlayReverse();
}
void MiddleMenuScript::ResetContainerPosition() {
    if (tween) tween->transform().setLocalPosition(tween->from);
}

void MiddleMenuScript::TopContainerSort() {
    const bool both = GuerilaObject && GuerilaObject->isShown() && HeroAdventObject && HeroAdventObject->isShown();
    auto move = [&](const Ref<Object>& entry, float x) {
        if (!entry || !entry->isShown()) return;
        Vector3 at = entry->transform().localPosition();
        at.x = both ? x : 0;
        entry->transform().setLocalPosition(at);
    };
    move(GuerilaObject, -90);
    move(HeroAdventObject, 90);
}

REGISTER(MiddleMenuScript, Component) {
    FIELDS(GuerilaObject, HeroAdventObject, guildRaidObject, guildWarObject, WorldBossObject, guerillaRemainCost,
           heroAdventRemainTime, remainGuildRaidCost, remainGuildWarCost, remainWorldBossCost, worldBossSprite,
           WorldBoosEffects, WorldBossEffectsColors, topGrid, expRemainObject, guild_gold, guild_exp, expRemainTime,
           guild_gold_label, guild_exp_label, noticeUrlBtn, cafeUrlBtn, eventUrlBtn, eventUrlBtn2, FestivalEventObject,
           eventUrl2Label, FestivalEventLabel, PackageShopShortcut, SpeedGrowthPackageShortcut, AttandenceRemainObj,
           arenaTwoButton, AttandenceRemainLabel, tween, FMPackageObject, FMRemainObject, FMRecievedObject,
           KBPackageObject, KBRemainObject, KBRecievedObject, FMRemainTime, KBRemainTime, AttendancePacakgeGrid,
           AttendancePackageBase);
    OPERATIONS(RefreshInfo, OnGuerillaDungeon, OnHeroAdventDungeon, OnGuildRaid, OnGuildWar, OnWorldBoss, OnAttendance,
               OnNotice, OnEXPBuff, OnSpeedGrowthPackage, OnEvent, OnEvent2, OnEvent3, OnCafe, OnETC, OnGuildBlessing,
               OnArenaTwoButton, OnTweenContainer, ResetContainerPosition, TopContainerSort, OnFixedMonthlyPurchase,
               OnFixedMonthlyReceive, OnFixedMonthlyKeyReceive);
}

} // namespace game
