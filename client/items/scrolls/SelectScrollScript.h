#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

struct MailInformation;
struct RewardInfo;
struct RewardInformation;

// Base of the screens that open a mail and let the player choose what is in it. The choice is sent with the request for
// the mail's rewards.
class SelectScrollScript : public Component {
public:
    // Set by the template.
    Ref<Label> ScrollTitle;
    Ref<Object> SetSelection; // has a toggle for each set, named like SetATK, which can also have an ItemSetInfoSlot

    void OnConfirm();
    void OnClose();

protected:
    void Open(const Shared<MailInformation>& mail, const std::string& title);
    std::optional<ITEM_SET> SelectedSet() const;

    virtual std::string WhatIsMissing() const = 0; // key of a text about the missing choice; empty if complete
    virtual std::string Question() const = 0;
    // Returns the chosen values to be sent for a reward of the mail. Empty if the reward needs no choice.
    virtual std::vector<std::string> ValuesFor(const RewardInfo& line) const = 0;
    virtual bool HasArrived(const RewardInformation& reward) const = 0;

private:
    Task<> UseScroll();

    Shared<MailInformation> mailInfo;
    bool useSelectScrollProcessing = false;
};

std::string chosenName(const Ref<Object>& list); // name of the toggle that is on; empty if all are off

} // namespace game
