#include "client/battle_ui/result/DefeatResultScript.h"

#include <algorithm>
#include <array>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle_ui/result/BattleAdvice.h"
#include "client/battle_ui/result/ResultPendingInfo.h"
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
#include "engine/base/Text.h"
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
    ShowGifts(result.keysBack);
}

void DefeatResultScript::ShowBattleAdvice(const ResultPendingInfo& result) {
    const std::string advice = adviceOn(result);
    setShown(battleAdvice, !advice.empty());
    setShown(comfort, advice.empty());
    setText(battleText, advice);
    constexpr float margin = 24; // free width on each side of the text
    if (battlePlate && battleText) battlePlate->width = roundToInt(battleText->printedSize().x + 2 * margin);
}

void DefeatResultScript::ShowGifts(int keysBack) {
    const auto& player = user();
    int waiting = 0;
    using enum QUEST_CATEGORY;
    for (auto category : {SCENARIO, DAILY, WEEKLY, MONTHLY, ACHIEVEMENT})
        for (auto& quest : player.QuestsOf(category)) waiting += quest->status == QUEST_STATUS::COMPLETED;
    std::vector<std::string> texts;
    if (keysBack > 0) texts.push_back(localized("Text_Defeat_KeysBack", keysBack));
    if (waiting > 0) texts.push_back(localized("Text_Defeat_Gifts", waiting));
    for (auto& label : gifts) setText(label, joined(texts, "  ·  "));
}

// ---- Reasons ----

static PartyHeroes ownHeroes(const ResultPendingInfo& result) {
    PartyHeroes heroes;
    for (auto& hero : result.players) {
        const auto owned = hero.isOwn() ? ownHero(hero.id) : nullptr;
        if (owned) heroes.push_back(owned);
    }
    return heroes;
}

static void show(const Improvement& way, const Ref<Object>& button, const Ref<Label>& reason) {
    setShown(button, static_cast<bool>(way));
    setText(reason, way.reason);
}

// Shows the buttons for what the player can do now, each with its reason.
void DefeatResultScript::ShowReasons(const ResultPendingInfo& result) {
    const auto party = ownHeroes(result), spare = spareHeroes(party, reservesFor(result));
    training = waysToGrow(party, spare);
    gear = waysToEquip(party);
    const Improvement heroes = waysToSummon();
    show(training, train, trainReason);
    show(gear, equip, equipReason);
    show(heroes, summon, summonReason);
    setShown(otherwise, !training && !gear && !heroes);
}

// ---- What the player touches ----

void DefeatResultScript::TodaySkip(Toggle* toggle) {
    if (toggle->isOn()) PlayerPrefsScript::SetString(skipped, toJson(TodayDefeatInfo{DateTime::localNow()}));
    else PlayerPrefsScript::DeleteKey(skipped);
}

void DefeatResultScript::OnEnhancement() { follow(training); }
void DefeatResultScript::OnEquipment() { follow(gear); }
void DefeatResultScript::OnSummon() { follow({.kind = Improvement::Summon}); }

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
