#pragma once

#include <map>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/model/Tutorial.h"
#include "engine/base/DateTime.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
class TweenPosition;
} // namespace engine

namespace game {

class AttendancePackageMiddleMenuButton;
struct CProductData;
struct DailyBonusInfo;

// The town's buttons for features that are open only for a time: dungeons, guild raid, guild war, world boss, bonuses,
// packages and links. The buttons appear and disappear by themselves, since all are updated in each frame.
class MiddleMenuScript : public Component {
public:
    // ---- Set by the template; all are optional ----

    Ref<Object> GuerilaObject, HeroAdventObject, guildRaidObject, guildWarObject, WorldBossObject;
    Ref<Label> guerillaRemainCost, heroAdventRemainTime, remainGuildRaidCost, remainGuildWarCost, remainWorldBossCost;
    Ref<Sprite> worldBossSprite;
    std::vector<Ref<TextureWidget>> WorldBoosEffects;
    std::vector<Color> WorldBossEffectsColors; // indexed by boss_id
    Ref<Grid> topGrid;
    Ref<Object> expRemainObject, guild_gold, guild_exp;
    Ref<Label> expRemainTime, guild_gold_label, guild_exp_label;
    Ref<Object> noticeUrlBtn, cafeUrlBtn, eventUrlBtn, eventUrlBtn2, FestivalEventObject;
    Ref<Label> eventUrl2Label, FestivalEventLabel;
    Ref<Object> PackageShopShortcut, SpeedGrowthPackageShortcut, AttandenceRemainObj, arenaTwoButton;
    Ref<Label> AttandenceRemainLabel;
    Ref<TweenPosition> tween; // slides the menu out and back

    // Each monthly package (FM: crystals, KB: keys) has three buttons, of which at most one is shown: to buy the
    // package, to claim today's bonus, and for a bonus that is claimed already.
    Ref<Object> FMPackageObject, FMRemainObject, FMRecievedObject;
    Ref<Object> KBPackageObject, KBRemainObject, KBRecievedObject;
    Ref<Label> FMRemainTime, KBRemainTime;
    Ref<Grid> AttendancePacakgeGrid;
    Ref<Object> AttendancePackageBase;

    void RefreshInfo();

    // ---- Buttons ----

    void OnGuerillaDungeon();
    void OnHeroAdventDungeon();
    void OnGuildRaid();
    void OnGuildWar();
    void OnWorldBoss();
    void OnAttendance();
    void OnNotice();
    void OnEXPBuff();
    void OnSpeedGrowthPackage();
    void OnEvent();
    void OnEvent2();
    void OnEvent3();
    void OnCafe();
    void OnETC() {}
    void OnGuildBlessing(Object* marker);
    void OnArenaTwoButton();
    void OnTweenContainer(Object* container);
    void ResetContainerPosition();
    void TopContainerSort();
    void OnFixedMonthlyPurchase();
    void OnFixedMonthlyReceive();
    void OnFixedMonthlyKeyReceive();

    // These functions claim today's bonus of a monthly package. The request runs as a task of `obj`, for example the
    // shop's slot that calls them.
    static Task<> FixedMonthlyRecieveProcess(Ref<Component> obj);
    static Task<> FixedMonthlyKeyRecieveProcess(Ref<Component> obj);

    void onStarted() override;
    void onFrame() override { RefreshInfo(); }

private:
    void Show(const Ref<Object>& entry, bool on); // entries of features that the game lacks stay hidden
    void ShowTimed(const Ref<Object>& entry, bool isOpen, Tutorial::LOCK_CATEGORY category);
    void UpdateOwnEntries(); // updates the entries that LobbyWayRow::timed describes
    void UpdateWorldBoss();
    void UpdateExpRemainTime();
    void UpdateWorldBuff();
    void UpdateLinks();
    void UpdateFestival();
    void UpdatePackageShop();
    void UpdateAttendanceNotice();

    // ---- Packages (MiddleMenuPackages.cpp) ----

    void ShowBonus(const DailyBonusInfo* bonus, const Ref<Object>& toBuy, const Ref<Object>& toClaim,
                   const Ref<Object>& received, const Ref<Label>& days);
    void UpdateCashBonusRemainDays();
    void UpdateKeyBonusRemainDays();
    void UpdateAttendancePackages();
    bool ShowPackage(PRODUCT_TYPE type, bool purchased);
    bool RemovePackage(PRODUCT_TYPE type);

    std::map<PRODUCT_TYPE, Ref<AttendancePackageMiddleMenuButton>> attendancePacakgeButtons;
};

} // namespace game
