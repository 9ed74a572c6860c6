#include "client/social/MailScript.h"

#include <algorithm>

#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Mails.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/SocialRecords.h"
#include "client/social/MailReaderScript.h"
#include "client/social/MailSlot.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

using enum MailScript::MAIL_CATEGORY;

static MailScript::MAIL_CATEGORY categoryOf(const Toggle& tab) {
    return toEnum<MailScript::MAIL_CATEGORY>(tab.object().name());
}
static bool belongsTo(const MailInformation& mail, MailScript::MAIL_CATEGORY category) {
    return !mail.EXPIRED() && isCommunityMail(mail) == (category == EMAIL_COMMUNITY);
}
static bool hasMails(const Toggle& tab) {
    return std::ranges::any_of(*user().mailInfos,
                               [&](auto& entry) { return belongsTo(*entry.second, categoryOf(tab)); });
}

void MailScript::OpenMailMenu() { OpenPopup(object().name()); }

void MailScript::Initialize() {
    setShown(mailListContainer, false);
    setShown(mailReaderScript, false);
    SetNewMails();
    const bool isChosen = std::ranges::any_of(menuToggles, [](auto& tab) { return tab->isOn(); });
    if (!isChosen && !menuToggles.empty()) menuToggles[0]->setQuietly(true);
    start(LoadMails());
}

Task<> MailScript::LoadMails() {
    BusySign busy;
    co_await user().social().UpdateMailInfo();
    setShown(mailListContainer, true);
    UpdateMailList(SelectedCategory());
    const auto other = std::ranges::find_if(menuToggles, [](auto& tab) { return hasMails(*tab); });
    if (slotList.empty() && other != menuToggles.end()) (*other)->set(true);
}

void MailScript::OnClose() {
    if (!TellLobby("CloseMailMenu") && UIBattleHUD::Current()) UIBattleHUD::Current()->CloseMailMenu();
    CloseScreen(object());
}

// ---- The list ----

MailScript::MAIL_CATEGORY MailScript::SelectedCategory() const {
    for (auto& tab : menuToggles)
        if (tab->isOn()) return categoryOf(*tab);
    return EMAIL_GENERAL;
}

void MailScript::OnToggleMenu(Toggle* toggle) {
    if (!toggle->isOn() || isRecieving || isReceiveAll) return;
    if (mailReaderScript) mailReaderScript->PlayClose();
    UpdateMailList(categoryOf(*toggle));
}

void MailScript::UpdateMailList(MAIL_CATEGORY category) {
    currentCategory = category;
    slotList.clear();
    for (auto& [id, mail] : *user().mailInfos)
        if (belongsTo(*mail, category)) slotList.push_back(mail);
    ShowRows();
    if (rows) rows->scrollToStart();
    SetNewMails();
}

void MailScript::ShowRows() {
    const int count = static_cast<int>(slotList.size());
    const auto gifts = std::ranges::count_if(slotList, [](auto& mail) { return hasGifts(*mail); });
    setShown(emptyLabel, count == 0);
    setShown(chooseLabel, count > 0);
    setEnabled(takeAllButton, gifts > 0);
    setText(countLabel, count == 0 ? "" : localized("Text_Mail_Count", count, gifts));
    if (!rows) return;
    rows->fill = [this](int index, Object& row) {
        auto& slot = *row.component<MailSlot>();
        const auto mail = slotList.at(static_cast<size_t>(index));
        setShown(slot.chosenMark, mailReaderScript && mailReaderScript->currentMailInfo == mail);
        slot.Initialize(mail); // must come last: if the mail has expired, the row is filled again with another mail
    };
    rows->setCount(count);
    rows->refresh();
}

void MailScript::ShowChosenMail() {
    if (rows) rows->refresh();
    SetNewMails(); // the mail that was read is no longer new
}

void MailScript::SetNewMails() {
    auto& player = user();
    const int general = newMails(player, false), community = newMails(player, true);
    const auto show = [](const Ref<Object>& badge, int count) {
        setShown(badge, count > 0);
        if (badge) setText(badge->below<Label>(), std::to_string(count));
    };
    show(GeneralNewObject, general);
    show(CommunityNewObject, community);
    player.bHasNewMailEvent = general + community > 0;
    TellLobby("UpdateNotifies");
}

void MailScript::RemoveGoneMails() {
    const auto isGone = [](auto& mail) { return !user().mailInfos->contains(mail->id); };
    const auto open = mailReaderScript ? mailReaderScript->currentMailInfo : nullptr;
    if (open && isGone(open)) mailReaderScript->PlayClose();
    std::erase_if(slotList, isGone);
    ShowRows();
    SetNewMails();
}

void MailScript::MailExpired(MailSlot* line) {
    const auto mail = line->mailInfo;
    if (mailReaderScript && mailReaderScript->currentMailInfo == mail) mailReaderScript->PlayClose();
    std::erase(slotList, mail);
    ShowRows();
    SetNewMails();
}

// ---- Single mails ----

void MailScript::OnReadMail(MailSlot* line) {
    if (!mailReaderScript) return;
    mailReaderScript->Initialize(line->mailInfo);
    ShowChosenMail();
}

void MailScript::OnDeleteForMailSlot(MailSlot* line) { OnDelete(line->mailInfo->id); }
void MailScript::OnDelete(int64_t id) { start(DeleteProcess(id)); }

Task<> MailScript::DeleteProcess(int64_t id) {
    co_await until([this] { return !bDeleting; });
    const During deleting(bDeleting);
    BusySign busy;
    co_await user().social().DeleteMail(id);
    RemoveGoneMails();
}

REGISTER(MailScript, Component) {
    FIELDS(menuToggles, rows, mailListContainer, mailReaderScript, GeneralNewObject, CommunityNewObject, emptyLabel,
           chooseLabel, countLabel, takeAllButton, itemPopup, runePopup, etcPopup);
    OPERATIONS(OpenMailMenu, Initialize, OnToggleMenu, OnReadMail, OnDeleteForMailSlot, MailExpired, OnClose);
    OPERATIONS(OnMailReceiveForMailSlot, OnMailReceiveAll);
}

} // namespace game
