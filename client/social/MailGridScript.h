#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class MailSlot;
struct MailInformation;

// A plain list that shows only the titles of mails.
class MailGridScript : public Component {
public:
    Ref<MailSlot> slotBase; // copied for each mail

    void UpdateGrid(const std::vector<Shared<MailInformation>>& mails);
};

} // namespace game
