#pragma once

#include "client/Game.h"

namespace game {

struct MailInformation;
class UserDataManager;

// Whether the mail is a heart from a friend. The mailbox has one tab for hearts, and one for all other mails.
bool isCommunityMail(const MailInformation& mail);

bool hasGifts(const MailInformation& mail); // rewards that the player has not taken yet

// Whether badges point to this mail: it is unread, or still has rewards.
bool isNewMail(const MailInformation& mail);
// Returns how many mails are new. If `community` is true, counts only hearts from friends, otherwise all other mails.
int newMails(const UserDataManager& player, bool community);
bool hasNewMail(const UserDataManager& player);

} // namespace game
