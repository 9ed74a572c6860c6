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

// A mail that lets the player choose what is in it. The choice travels with the request for the mail's rewards.
class SelectScrollScript : public Component {
public:
    // Set by the template.
    Ref<Label> ScrollTitle;
    Ref<Object> SetSelection; // has a toggle for each set, named like it; with an ItemSetInfoSlot that tells about it

    void OnConfirm();
    void OnClose();

protected:
    void Open(const Shared<MailInformation>& mail, const std::string& title);
    std::optional<ITEM_SET> SelectedSet() const;

    virtual std::string WhatIsMissing() const = 0; // a key; empty: everything is chosen
    virtual std::string Question() const = 0;
    virtual std::vector<std::string> ValuesFor(const RewardInfo& line) const = 0; // empty for lines without a choice
    virtual bool HasArrived(const RewardInformation& reward) const = 0;

private:
    Task<> UseScroll();

    Shared<MailInformation> mailInfo;
    bool useSelectScrollProcessing = false;
};

std::string chosenName(const Ref<Object>& list); // of the toggle that is on; empty: none

} // namespace game
