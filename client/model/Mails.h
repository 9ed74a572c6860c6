#pragma once

#include "client/Game.h"

namespace game {

struct MailInformation;
class UserDataManager;

// The mailbox has two tabs: the hearts that friends have sent, and all other mails.
bool isCommunityMail(const MailInformation& mail);

bool hasGifts(const MailInformation& mail); // that are still to be taken

// What the badges of the lobby, of battles and of the mailbox tell of: mails that are unread or still have rewards.
bool isNewMail(const MailInformation& mail);
int newMails(const UserDataManager& player, bool community); // how many, on one of the tabs; expired ones do not count
bool hasNewMail(const UserDataManager& player);

} // namespace game
