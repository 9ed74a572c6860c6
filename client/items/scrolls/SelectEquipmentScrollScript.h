#pragma once

#include "client/items/scrolls/SelectScrollScript.h"

namespace engine {
class Grid;
class Toggle;
} // namespace engine

namespace game {

// Uses a scroll that has arrived by mail and gives an item. The player chooses the item's set and one of its stats.
class SelectEquipmentScrollScript : public SelectScrollScript {
public:
    // Set by the template.
    Ref<Label> OptionSelectionTitle;
    Ref<Grid> StatSelection;
    Ref<Toggle> StatOptionBoxBase; // copied for each stat; has a child "Caption"

    void Initialize(const Shared<MailInformation>& mail);
    bool IsOption() const;

protected:
    std::string WhatIsMissing() const override;
    std::string Question() const override;
    std::vector<std::string> ValuesFor(const RewardInfo& line) const override;
    bool HasArrived(const RewardInformation& reward) const override;

private:
    std::optional<ITEM_STAT> SelectedStat() const;

    ITEM_TYPE scrollItemType{};
    ITEM_GRADE scrollItemGrade{};
};

} // namespace game
