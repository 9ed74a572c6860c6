#include "client/battle_ui/result/AutoRepeatInfo.h"

#include <algorithm>

#include "client/battle/EnterBattleInfo.h"
#include "client/data/RewardKind.h"
#include "client/model/BattleKind.h"
#include "client/model/PlayerSession.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static constexpr const char* detailSetting = "AutoRepeatInfo_ShowDetailInfo";

void AutoRepeatInfo::Clear() {
    PlayRepeatCount = PlayRepeatWin = ItemIdx = 0;
    TotalRewardInfo.clear();
    for (auto* totals : {&TotalHeroRewardInfo, &TotalItemRewardInfo, &TotalGrinderRewardInfo, &TotalRuneRewardInfo,
                         &TotalGemRewardInfo})
        totals->clear();
}
static const SessionState forgets(&AutoRepeatInfo::Clear);

void AutoRepeatInfo::AddReward(REWARD_TYPE type, int Count) {
    if (Count < 1) return;
    Total& total = TotalRewardInfo[type];
    if (total.order == 0) total.order = ++ItemIdx;
    total.count += Count;
}

static void add(OrderedMap<std::string, AutoRepeatInfo::Total>& totals, const std::string& key, int count) {
    auto& total = totals[key];
    total.order = ++AutoRepeatInfo::ItemIdx;
    total.count += count;
}

void AutoRepeatInfo::AddHeroReward(const CharacterInformation& hero) { add(TotalHeroRewardInfo, MakeKey(hero), 1); }
void AutoRepeatInfo::AddItemReward(const NewItemInformation& item) { add(TotalItemRewardInfo, MakeKey(item), 1); }
void AutoRepeatInfo::AddGrinderReward(const GrinderInformation& grinder) {
    add(TotalGrinderRewardInfo, MakeKey(grinder), 1);
}
void AutoRepeatInfo::AddRuneReward(const RuneInformation& rune) { add(TotalRuneRewardInfo, MakeKey(rune), 1); }
void AutoRepeatInfo::AddGemReward(REWARD_TYPE type, const std::string& grade, int count) {
    add(TotalGemRewardInfo, MakeKey(type, grade), count);
}

void AutoRepeatInfo::Add(const ReceivedReward& reward) {
    const BaseInformation* thing = reward.thing.get();
    const RewardKind& kind = RewardKind::of(reward.reward);
    if (auto* hero = dynamic_cast<const CharacterInformation*>(thing)) AddHeroReward(*hero);
    else if (auto* item = dynamic_cast<const NewItemInformation*>(thing)) AddItemReward(*item);
    else if (auto* stone = dynamic_cast<const GrinderInformation*>(thing)) AddGrinderReward(*stone);
    else if (auto* rune = dynamic_cast<const RuneInformation*>(thing)) AddRuneReward(*rune);
    else if (kind.amount == RewardAmount::Value1) AddGemReward(kind.type, reward.value0, toIntOr(reward.value1, 0));
    else AddReward(kind.type, kind.isCounted() ? toIntOr(reward.value0, 0) : 1);
}

std::string AutoRepeatInfo::MakeKey(const CharacterInformation& hero) {
    return format("{0}_{1}", hero.vnum, hero.star_rate);
}
std::string AutoRepeatInfo::MakeKey(const NewItemInformation& item) {
    return format("{0}_{1}_{2}", enumText(item.itemType), enumText(item.grade), item.star_rate);
}
std::string AutoRepeatInfo::MakeKey(const GrinderInformation& grinder) {
    return format("{0}_{1}", enumText(grinder.SetType()), enumText(grinder.Grade()));
}
std::string AutoRepeatInfo::MakeKey(const RuneInformation& rune) {
    return format("{0}_{1}", enumText(rune.itemType), enumText(rune.grade));
}
std::string AutoRepeatInfo::MakeKey(REWARD_TYPE type, const std::string& grade) {
    return format("{0}:{1}", enumText(type), grade); // a colon, since names of rewards contain underscores
}

void AutoRepeatInfo::onStarted() {
    ShowKeys();
    if (PlayRepeatCount == 0) setText(PlayInfo, localized("Text_AutoRepeatInfo_First", 1));
    else
        setText(PlayInfo, localized("Text_AutoRepeatInfo_Play", PlayRepeatCount + 1,
                                    static_cast<double>(PlayRepeatWin) / PlayRepeatCount));
    ShowRewards();
    if (PlayerPrefsScript::GetInt(detailSetting) == 1) OnOpenButton();
    else OnCloseButton();
}

void AutoRepeatInfo::ShowKeys() {
    const EnterBattleInfo* battle = UtilFunctions::GetBattleInfo();
    const auto* self = UserDataManager::Instance ? user().userinfo.get() : nullptr;
    const EntriesLeft left = battle && self ? kindOf(battle->world).left : EntriesLeft();
    if (left.name) setText(KeyInfo, localized("Text_AutoRepeatInfo_KeyInfo", localized(left.name), left.count(*self)));
    else setShown(KeyInfo, false);
}

void AutoRepeatInfo::AddLine(int order, const char* section, const std::string& text) {
    Object& line = GridObj->addChild(*InfoObj);
    line.setName(format("{0:D4}_{1}", 9999 - order, section));
    with(Ref<Label>(line.below<Label>(Hidden::Include)), [&](Label& label) { label.text = text; });
}

void AutoRepeatInfo::ShowRewards() {
    if (!GridObj || !InfoObj) return;
    for (const auto& [type, total] : TotalRewardInfo)
        AddLine(total.order, "Reward",
                localized("Text_AutoRepeatInfo_RewardInfo", localized("TextCommonEtc_" + enumText(type)), total.count));

    for (const auto& [key, total] : TotalHeroRewardInfo) {
        const auto parts = split(key, '_');
        const std::string name = localized(format("Text_CharacterName_H{0:D6}", toInt(parts[0])));
        AddLine(total.order, "RewardHero", localized("Text_AutoRepeatInfo_RewardHero", name, total.count, parts[1]));
    }

    itemlist.clear();
    for (const auto& [key, total] : TotalItemRewardInfo) {
        const auto parts = split(key, '_');
        itemlist.push_back({9999 - total.order, toEnum<ITEM_TYPE>(parts[0]), toEnum<ITEM_GRADE>(parts[1]),
                            toInt(parts[2]), total.count});
    }
    std::ranges::stable_sort(itemlist, CompareStar);
    for (const ItemReardInfo& item : itemlist)
        AddLine(9999 - item.id, "RewardItem",
                localized("Text_AutoRepeatInfo_RewardItem", localized(item.TypeLockey()), item.count, item.star_rate,
                          localized(item.GradeLocKey())));

    for (const auto& [key, total] : TotalGemRewardInfo) {
        const std::string name = localized("TextCommonEtc_" + replaced(key, ":", "_"));
        AddLine(total.order, "RewardGem", localized("Text_AutoRepeatInfo_RewardInfo", name, total.count));
    }

    for (const auto& [key, total] : TotalRuneRewardInfo) {
        const auto parts = split(key, '_');
        AddLine(total.order, "RewardRune",
                localized("Text_AutoRepeatInfo_RewardRune", localized("Text_" + parts[0]), total.count,
                          localized("Text_Rune_RUNEGRADE_" + parts[1])));
    }
    InfoObj->hide();
    GridObj->RepositionLater();
}

std::string AutoRepeatInfo::ItemReardInfo::TypeLockey() const { return "Text_" + enumText(type); }
std::string AutoRepeatInfo::ItemReardInfo::GradeLocKey() const { return "Text_Item_ITEMGRADE_" + enumText(grade); }

bool AutoRepeatInfo::CompareStar(const ItemReardInfo& one, const ItemReardInfo& other) {
    return one.star_rate != other.star_rate ? one.star_rate > other.star_rate : CompareGrade(one, other);
}
bool AutoRepeatInfo::CompareGrade(const ItemReardInfo& one, const ItemReardInfo& other) {
    return one.grade > other.grade;
}

void AutoRepeatInfo::OnOpenButton() {
    setShown(OpenButtonObj, false);
    setShown(DropWidgets, true);
    PlayerPrefsScript::SetInt(detailSetting, 1);
}

void AutoRepeatInfo::OnCloseButton() {
    setShown(DropWidgets, false);
    setShown(OpenButtonObj, true);
    PlayerPrefsScript::SetInt(detailSetting, 0);
}

REGISTER(AutoRepeatInfo, Component) {
    FIELDS(PlayInfo, KeyInfo, GridObj, InfoObj, DropWidgets, OpenButtonObj);
    OPERATIONS(OnOpenButton, OnCloseButton);
}

} // namespace game
