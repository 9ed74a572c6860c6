#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "client/records/Callback.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class RowList;
class Toggle;
} // namespace engine

namespace game {

class MailReaderScript;
class MailSlot;
class RuneInformation;
class NewItemInformation;
class GrinderInformation;
struct MailInformation;
struct RewardInformation;

// The mailbox. One tab lists the hearts that friends have sent, the other tab lists all other mails.
class MailScript : public Component {
public:
    MEMBER_ENUM(MAIL_CATEGORY, EMAIL_GENERAL, EMAIL_COMMUNITY)

    // ---- The list (MailScript.cpp) ----

    std::vector<Ref<Toggle>> menuToggles; // their objects are named like the members of MAIL_CATEGORY
    Ref<RowList> rows;
    Ref<Object> mailListContainer; // hidden until the mails are loaded
    Ref<MailReaderScript> mailReaderScript;
    Ref<Object> GeneralNewObject, CommunityNewObject; // badges of the tabs, with the number of new mails
    Ref<Label> emptyLabel, chooseLabel, countLabel;

    void OpenMailMenu();
    void Initialize();
    void OnToggleMenu(Toggle* toggle);
    void OnReadMail(MailSlot* line);
    void OnDeleteForMailSlot(MailSlot* line);
    void OnDelete(int64_t id);
    void MailExpired(MailSlot* line);
    void OnClose();
    void ShowChosenMail(); // marks the mail that is open

    std::vector<Shared<MailInformation>> slotList; // the mails of the open tab, in the order of the rows
    MAIL_CATEGORY currentCategory = MAIL_CATEGORY::EMAIL_GENERAL;
    bool bDeleting = false;

    // ---- Receiving rewards (MailRewards.cpp) ----

    Ref<Object> itemPopup, runePopup, etcPopup; // templates of the boxes that show what was received

    void OnMailReceive(const Shared<MailInformation>& mail);
    void OnMailReceiveForMailSlot(MailSlot* line);
    void OnMailReceiveAll(); // takes the rewards of all mails of the open tab
    Ref<Button> takeAllButton;

    bool isRecieving = false, isReceiveAll = false;

private:
    Task<> LoadMails();
    Task<> DeleteProcess(int64_t id);
    MAIL_CATEGORY SelectedCategory() const;
    void UpdateMailList(MAIL_CATEGORY category);
    void SetNewMails();
    void ShowRows();
    void RemoveGoneMails(); // removes mails from the list if the player no longer has them

    Task<> MailReceiveProcess(Shared<MailInformation> mail);
    Task<> AllMailRecieveProcess();
    Task<> AllMailRecieveHeartProcess();
    Task<> ShowReceived(Shared<RewardInformation> reward);
    Task<> OpenRewardItemGachaPopup(std::vector<Shared<NewItemInformation>> items);
    Task<> OpenRewardGrinderGachaPopup(std::vector<Shared<GrinderInformation>> grinders);
    Task<> OpenRewardRuneGachaPopup(std::vector<Shared<RuneInformation>> runes);
};

} // namespace game
