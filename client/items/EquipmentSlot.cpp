#include "client/items/EquipmentSlot.h"

#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/widgets/Set.h"

namespace game {

std::array<EquipmentSlot::OptionLine, 4> EquipmentSlot::optionLines() {
    return {{{opt1Stat, opt1Value, opt1Value_01},
             {opt2Stat, opt2Value, opt2Value_01},
             {opt3Stat, opt3Value, opt3Value_01},
             {opt4Stat, opt4Value, opt4Value_01}}};
}

void EquipmentSlot::ShowStat(const Ref<Label>& stat, const Ref<Label>& value, const std::string& name,
                             const std::string& text) {
    const bool shows = !name.empty() && stat && value;
    setShown(stat, shows);
    setShown(value, shows);
    setText(stat, name);
    setText(value, text);
}

void EquipmentSlot::HideStats() {
    ShowStat(mainStat, mainStatValue, "", "");
    for (auto& line : optionLines()) {
        ShowStat(line.stat, line.value, "", "");
        setShown(line.value_01, false);
    }
}

void EquipmentSlot::ShowGrade(int grade) {
    setShown(rim, grade != 0);
    setShown(back, grade != 0);
    if (grade == 0) return;
    const Color color = themeColor("rank" + std::to_string(grade));
    setColor(rim, color);
    setColor(back, color);
}

REGISTER(EquipmentSlot, SlotBase) {
    FIELDS(rim, back, mainStat, mainStatValue, opt1Stat, opt1Value, opt1Value_01, opt2Stat, opt2Value, opt2Value_01,
           opt3Stat, opt3Value, opt3Value_01, opt4Stat, opt4Value, opt4Value_01, newSprite);
}

} // namespace game
