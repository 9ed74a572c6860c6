// All kinds of rewards except currencies and the kinds that features declare in their own sources.
#include "client/data/Constants.h"
#include "client/data/Costumes.h"
#include "client/data/Grinders.h"
#include "client/data/Heroes.h"
#include "client/data/Items.h"
#include "client/data/MemberText.h"
#include "client/data/RewardKind.h"
#include "client/data/Runes.h"
#include "client/data/SpecialUnits.h"
#include "client/data/Tables.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

using Reward = const RewardInfo&;
using Values = std::vector<FormatValue>;

const GameDataTable& tables() { return GameDataTable::Instance(); }

Values value0(Reward reward) { return {reward.value0}; }

// ---- Heroes ----

std::string heroIcon(Reward reward) {
    const int vnum = toInt(reward.value0);
    if (auto hero = tables().GetHeroInfo(vnum)) return hero->FACE();
    throw MissingKeyError(format("[GetRewardIconPath] Not found vnum : {0}", vnum));
}

std::string heroPicture(Reward reward) {
    const int vnum = toIntOr(reward.value0, 0);
    if (isPrincess(vnum)) return "NARSEER";
    switch (vnum) {
        case Constants::VNUM_SkillChic: return "SKILLCHIC";
        case dumplingNumber: return "MAXCHIC";
        case Constants::VNUM_TransChic: return "TRANSCHIC";
        case 816500: return "SUNCHIC";
        case Constants::VNUM_SuperChic: return "SUPERCHIC";
        default: return {};
    }
}

int heroStars(Reward reward) {
    if (const int stars = toIntOr(reward.value1, 0)) return stars;
    const auto hero = tables().GetHeroInfo(toIntOr(reward.value0, 0));
    return hero ? hero->StartStarRate : 0;
}

std::string heroName(Reward reward) {
    const auto hero = tables().GetHeroInfo(toIntOr(reward.value0, 0));
    return hero ? hero->NAME() : "";
}

Values heroValues(Reward reward) {
    const auto hero = tables().GetHeroInfo(toInt(reward.value0));
    return {reward.value1, hero ? localized(hero->NAME()) : std::string()};
}

std::string costumeIcon(Reward reward) {
    const auto costume = tables().GetHeroCostumeData(toIntOr(reward.value0, 0));
    return costume ? costume->FACE() : "";
}

// ---- Items: value0 is a type, value1 a random box. Items to choose: value0 is the star rank, value1 the grade ----

std::string itemIcon(std::string_view piece, std::string_view star, std::string_view grade) {
    return format("ItemNew/{0}{1}_{2}", equalsIgnoringCase(piece, "earring") ? "Orb" : piece, star, grade);
}

std::string bestItem(Reward reward) {
    const auto box = tables().GetItemPerData(toInt(reward.value1));
    return reward.value0 == "NONE" ? "ItemNew/None"
                                   : itemIcon(reward.value0, box->GetItemMaxStar(), box->GetItemMaxGrade());
}
std::string worstItem(Reward reward) {
    const auto box = tables().GetItemPerData(toInt(reward.value1));
    return reward.value0 == "NONE" ? "ItemNew/None"
                                   : itemIcon(reward.value0, box->GetItemMinStar(), box->GetItemMinGrade());
}

std::string itemPicture(Reward reward) {
    const int number = toIntOr(reward.value0, 0);
    return format("ITEM0{0}", number >= 1 && number <= 4 ? number : 0);
}

int itemStars(Reward reward) {
    for (auto& box : tables().GetItemPerDatas())
        if (box->id == toIntOr(reward.value1, 0)) return box->GetMinStar();
    return 0;
}

Values itemValues(Reward reward) {
    return {tables().GetItemPerData(toInt(reward.value1))->GetMinStar(), reward.value2};
}

std::string chosenItemIcon(Reward reward) {
    const std::string name = enumText(reward.reward);
    return itemIcon(name.substr(name.rfind('_') + 1), format("{0:D2}", toInt(reward.value0)),
                    format("{0:D2}", toEnum<ITEM_GRADE>(upper(reward.value1))));
}

int chosenItemStars(Reward reward) { return toIntOr(reward.value0, 0); }

// ---- Runes: value0 is a type, value1 a random box ----

std::string runeIcon(Reward reward, const CRunePerData& box, RUNE_GRADE grade) {
    if (box.IsOnlySpecialRune()) return RuneInformation::SPECIAL_ICON_PATH;
    RuneInformation rune;
    rune.itemType =
        static_cast<RUNE_TYPE>(enumTable<RUNE_TYPE>().exact(reward.value0).value_or(toIntOr(reward.value0, 0)));
    rune.grade = grade;
    return rune.ICON_PATH();
}
std::string bestRune(Reward reward) {
    const auto box = tables().GetRunePerData(toInt(reward.value1));
    return runeIcon(reward, *box, box->GetMaxGrade());
}
std::string worstRune(Reward reward) {
    const auto box = tables().GetRunePerData(toInt(reward.value1));
    return runeIcon(reward, *box, box->GetMinGrade());
}

std::string runeName(Reward reward) { return "Text_Rune_" + reward.value0; }

Values runeValues(Reward reward) {
    const RUNE_GRADE grade = tables().GetRunePerData(toInt(reward.value1))->GetMinGrade();
    return {memberText<"Text_Rune_RUNEGRADE_">(grade), reward.value2};
}

// ---- Grinders ----

std::string grinderIcon(Reward reward) { return tables().GetGrinderIconPath(toIntOr(reward.value0, 0)).value_or(""); }
std::string grinderName(Reward reward) { return tables().GrinderName_Id(toIntOr(reward.value0, 0)).value_or(""); }
RewardInfo grinderOf(Reward box) {
    const auto weights = tables().GetGrinderPerData(toInt(box.value1));
    const auto stones = weights->GetGrinderIDs();
    const int* stone =
        gameRandom().pick(stones, [&](int id) { return weights->WeightOf(*tables().GetGrinderInfo_Id(id)); });
    return {box.reward, std::to_string(stone ? *stone : 0), ""};
}

// ---- Summon scrolls: value0 is the hero's star rank ----

std::string eventScrollIcon(Reward reward) {
    const int stars = toIntOr(reward.value0, 0);
    return stars == 4 ? "etc/event_scroll_op" : stars == 5 ? "etc/unique_scroll_op" : "etc/job_scroll";
}
std::string eventScrollPicture(Reward reward) {
    const int stars = toIntOr(reward.value0, 0);
    return stars == 4 ? "EVENTSCROLL00" : stars == 5 ? "RARESCROLL02" : "";
}
std::string selectScrollIcon(Reward reward) {
    return toIntOr(reward.value0, 0) == 5 ? "etc/select_unique_scroll" : "etc/select_scroll";
}
std::string selectScrollPicture(Reward reward) {
    const int stars = toIntOr(reward.value0, 0);
    if (stars == 5) return "SELECTSCROLL01";
    return stars != 4 ? "" : toIntOr(reward.value1, 0) == 3 ? "SELECTSCROLL02" : "SELECTSCROLL00";
}

// ---- The rows ----

using enum RewardAmount;

RewardKindRow chosenItem(const char* name) {
    return {.name = name,
            .icon = chosenItemIcon,
            .amount = Nothing,
            .stars = chosenItemStars,
            .room = SLOT_TYPE::ITEM,
            .chooser = "SelectEquipmentScrollScript"};
}

const RewardKind kinds[] = {
    RewardKind({.name = "NONE", .amount = Nothing}),
    RewardKind({.name = "HERO",
                .icon = heroIcon,
                .picture = heroPicture,
                .amount = One,
                .stars = heroStars,
                .title = heroName,
                .values = heroValues,
                .popup = RewardPopup::Hero,
                .room = SLOT_TYPE::HERO,
                .refersTo = {"hero_table", "vnum"}}),
    RewardKind({.name = "ITEM",
                .icon = bestItem,
                .iconInMail = worstItem,
                .picture = itemPicture,
                .amount = One,
                .stars = itemStars,
                .values = itemValues,
                .popup = RewardPopup::ItemBox,
                .room = SLOT_TYPE::ITEM,
                .refersTo = {"itemperdata", "id", true}}),
    RewardKind({.name = "RUNE",
                .icon = bestRune,
                .iconInMail = worstRune,
                .amount = One,
                .title = runeName,
                .values = runeValues,
                .popup = RewardPopup::RuneBox,
                .room = SLOT_TYPE::RUNE,
                .refersTo = {"runeperdata", "id", true}}),
    RewardKind({.name = "GRINDER",
                .icon = grinderIcon,
                .picture = "GRINDER00",
                .amount = Nothing,
                .title = grinderName,
                .content = "Text_Grinder_PopupMain",
                .values = [](Reward reward) { return Values{toInt(reward.value2)}; },
                .open = grinderOf,
                .room = SLOT_TYPE::GRINDER,
                .refersTo = {"GrinderPerData", "Id", true}}),
    RewardKind({.name = "COSTUME", .icon = costumeIcon, .amount = One, .refersTo = {"HeroCostumeData", "Id"}}),

    RewardKind({.name = "EXP", .icon = "etc/exp_icon", .counter = &RewardInformation::EXP}),
    RewardKind(
        {.name = "USER_EXP", .icon = "etc/exp02_icon", .values = value0, .counter = &RewardInformation::USER_EXP}),
    RewardKind({.name = "EXP2X",
                .icon = "etc/exp2x",
                .picture = "EXPX01",
                .amount = Minutes,
                .values = [](Reward reward) { return Values{toIntOr(reward.value2, 0) / 1440}; }}),
    RewardKind({.name = "EVENT_ITEM_00", .icon = "etc/event_item_00", .counter = &RewardInformation::EVENT_ITEM_00}),

    RewardKind({.name = "EVENT_SCROLL",
                .icon = eventScrollIcon,
                .picture = eventScrollPicture,
                .amount = Nothing,
                .values = value0,
                .room = SLOT_TYPE::HERO}),
    RewardKind({.name = "JOB_SCROLL",
                .icon = "etc/job_scroll",
                .picture = "JOBSCROLL00",
                .amount = Nothing,
                .room = SLOT_TYPE::HERO,
                .chooser = "SummonJobScript"}),
    RewardKind({.name = "SELECT_SCROLL",
                .icon = selectScrollIcon,
                .picture = selectScrollPicture,
                .amount = Nothing,
                .values = value0,
                .room = SLOT_TYPE::HERO,
                .chooser = "SummonSelectScript"}),
    RewardKind(chosenItem("SELECT_ITEM_SWORD")),
    RewardKind(chosenItem("SELECT_ITEM_PLATE")),
    RewardKind(chosenItem("SELECT_ITEM_ROBE")),
    RewardKind(chosenItem("SELECT_ITEM_EARRING")),
    RewardKind(chosenItem("SELECT_ITEM_NECKLACE")),
    RewardKind(chosenItem("SELECT_ITEM_RING")),
    RewardKind({.name = "SELECT_GRINDER",
                .icon = "etc/GRINDER_PACKAGE",
                .amount = Nothing,
                .room = SLOT_TYPE::GRINDER,
                .chooser = "SelectGrinderScrollScript"}),
};

} // namespace
} // namespace game
