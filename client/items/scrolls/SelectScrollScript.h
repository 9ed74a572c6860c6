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

// Base of the screens for scrolls: mails whose reward the player chooses himself. The choice is sent with the request
// for the mail's rewards.
class SelectScrollScript : public Component {
public:
    // Set by the template.
    Ref<Label> ScrollTitle;
    Ref<Object> SetSelection; // has a toggle for each item set, named like SetATK

    void OnConfirm();
    void OnClose();

protected:
    void Open(const Shared<MailInformation>& mail, const std::string& title);
    std::optional<ITEM_SET> SelectedSet() const;

    virtual std::string WhatIsMissing() const = 0; // text key that asks for the missing choice; empty: nothing missing
    virtual std::string Question() const = 0;
    // Returns the player's choice for one reward of the mail, as values for the request. Empty if the reward needs no
    // choice.
    virtual std::vector<std::string> ValuesFor(const RewardInfo& line) const = 0;
    virtual bool HasArrived(const RewardInformation& reward) const = 0;

private:
    Task<> UseScroll();

    Shared<MailInformation> mailInfo;
    bool useSelectScrollProcessing = false;
};

std::string chosenName(const Ref<Object>& list); // name of the toggle that is on; empty if all are off

} // namespace game
