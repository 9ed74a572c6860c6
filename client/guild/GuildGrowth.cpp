// The guild's emblem and level, and its blessing: a buff that each member can collect.
#include "client/data/Constants.h"
#include "client/guild/GuildPopupInfoScript.h"
#include "client/guild/GuildScript.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Blessing ----

void GuildScript::OnRequestGuildBuff() {
    // Further taps are ignored until the running request, including its message, has ended.
    if (!bClickedGuildBuff) start(RequestGuildBuffProcess());
}
void GuildScript::OnRequestGuildBuffOff(Object* button) { Hint(*button, "Text_GuildBuff_NotYet"); }
void GuildScript::OpenBuffListInfo() { OpenTable(GuildPopupInfoScript::GUILD_POPUP_TYPE::Buff); }

Task<> GuildScript::RequestGuildBuffProcess() {
    const During opening(bClickedGuildBuff);
    if (co_await GuildInspectionProcess()) co_return;
    bool isBlessed = false;
    {
        // The block ends the busy sign before the message box opens.
        const BusySign busy;
        isBlessed = std::get<0>(co_await user().guild().RequestGuildBuff());
    }
    // Without a blessing the buttons stay as they are, so the player can ask again.
    if (!isBlessed) co_return;
    co_await MessageBox::Tell("Text_GuildContributionBuff", "Text_OK");
    setShown(getBuffOn, false);
    setShown(getBuffOff, true);
    ReloadLobby();
}

// ---- Emblem ----

void GuildScript::OpenChangeGuildMark() {
    if (!guildPopupInfoScript) return;
    guildPopupInfoScript->object().show();
    guildPopupInfoScript->Initialize_GuildMark();
}
void GuildScript::OnChangeGuildMark() {
    if (!bClickedChangeGuildMark) start(ChangeGuildMarkProcess());
}

// Checks in order: the inspection, the choice of an emblem, the player's consent and his gold.
// Only then is the request sent, so each early return leaves the guild and the gold untouched.
Task<> GuildScript::ChangeGuildMarkProcess() {
    const During changing(bClickedChangeGuildMark);
    if (co_await GuildInspectionProcess()) co_return;
    const auto guild = MY_GUILD_INFO();
    // 0 means that no emblem is chosen, and it also covers a missing pop-up. If the guild has
    // emblem 7, choosing 7 is refused and choosing 9 goes on. Without a guild record only the test
    // for 0 applies.
    const int emblem = guildPopupInfoScript ? guildPopupInfoScript->EMBLEM : 0;
    if (emblem == 0 || (guild && guild->emblem == emblem)) { // no new emblem: the player would pay for nothing
        co_await MessageBox::Tell("Text_GuildMark_NotChosen", "Text_OK");
        co_return;
    }
    constexpr int price = Constants::GUILD_MARK_CHANGE_GOLD; // gold; the server subtracts it
    if (!co_await MessageBox::Confirm(localized("Text_GuildMark_Change_MessageBox", price))) co_return;
    // Tested after the question, so it uses the gold that the player has when he agrees. Exactly
    // the price is enough.
    if (user().userinfo->gold < price) {
        co_await MessageBox::Tell("Text_NotEnoughGold", "Text_OK");
        co_return;
    }
    bool isChanged = false;
    {
        const BusySign busy;
        isChanged = co_await user().guild().RequestGuildMark(emblem);
    }
    if (!isChanged) co_return;
    co_await MessageBox::Tell("Text_GuildMark_Success", "Text_OK");
    // Tested again, since the pop-up may have gone during the waits above.
    if (guildPopupInfoScript) guildPopupInfoScript->OnClose();
    ShowHall();
}

// ---- Level ----

void GuildScript::OnRequestGuildLevelUp() { start(RequestGuildLevelUpProcess()); }

Task<> GuildScript::RequestGuildLevelUpProcess() {
    if (co_await GuildInspectionProcess()) co_return;
    bool hasGrown = false;
    {
        const BusySign busy;
        hasGrown = co_await user().guild().RequestGuildLevelUp();
    }
    // Runs as a task of its own, so this one ends without waiting for it. If the guild hasn't
    // grown, nothing is shown anew.
    if (hasGrown) start(GuildContributionProcess());
}

} // namespace game
