#include "client/data/Constants.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/RepeatedBattle.h"
#include "client/settings/StoredKeys.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/core/Transform.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

// The toggles in the pop-up for repeated battles are stored as 0 for on, and 1 for off.
namespace game {

void PartyScript::OnAutoBattlePanel() {
    if (FullInventory() != SLOT_TYPE::NONE) {
        start(CheckInventoryFull());
        return;
    }
    setShown(autoBattlePopup, true);
    Initialize_AutoToggle();
    setBattleRepeated(true);
}

void PartyScript::CloseAutoBattlePanel() {
    setShown(autoBattlePopup, false);
    setBattleRepeated(false);
}

void PartyScript::OnAutoBattleEnter() { start(StartAutoBattleEnter()); }

Task<> PartyScript::StartAutoBattleEnter() {
    if (!isBattleRepeated()) co_return;
    const int gold = Constants::GetAutoBattleNeedGold(difficult);
    if (user().userinfo->gold < gold) {
        MessageBox::Tell("Text_NotEnoughGold");
        co_return;
    }
    if (!co_await MessageBox::Confirm({.text = localized("Text_AutoBattle_Notice", gold),
                                       .confirm = "Text_OK",
                                       .refuse = "Text_Cancel",
                                       .bNoLocalization = true}))
        co_return;
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(world), 1);
    PlayerPrefsScript::SetInt(StoredKeys::SpeedMode(world), 1);
    co_await StartEnterDungeon();
}

// ---- When the repeated battle stops ----

void PartyScript::Initialize_AutoToggle() {
    for (auto& toggle : autoMenus)
        if (toggle) toggle->set(isSeriesOptionOn(split(toggle->object().name(), '_').at(1).c_str()));
}

void PartyScript::OnBattleFail(Toggle* toggle) { setSeriesOption("BattleFail", toggle->isOn()); }
void PartyScript::OnChapterFinish(Toggle* toggle) { setSeriesOption("ChapterFinish", toggle->isOn()); }
void PartyScript::OnHeroMaxLevel(Toggle* toggle) { setSeriesOption("HeroMaxLevel", toggle->isOn()); }
void PartyScript::OnKeyNotEnough(Toggle* toggle) { setSeriesOption("KeyNotEnough", toggle->isOn()); }
void PartyScript::OnRetryAfter20MinElapsed(Toggle* toggle) { setSeriesOption("RetryAfter20Min", toggle->isOn()); }
void PartyScript::OnPopupIgnore(Toggle* toggle) { setSeriesOption("PopupIgnore", toggle->isOn()); }

void PartyScript::OnAutoDisableToolTip() {
    if (autoBattleDisable)
        UtilFunctions::CreateTooltipBox(autoBattleDisable->transform().position(),
                                        localized("Text_AutoBattle_Disable"));
}

} // namespace game
