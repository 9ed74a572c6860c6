#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

// Sample items and mails for RichAccount, the account for trying out all screens.
namespace game {

struct MailInformation;
class NewItemInformation;

void addSampleItems(OrderedMap<int64_t, Shared<NewItemInformation>>& owned);
void addSampleMails(OrderedMap<int64_t, Shared<MailInformation>>& mails);

} // namespace game
