#include "client/battle_ui/DefeatResultScript.h"

#include <algorithm>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/ResultPendingInfo.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/Stages.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/store/Json.h"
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
    ShowStageAdvice(result);
    ShowReasons(result);
    ShowGifts();
}

void DefeatResultScript::ShowStageAdvice(const ResultPendingInfo& result) {
    const auto stage =
        GameDataTable::Instance().GetStageRewardInfo(result.world, result.Act, result.Stage, result.difficult);
    const std::string advice = format("Text_Defeat_{0}", stage.id);
    const bool hasAdvice = Localization::has(advice);
    setShown(stageAdvice, hasAdvice);
    setShown(comfort, !hasAdvice);
    if (hasAdvice) setText(stageText, localized(advice));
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

void DefeatResultScript::ShowReasons(const ResultPendingInfo& result) {
    const auto heroes = ownHeroes(result);
    const auto weakest = std::ranges::min_element(heroes, {}, [](auto& hero) {
        return std::pair(hero->LEVEL() == hero->MAX_LEVEL(), hero->REAL_LEVEL());
    });
    if (weakest == heroes.end()) setText(trainReason, localized("Text_Defeat_Train"));
    else {
        const CharacterInformation& hero = **weakest;
        trainee = hero.id;
        const std::string name = localized(hero.proto()->NAME());
        const bool isHighest = hero.LEVEL() == hero.MAX_LEVEL();
        setText(trainReason, !isHighest ? localized("Text_Defeat_TrainHero", name, hero.LEVEL())
                             : hero.star_rate < Constants::MAX_STARS ? localized("Text_Defeat_TrainStar", name)
                                                                     : localized("Text_Defeat_Train"));
    }

    int free = 0, most = -1;
    for (auto& hero : heroes) {
        const auto slots = hero->itemSlots();
        const auto empty = static_cast<int>(std::ranges::count_if(slots, [](auto* slot) { return *slot == 0; }));
        free += empty;
        if (empty <= most) continue;
        most = empty;
        barest = hero->id;
    }
    setText(equipReason, counted("Text_Defeat_Equip", "Free", free));

    const auto& resources = UserDataManager::Instance->userSummonResourceInformation;
    const int scrolls = resources ? resources->normal_scroll + resources->rare_scroll : 0;
    setText(summonReason, counted("Text_Defeat_Summon", "Scrolls", scrolls));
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
    FIELDS(BoxPanelNormal, BoxPanelFirstDefeat, stageAdvice, stageText, comfort, trainReason, equipReason, summonReason,
           gifts);
    OPERATIONS(TodaySkip, OnEnhancement, OnEquipment, OnSummon, ClosePanel);
}

} // namespace game
