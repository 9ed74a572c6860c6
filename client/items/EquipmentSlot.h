#pragma once

#include <array>
#include <string>

#include "client/ui/SlotBase.h"

namespace game {

// Base of the slots that show an item or a rune. All widgets are optional.
class EquipmentSlot : public SlotBase {
public:
    // Set by templates.
    Ref<Sprite> rim, back; // coloured by the grade
    Ref<Label> mainStat, mainStatValue;
    Ref<Label> opt1Stat, opt1Value, opt1Value_01; // an option's name, its value, and what grinding adds to it
    Ref<Label> opt2Stat, opt2Value, opt2Value_01;
    Ref<Label> opt3Stat, opt3Value, opt3Value_01;
    Ref<Label> opt4Stat, opt4Value, opt4Value_01;
    Ref<Object> newSprite;

    virtual void SetLevel(int level, bool bPreviewMode) = 0;

protected:
    struct OptionLine {
        Ref<Label>&stat, &value, &value_01;
    };
    std::array<OptionLine, 4> optionLines();
    // Fills both labels. An empty name hides them.
    static void ShowStat(const Ref<Label>& stat, const Ref<Label>& value, const std::string& name,
                         const std::string& text);
    void HideStats();
    void ShowGrade(int grade); // 0 hides rim and back
};

} // namespace game
