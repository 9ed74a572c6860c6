#pragma once

#include "client/items/scrolls/SelectScrollScript.h"

namespace game {

// Uses a scroll that gives a grinder. The player chooses the grinder's item set.
class SelectGrinderScrollScript : public SelectScrollScript {
public:
    void Initialize(const Shared<MailInformation>& mail);

protected:
    std::string WhatIsMissing() const override;
    std::string Question() const override;
    std::vector<std::string> ValuesFor(const RewardInfo& line) const override;
    bool HasArrived(const RewardInformation& reward) const override;
};

} // namespace game
