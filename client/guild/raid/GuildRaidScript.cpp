/*
 * Runs the screen of the guild's raid, from its zones, ranking and high score to the entry into
 * battle, practice, rewards and the stage of the next raid. Refresh() is the centre: it clears
 * raidInfo, requests the guild and then the raid, and sets raidInfo once everything is ready, so a
 * null raidInfo means that nothing is loaded. Enter() requests both records again, because another
 * member may have begun a battle since. Entering, taking the reward and choosing a stage each hold
 * a flag that keeps a second run from starting.
 */
#include "client/guild/raid/GuildRaidScript.h"

#include <algorithm>

#include "client/arena/RankRange.h"
#include "client/assets/AssetBundleManager.h"
#include "client/battle/Battle.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/GuildRaidBosses.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/data/UtilTexts.h"
#include "client/guild/GuildMemberSlot.h"
#include "client/guild/raid/GuildRaidPracticeScript.h"
#include "client/guild/raid/RaidRewardListScript.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/CommonRewardPopup.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/RefusedEntry.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/draw/PlainText.h"
#include "engine/draw/WarmUp.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr int entries = Constants::MAX_GUILDRAID_COST;
static constexpr const char* togglePrefix = "DUNGEON_";

// Shows a text that is localised already. The names of players in it must not be taken for localisation keys.
static Running<> tellLocalized(std::string text) {
    return MessageBox::Show({.text = std::move(text), .bNoLocalization = true, .onlyOk = true});
}

// ---- Opening and closing ----

void GuildRaidScript::Initialize() {
    setShown(guildRaidPracticeScript, false);
    OnRefresh();
    setBattleRepeated(false); // raids are not repeated automatically
}

void GuildRaidScript::OnRefresh() {
    refreshing.stop(); // a request that still runs could answer last, with older data
    refreshing = start(Refresh());
}

void GuildRaidScript::OnGuildLobby() { TellLobby("CloseGuildRaid"); }

void GuildRaidScript::OnHelp() {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (lobby && raidInfo) lobby->OpenHelp({HelpScript::HELP_TYPE::GUILD_RAID, raidInfo->raid_dungeon_difficulty, 1});
}

// ---- Refreshing ----

// Copies each member's damage and number of entries from the raid into the guild's records. Members whom the raid
// doesn't list keep their old values.
static void copyMemberRecords(const GuildRaidInfo& raid, const GuildInfo& guild) {
    // The pointer to a member names the field to fill, so one loop serves all three dictionaries.
    // Ids that are not among the guild's members are skipped.
    auto copy = [&](const OrderedMap<int64_t, int>& values, int GuildMemberInformation::* to) {
        for (auto& [id, value] : values) {
            const auto member = std::ranges::find(*guild.guild_members, id, [](auto& one) { return one->pzguid; });
            if (member != guild.guild_members->end()) (**member).*to = value;
        }
    };
    // copy() uses guild_members without a test of its own, so this check has to come before the
    // first call.
    if (!guild.guild_members) return;
    copy(raid.member_damage_dict, &GuildMemberInformation::raid_damage);
    copy(raid.prev_member_damage_dict, &GuildMemberInformation::prev_raid_damge);
    copy(raid.member_join_count_dict, &GuildMemberInformation::join_count);
}

// The boss of the last zone stands for the whole raid. Without bosses the result is null, and
// Refresh() goes on without a picture.
static Ref<Texture> pictureOfBoss(const WorldDungeonRewardData& stage, int clears) {
    const auto bosses = GetZoneBoss(stage, clears);
    if (bosses.empty()) return nullptr;
    return AssetBundleManager::Instance().LoadCommonResource(format("Assets/data/GuildTextures/GuildRaid_{0}.png",
                                                                    bosses.back()->statInfo->Description),
                                                             false);
}

Task<> GuildRaidScript::Refresh() {
    // Cleared before the requests, so that help, practice, the reward list and the countdown,
    // which test raidInfo, do nothing while the data is loading.
    raidInfo = nullptr;
    setShown(refreshContainer, false);
    setShown(DungeonSelectButton, false);
    Shared<GuildInfo> guild;
    Shared<GuildRaidInfo> raid;
    {
        const BusySign busy;
        guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
        // The raid is requested only if the guild has arrived; if either is missing, the player
        // goes back to the guild's screen.
        if (guild) raid = co_await user().guild().GetGuildRaidInfo(user().userinfo->guildId, {}, true);
    }
    if (!guild || !raid) co_return OnGuildLobby();
    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(raid->raid_dungeon_id);
    if (stage.act == 0) {
        co_await MessageBox::Tell("Text_GuildRaidIsNotOpen");
        co_return OnGuildLobby();
    }
    const auto boss = pictureOfBoss(stage, raid->current_number);
    {
        const BusySign busy;
        // The container is shown only after the picture is ready to draw. A null picture ends the
        // waiting at once.
        co_await until([boss] { return !boss || warmUp(*boss); });
    }
    setTexture(bossTexture, boss);
    // Set after the last early exit and before the Show methods, which read raidInfo without
    // testing it.
    raidInfo = raid;
    UtilFunctions::StoreNowDateTime(StoredKeys::LastGuildRaidOpen);
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) lobby->UpdateNotifies();

    // Has to run before ShowMembers(), which sorts by the raid_damage that is copied here.
    copyMemberRecords(*raid, *guild);
    setShown(refreshContainer, true);
    ShowZones(stage);
    ShowMembers(stage, *guild);
    setShown(receiveRewardOFF, !raid->hasRaidReward);
    setShown(receiveRewardON, raid->hasRaidReward);
    ShowHighScore();
    ShowEntry();
    // Makes onLateFrame() write the remaining time in its next call instead of waiting for a
    // second to pass.
    lastUpdateTime = 0;
    // The reward is requested only after this message is done, so the two don't appear on top of
    // each other.
    co_await TellRefusedEntry();
    if (raid->hasRaidReward) ReceiveReward(); // a task of its own, which the next refresh doesn't stop
}

void GuildRaidScript::ShowZones(const WorldDungeonRewardData& stage) {
    const int clears = raidInfo->current_number, zone = raidInfo->current_zone;
    const auto bosses = GetZoneBoss(stage, clears);
    if (!bosses.empty()) {
        const CharacterStatInfo& last = *bosses.back()->statInfo;
        setText(stageLabel, localized(GameDataTable::Instance().GetStageName(stage.world, stage.act, stage.stage,
                                                                             stage.difficulty)));
        // The first raid has clears 0 and is shown as number 1, in the plain text. With clears 2
        // the other text is used and gets the number 3, the name of the last boss and the value
        // 20.
        setText(raidNumber, clears <= 0 ? localized("Text_GuildRaid_RaidNumber", clears + 1)
                                        : localized("Text_GuildRaid_RaidNumber_RageMode", clears + 1,
                                                    localized(last.NAME), 10 * clears));
    }
    int percent = 0; // remaining health of the boss; current_boss_hp is the damage dealt so far
    // A zone outside the list leaves percent at 0. That value isn't shown, since no slot below
    // then counts as the present one.
    if (zone >= 0 && zone < static_cast<int>(bosses.size())) {
        // At least 1, so that the division below is defined. A boss with 1000 health and 250
        // damage gets 75 percent.
        const auto whole = static_cast<float>(std::max(1, bosses[static_cast<size_t>(zone)]->statInfo->HPMaximum));
        percent =
            roundToInt(100 * std::clamp((whole - static_cast<float>(raidInfo->current_boss_hp)) / whole, 0.f, 1.f));
    }
    // The number of slots is fixed by the layout and may differ from the number of bosses. Spare
    // slots are hidden with their frames and emptied, so that no monster of an earlier raid
    // remains in them.
    for (size_t i = 0; i < zoneSlot.size(); i++) {
        if (!zoneSlot[i]) continue;
        HeroSlot& slot = *zoneSlot[i];
        const bool isThere = i < bosses.size();
        if (Object* frame = slot.object().parent()) frame->show(isThere);
        slot.object().show(isThere);
        if (!isThere) {
            slot.SetEmpty();
            continue;
        }
        slot.InitializeMob(bosses[i], true);
        const int number = static_cast<int>(i);
        // With zone 1, slot 0 is cleared and its gauge is empty, slot 1 shows the percentage
        // worked out above, and slot 2 is still full.
        const bool isCleared = number < zone, isPresent = number == zone;
        slot.SetDisable(isCleared);
        // The lists of labels and gauges may be shorter than the list of slots, so each is checked
        // against its own size.
        if (i < zoneProgressLabel.size())
            setText(zoneProgressLabel[i], isCleared   ? localized("Text_GuildRaid_ZoneClear")
                                          : isPresent ? localized("Text_GuildRaid_In_Progress_Zone", percent)
                                                      : "100%");
        if (i < zoneProgress.size())
            setFill(zoneProgress[i], isCleared ? 0 : isPresent ? static_cast<float>(percent) / 100 : 1);
    }
}

void GuildRaidScript::ShowMembers(const WorldDungeonRewardData& stage, const GuildInfo& guild) {
    if (!memberViewGrid) return;
    // Sorting a copy leaves the order in the guild's record unchanged. The members themselves are
    // shared, not copied. A guild without a list counts as empty.
    auto members = guild.guild_members.value_or(std::vector<Shared<GuildMemberInformation>>());
    // The highest damage comes first. Equal damage is ordered by pzguid, so that tied members
    // don't change places from one refresh to the next.
    std::ranges::sort(members, [](auto& one, auto& other) {
        return one->raid_damage != other->raid_damage ? one->raid_damage > other->raid_damage
                                                      : one->pzguid < other->pzguid;
    });
    struct Ranked {
        int rank;
        Shared<GuildMemberInformation> member;
    };
    std::vector<Ranked> ranking;
    // The size before the insertion plus 1 is the rank, so the first member gets 1. Members with
    // equal damage still get different ranks.
    for (auto& member : members) ranking.push_back({static_cast<int>(ranking.size()) + 1, member});
    const int health = GetAllZoneHP(stage, raidInfo->current_number);
    const int best = ranking.empty() ? 0 : ranking.front().member->raid_damage;
    // Captures copies, so the function stays valid if the grid calls it after ShowMembers() has
    // returned. best lets a row compare its member with the top of the ranking.
    memberViewGrid->show<GuildMemberSlot>(std::move(ranking), [=](GuildMemberSlot& slot, const Ranked& entry) {
        slot.Initialize(nullptr, entry.member);
        slot.SetRanking(entry.rank);
        slot.SetRaidInfo(health, best);
        slot.SetRaidJoinCount();
    });
}

void GuildRaidScript::ShowHighScore() {
    const GuildRaidRankInfo* best = raidInfo->highscore_info.get();
    setText(HighScoreText, best ? localized("Text_GuildRaid_HighScore", best->clear_count + 1, best->total_damage)
                                : localized("Text_GuildRaid_HighScore_NoRecord"));
    if (!best || best->total_damage <= 0)
        return setText(HighScoreTitle, localized("Text_GuildRaid_HighScoreLabel_NoRecord"));
    // date() drops the time of day, so a record from late yesterday already counts as one day old.
    const int days = (UserDataManager::Today() - best->updateTS.date()).days(), top = topPercent(best->rankPct);
    // Has to be tested before days is used, since days would be a huge number without a real date.
    if (best->updateTS == DateTime::min()) // the server has sent no date
        return setText(HighScoreTitle, localized("Text_GuildRaid_HighScoreLabel_NoDate", best->rank, top));
    setText(HighScoreTitle, days < 1 ? localized("Text_GuildRaid_HighScoreLabel_Today", best->rank, top)
                                     : localized("Text_GuildRaid_HighScoreLabel", days, best->rank, top));
}

void GuildRaidScript::ShowEntry() {
    const bool isCleared = raidInfo->allCleared(), isSpent = raidInfo->join_count >= entries;
    const bool isOccupied = raidInfo->currentJoinUserPZGUID != 0, isOpen = !isCleared && !isSpent;
    // Shows the entries that are left, not those used. The lower bound keeps the number from going
    // below 0 if join_count is above the maximum.
    setText(RemainLabel, format("{0}/{1}", std::max(0, entries - raidInfo->join_count), entries));
    // isOpen doesn't depend on isOccupied, so the button can still be pressed while another member
    // fights. Enter() then tells the player who it is.
    setShown(enterButtonON, isOpen);
    setShown(enterButtonOFF, !isOpen);
    setShown(possibleLabel, isOpen && !isOccupied);
    setShown(impossibleLabel, !isOpen || isOccupied);
    // A cleared raid takes precedence. The caption about a fighting member appears only if the
    // player has entries left; without any, the usual caption stays on the switched-off button.
    const std::string caption = localized(isCleared                ? "Text_GuildRaid_ClearButton"
                                          : !isSpent && isOccupied ? "Text_GuildRaid_Joining"
                                                                   : "Text_GuildRaid_EnterStage");
    for (auto& label : enterButtonLabels) setText(label, caption);
}

void GuildRaidScript::onLateFrame() {
    if (day.HasChanged()) OnRefresh(); // the player can enter again, and another raid may have begun
    // Limits the countdown to about one update a second: after one at 12.0, the frames before 13.0
    // return here.
    if (!raidInfo || (lastUpdateTime > 0 && realTime() < lastUpdateTime + 1)) return;
    lastUpdateTime = realTime();
    setText(RemainTimeLabel, UtilFunctions::MakeRemainTimeStr(raidInfo->raid_close_datetime));
}

// If the server has refused the last battle, tells the player why. The battle loader couldn't tell him, since it had
// already left the lobby.
Task<> GuildRaidScript::TellRefusedEntry() {
    if (!RefusedEntry::bGuildRaidEnterError) co_return;
    // The message is taken and the flag cleared before the waiting begins, so a refresh that runs
    // meanwhile doesn't tell the player a second time.
    const std::string why = std::exchange(RefusedEntry::GuildRaidEnterError_msg, "");
    RefusedEntry::bGuildRaidEnterError = false;
    co_await tellLocalized(localized("Text_GuildRaid_Retry", UtilFunctions::RefusalNote(why)));
}

// ---- Entering the battle ----

void GuildRaidScript::OnStartRaid() {
    // Enter() doesn't test the flag itself, so it relies on being started through here.
    if (!isEntering) start(Enter());
}

// Falls back to a general localised wording if the guild has no list of members or the player
// isn't on it, for example after leaving the guild.
static std::string nameOf(const GuildInfo& guild, int64_t player) {
    if (guild.guild_members)
        for (auto& member : *guild.guild_members)
            if (member->pzguid == player) return withoutCodes(member->name);
    return localized("Text_GuildRaid_SomeMember");
}

Task<> GuildRaidScript::Enter() {
    const During entering(isEntering);
    const FailureNotice failure;
    // Both records stay local, so an entry that fails leaves raidInfo and the screen as they are.
    Shared<GuildInfo> guild;
    Shared<GuildRaidInfo> raid;
    {
        const BusySign busy;
        guild = co_await user().guild().GetGuildInfo(user().userinfo->guildId);
        if (guild) raid = co_await user().guild().GetGuildRaidInfo(user().userinfo->guildId);
    }
    if (!guild || !raid) co_return co_await failure.Tell("Text_GuildInfo_Failed");
    // Tested first, so a fighting member is reported even if the raid is cleared or the player has
    // no entries left.
    if (raid->currentJoinUserPZGUID != 0) {
        const DateTime since = raid->currentJoinUserStartDate;
        co_await tellLocalized(localized("Text_GuildRaid_MemberJoining", nameOf(*guild, raid->currentJoinUserPZGUID),
                                         since.hour(), since.minute()));
        co_return;
    }
    if (raid->allCleared()) {
        co_await MessageBox::Tell("Text_GuildRaid_Clear");
        co_return;
    }
    if (raid->join_count >= entries) {
        co_await MessageBox::Tell("Text_NotEnoughRaidCount");
        co_return;
    }
    // Looked up after the waiting, because the lobby may have gone while the requests ran.
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    const auto stage = GameDataTable::Instance().GetWorldDungeonInfo(raid->raid_dungeon_id);
    if (!lobby || stage.act == 0) co_return;
    // Set only after all checks have passed, so a rejected entry leaves the battle's value alone.
    Battle::RaidRageCount = raid->current_number;
    lobby->OpenBattleParty({.world = stage.world,
                            .act = stage.act,
                            .stage = stage.stage,
                            .difficulty = stage.difficulty,
                            .ignore_ids = make<std::vector<int64_t>>(raid->used_char_infos)});
}

void GuildRaidScript::OnGuildRaidPractice(Object* pressed) {
    if (!guildRaidPracticeScript || !raidInfo) return;
    guildRaidPracticeScript->object().show();
    // The zone is the number before the first underscore in the pressed object's name: 3_Button
    // would give zone 3. Without a number there, zone 1 is used, so renaming these objects changes
    // what they open.
    guildRaidPracticeScript->Initialize(raidInfo, toIntOr(split(pressed->name(), '_').front(), 1));
}

// ---- Rewards ----

void GuildRaidScript::ReceiveReward() { start(TakeReward()); }

Task<> GuildRaidScript::TakeReward() {
    // Refresh() and the reward button can both start this task, and the flag keeps a second
    // request from going out while the first still runs.
    if (isTakingReward) co_return;
    const During takingReward(isTakingReward);
    const int amount = co_await user().guild().RequestGuildRaidReward();
    if (amount <= 0) co_return; // RequestGuildRaidReward() has already shown the reason
    // raidInfo may have become null during the request, because a refresh clears it.
    if (raidInfo) raidInfo->hasRaidReward = false;
    setShown(receiveRewardOFF, true);
    setShown(receiveRewardON, false);
    co_await user().account().UpdateInfo(); // loads the player's new number of guild points
    // The reward has been granted by now, so if no popup can be made, only its display is missing.
    if (Object* popup = UtilFunctions::CreateCommonRewardPopup(object()))
        popup->component<CommonRewardPopup>()->Initialize({{REWARD_TYPE::GUILD_POINT, std::to_string(amount)}},
                                                          localized("Text_GuildRaid_Spoils"),
                                                          localized("Text_GuildRaid_Reward", amount));
}

void GuildRaidScript::OpenRewardList() {
    if (!raidRewardScript || !raidInfo) return;
    raidRewardScript->object().show();
    raidRewardScript->Initialize(raidInfo->raid_dungeon_difficulty);
}

// ---- The stage of the next raid ----

static std::optional<int64_t> stageOf(const Toggle& toggle) {
    // An object named DUNGEON_12 gives 12. Without the prefix, or with something other than a
    // number after it, there is no value, and both callers ignore the toggle.
    const std::string& name = toggle.object().name();
    return name.starts_with(togglePrefix) ? tryInt64(name.substr(std::string_view(togglePrefix).size())) : std::nullopt;
}

void GuildRaidScript::OnDungeonSelectButton() {
    // Begins with the stage that is already set for the next raid, or with 0 if no raid is loaded.
    dungeon_select_id = raidInfo ? raidInfo->next_raid_dungeon_id : 0;
    if (!DungeonSelectPopup) return;
    const int chosen = dungeon_select_id; // a copy, since each set() below changes the field
    // Hidden toggles are included, because the popup is shown only at the end of this method.
    for (Toggle* toggle : DungeonSelectPopup->allBelow<Toggle>(Hidden::Include))
        if (const auto stage = stageOf(*toggle)) toggle->set(*stage == chosen);
    // Restores the field after the calls to set(), so that OK without another choice sends the
    // stage the popup started with.
    dungeon_select_id = chosen;
    DungeonSelectPopup->show();
}

void GuildRaidScript::OnDungeonToggle(Toggle* toggle) {
    const auto stage = stageOf(*toggle);
    // A toggle that is switched off is ignored, so the order in which the old and the new toggle
    // report doesn't matter.
    if (toggle->isOn() && stage) dungeon_select_id = static_cast<int>(*stage);
}

void GuildRaidScript::OnDungeonSelectCancel() { setShown(DungeonSelectPopup, false); }

void GuildRaidScript::OnDungeonSelectOk() {
    if (!isChoosing) start(ChooseDungeon());
}

Task<> GuildRaidScript::ChooseDungeon() {
    const During choosing(isChoosing);
    bool isReserved = false;
    {
        const BusySign busy;
        isReserved = co_await user().guild().SetGuildRaidDungeon(dungeon_select_id);
        co_await nextFrame();
    }
    // The popup closes whether or not the server accepted the stage. The refresh afterwards loads
    // the raid again, so the next opening starts from the stage that the server holds.
    OnDungeonSelectCancel();
    if (isReserved) co_await MessageBox::Tell("Text_GuildRaid_DungeonSelect_Reserved");
    OnRefresh();
}

REGISTER(GuildRaidScript, Component) {
    FIELDS(refreshContainer, zoneSlot, zoneProgress, zoneProgressLabel, bossTexture, stageLabel, raidNumber,
           RemainTimeLabel, RemainLabel, HighScoreTitle, HighScoreText, memberViewGrid, receiveRewardON,
           receiveRewardOFF, enterButtonON, enterButtonOFF, enterButtonLabels, possibleLabel, impossibleLabel,
           raidRewardScript, guildRaidPracticeScript, DungeonSelectButton, DungeonSelectPopup);
    OPERATIONS(Initialize, OnRefresh, OnStartRaid, ReceiveReward, OpenRewardList, OnHelp, OnGuildLobby,
               OnGuildRaidPractice, OnDungeonSelectButton, OnDungeonToggle, OnDungeonSelectOk, OnDungeonSelectCancel);
}

} // namespace game
