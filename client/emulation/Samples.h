#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

// Items and mails for the account that has some of everything (RichAccount), with which the whole game can be looked
// at.
namespace game {

struct MailInformation;
class NewItemInformation;

void addSampleItems(OrderedMap<int64_t, Shared<NewItemInformation>>& owned);
void addSampleMails(OrderedMap<int64_t, Shared<MailInformation>>& mails);

} // namespace game
