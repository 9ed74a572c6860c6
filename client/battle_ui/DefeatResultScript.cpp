#include "client/battle_ui/DefeatResultScript.h"

#include <algorithm>
#include <array>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/BattleAdvice.h"
#include "client/battle_ui/ResultPendingInfo.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/shop/summon/Summoning.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/store/Json.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static constexpr const char* skipped = "TodayDefeatInfo";

bool DefeatResultScript::GetTodayDefeatPanelOpen() {
    const auto stored = PlayerPrefsScript::GetString(skipped);
    if (!stored) return true;
    TodayDefeatInfo info;
    try {
        fromJson(*stored, info);
    } catch (const Error& error) {
        log::warning("The setting {0} cannot be read: {1}", skipped, error.what());
        return true;
    }
    return info.date.date() != DateTime::localNow().date();
}

void DefeatResultScript::Initialize(bool bFirstDefeat, const ResultPendingInfo& result) {
    setShown(BoxPanelFirstDefeat, bFirstDefeat);
    setShown(BoxPanelNormal, !bFirstDefeat);
    ShowBattleAdvice(result);
    ShowReasons(result);
    ShowGifts();
}

void DefeatResultScript::ShowBattleAdvice(const ResultPendingInfo& result) {
    const std::string advice = adviceOn(result);
    setShown(battleAdvice, !advice.empty());
    setShown(comfort, advice.empty());
    setText(battleText, advice);
    constexpr float aside = 24; // of the text on its plate
    if (battlePlate && battleText) battlePlate->width = roundToInt(battleText->printedSize().x + 2 * aside);
}

void DefeatResultScript::ShowGifts() {
    const UserDataManager& player = *UserDataManager::Instance;
    int waiting = 0;
    using enum QUEST_CATEGORY;
    for (auto category : {SCENARIO, DAILY, WEEKLY, MONTHLY, ACHIEVEMENT})
        for (auto& quest : player.QuestsOf(category)) waiting += quest->status == QUEST_STATUS::COMPLETED;
    for (auto& label : gifts) setText(label, waiting == 0 ? "" : localized("Text_Defeat_Gifts", waiting));
}

// ---- Reasons ----

static std::vector<Shared<CharacterInformation>> ownHeroes(const ResultPendingInfo& result) {
    std::vector<Shared<CharacterInformation>> heroes;
    for (auto& hero : result.players) {
        const auto owned = hero.isOwn() ? ownHero(hero.id) : nullptr;
        if (owned) heroes.push_back(owned);
    }
    return heroes;
}

// "3 places are empty", "One place is empty", or the general reason.
static std::string counted(std::string key, const char* what, int count) {
    if (count > 0) key += what;
    if (count == 1) key += "1";
    return localized(key, count);
}

// Whoever stayed at home, is not needed for a free place in the party, and may be consumed.
static std::vector<Shared<CharacterInformation>> foodFor(const ResultPendingInfo& result) {
    std::vector<Shared<CharacterInformation>> food = ownHeroes();
    const auto reserves = reservesFor(result);
    std::erase_if(food, [&](auto& hero) {
        const bool fights =
            std::ranges::any_of(result.players, [&](auto& one) { return one.isOwn() && one.id == hero->id; });
        return fights || std::ranges::count(reserves, hero) > 0 || IsOnlyHealer(hero->id) ||
               !HeroUse::Fusion.WhyNot(hero->id).empty();
    });
    return food;
}

static bool isGrown(const CharacterInformation& hero) { return hero.LEVEL() == hero.MAX_LEVEL(); }

// Whether one of them can raise his level, or give him a star.
static bool canGrow(const CharacterInformation& hero, const std::vector<Shared<CharacterInformation>>& food) {
    if (!isGrown(hero)) return !food.empty();
    const auto givesStar = [&](auto& other) {
        return isGrown(*other) && other->star_rate == hero.star_rate && other->proto()->SkillEnable;
    };
    return hero.star_rate < Constants::MAX_STARS && std::ranges::any_of(food, givesStar);
}

// When all in the party are grown: the best of those at home who would give one of them a star if he were grown, too.
bool DefeatResultScript::ShowFuturePartner(const std::vector<Shared<CharacterInformation>>& party,
                                           const std::vector<Shared<CharacterInformation>>& atHome) {
    Shared<CharacterInformation> partner, grown;
    if (atHome.size() > 1) // the others are his food
        for (auto& hero : party)
            for (auto& other : atHome)
                if (other->star_rate == hero->star_rate && hero->star_rate < Constants::MAX_STARS &&
                    other->proto()->SkillEnable && (!partner || other->REAL_LEVEL() > partner->REAL_LEVEL())) {
                    partner = other;
                    grown = hero;
                }
    if (!partner) return false;
    trainee = partner->id;
    setText(trainReason, localized("Text_Defeat_TrainPartner", localized(partner->proto()->NAME()),
                                   localized(grown->proto()->NAME())));
    return true;
}

void DefeatResultScript::ShowTrainee(const ResultPendingInfo& result) {
    const auto food = foodFor(result), party = ownHeroes(result);
    auto heroes = party;
    std::erase_if(heroes, [&](auto& hero) { return !canGrow(*hero, food); });
    setShown(train, !heroes.empty() || ShowFuturePartner(party, food));
    if (heroes.empty()) return;
    const CharacterInformation& weakest = **std::ranges::min_element(heroes, {}, [](auto& hero) {
        return std::pair(isGrown(*hero), hero->REAL_LEVEL());
    });
    trainee = weakest.id;
    const std::string name = localized(weakest.proto()->NAME());
    setText(trainReason, isGrown(weakest) ? localized("Text_Defeat_TrainStar", name)
                                          : localized("Text_Defeat_TrainHero", name, weakest.LEVEL()));
}

// What nobody wears, by the slot that it fits.
static std::array<std::vector<Shared<NewItemInformation>>, 6> spareItems() {
    std::array<std::vector<Shared<NewItemInformation>>, 6> spare;
    for (auto& [id, item] : *UserDataManager::Instance->ITEMS())
        if (item->equip_char_id == 0 && item->itemType != ITEM_TYPE::NONE)
            spare[static_cast<size_t>(item->SLOT_IDX())].push_back(item);
    return spare;
}

// Counts the empty places that the player has something for. Without one, a finer item for somebody is a reason, too.
void DefeatResultScript::ShowBarest(const ResultPendingInfo& result) {
    const auto spare = spareItems();
    std::array<size_t, 6> empty{};
    int most = 0;
    int64_t plain = 0; // wears something that could be finer
    for (auto& hero : ownHeroes(result)) {
        int fitting = 0;
        for (size_t i = 0; i < spare.size(); i++) {
            const auto worn = ownItem(*hero->itemSlots()[i]);
            if (!worn && !spare[i].empty()) fitting++;
            if (!worn) empty[i]++;
            else if (std::ranges::any_of(spare[i], [&](auto& item) { return item->star_rate > worn->star_rate; }))
                plain = hero->id;
        }
        if (fitting <= most) continue;
        most = fitting;
        barest = hero->id;
    }
    int free = 0;
    for (size_t i = 0; i < spare.size(); i++) free += static_cast<int>(std::min(empty[i], spare[i].size()));
    if (free == 0) barest = plain;
    setShown(equip, barest != 0);
    setText(equipReason, counted("Text_Defeat_Equip", "Free", free));
}

static bool canSummon() {
    using enum SUMMON_TYPE;
    return std::ranges::any_of(std::array{NORMAL_SCROLL, RARE_SCROLL, CRYSTAL_SCROLL, FRIEND_SCROLL},
                               [](auto type) { return canPay(*UserDataManager::Instance, summonWay(type)->price); });
}

// Only what the player can do now.
void DefeatResultScript::ShowReasons(const ResultPendingInfo& result) {
    ShowTrainee(result);
    ShowBarest(result);
    const auto& resources = UserDataManager::Instance->userSummonResourceInformation;
    const int scrolls = resources ? resources->normal_scroll + resources->rare_scroll : 0;
    setShown(summon, canSummon());
    setText(summonReason, counted("Text_Defeat_Summon", "Scrolls", scrolls));
    const auto isOffered = [](const Ref<Object>& way) { return way && way->isShown(); };
    setShown(otherwise, !isOffered(train) && !isOffered(equip) && !isOffered(summon));
}

// ---- What the player touches ----

void DefeatResultScript::TodaySkip(Toggle* toggle) {
    if (toggle->isOn()) PlayerPrefsScript::SetString(skipped, toJson(TodayDefeatInfo{DateTime::localNow()}));
    else PlayerPrefsScript::DeleteKey(skipped);
}

void DefeatResultScript::ToInventory(InventoryMenu::CurrentMenu menu, int64_t hero) {
    LobbyMenu::current = ECurrentMenu::Inventory;
    InventoryMenu::currentMenu = menu;
    InventoryMenu::hero = hero;
    InventoryMenu::IsDefeatResultGo = true;
    ToLobby();
}

void DefeatResultScript::OnEnhancement() { ToInventory(InventoryMenu::CurrentMenu::ENHANCE, trainee); }
void DefeatResultScript::OnEquipment() { ToInventory(InventoryMenu::CurrentMenu::EQUIP, barest); }

void DefeatResultScript::OnSummon() {
    UserDataManager& player = *UserDataManager::Instance;
    LobbyMenu::current = ECurrentMenu::Summon;
    player.start(player.shop().GetUserSummonResourceInformation());
    ToLobby();
}

void DefeatResultScript::ToLobby() {
    UtilFunctions::GetLoadingProgress();
    if (const EnterBattleInfo* battle = UtilFunctions::GetBattleInfo())
        PageDoorScript::LeaveForLobby(battle->world, battle->Act, battle->Stage, battle->difficult);
}

void DefeatResultScript::ClosePanel() {
    object().hide();
    object().destroy();
}

RECORD(DefeatResultScript::TodayDefeatInfo) { FIELDS(date); }
REGISTER(DefeatResultScript, Component) {
    FIELDS(BoxPanelNormal, BoxPanelFirstDefeat, battleAdvice, battlePlate, battleText, comfort, train, equip, summon,
           otherwise, trainReason, equipReason, summonReason, gifts);
    OPERATIONS(TodaySkip, OnEnhancement, OnEquipment, OnSummon, ClosePanel);
}

} // namespace game
