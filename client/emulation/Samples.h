#pragma once

#include "client/Game.h"
#include "engine/base/OrderedMap.h"

// What the rich account has of things that come in many kinds.
namespace game {

struct MailInformation;
class NewItemInformation;

void addSampleItems(OrderedMap<int64_t, Shared<NewItemInformation>>& owned);
void addSampleMails(OrderedMap<int64_t, Shared<MailInformation>>& mails);

} // namespace game
