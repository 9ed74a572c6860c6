/*
 * Sets up one text field of the cheat panel for the chosen kind of cheat and lets its text be
 * picked from a list. Initialize empties the field, then uses slotType as a position in the values
 * that valuesOf gives for the kind. AddList stores the choices, which OnPopupListShow hands to the
 * shared pop-up. A choice comes back to OnValueChange, which writes it to the field and submits
 * it. Heroes are listed by name but entered by number, so HeroDataSetting fills HeroVnum together
 * with the list.
 */
#include "client/check/CheatInputSlot.h"

#include "client/data/Enumerations.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/ui/SelectWindowPopup.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/TextInput.h"

namespace game {

static const std::vector<std::string> ItemSetArr = {"A", "D", "H", "CR", "CD", "REC", "IG", "ST", "AS", "PR"};
static const std::vector<std::string> ItemTypeArr = {"SWORD", "PLATE", "ROBE", "EAR", "NECK", "RING"};
static const std::vector<std::string> GradeArr = {"N", "M", "R", "H", "L"};
static const std::vector<std::string> StarArr = {"1", "2", "3", "4", "5", "6"};
static const std::vector<std::string> RunTypeArr = {"def", "atk", "effect", "cool", "skill", "key", "itemdrop"};
static constexpr int HeroArr[] = {801500, 817400, 815500, 87402,  89202,  90102,  92502,  95502,
                                  137202, 139302, 140102, 141402, 145202, 146302, 701402, 702202};

struct CheatValue {
    const char* label;
    std::vector<std::string> choices;
};

// The order of a list decides which field gets a value: the first goes to VALUE00, the second to
// VALUE01. Kinds without a list of their own get `none`, so their fields stay blank.
static const std::vector<CheatValue>& valuesOf(CHEAT_TYPE kind) {
    using List = std::vector<CheatValue>;
    static const List hero = {{"vnum", {}}, {"star", {}}, {"level", {}}, {"count", {}}}, item = {{"DropID", {}}},
                      build = {{"set", ItemSetArr}, {"type", ItemTypeArr}, {"grade", GradeArr}, {"star", StarArr}},
                      rune = {{"type", RunTypeArr}, {"grade", GradeArr}, {"Count", {}}},
                      grinder = {{"grade", GradeArr}, {"set", ItemSetArr}, {"Count", {}}}, none;
    static const List mail = [] {
        List values = {{"RewardType", {}}, {"value0", {}}, {"value1", {}}, {"count", {}}};
        for (auto& member : enumTable<REWARD_TYPE>().members()) values.front().choices.push_back(member.name);
        return values;
    }();
    switch (kind) {
        case CHEAT_TYPE::hero: return hero;
        case CHEAT_TYPE::item: return item;
        case CHEAT_TYPE::itembuildmax:
        case CHEAT_TYPE::superitem: return build;
        case CHEAT_TYPE::rune2: return rune;
        case CHEAT_TYPE::grinderset: return grinder;
        case CHEAT_TYPE::sendmail: return mail;
        default: return none;
    }
}

void CheatInputSlot::Initialize(CHEAT_TYPE kind) {
    cheatType = kind;
    input->placeholder.clear();
    input->set("");
    // Drops the choices of the former kind first, so that a field the new kind doesn't use also
    // loses its list button.
    AddList({});
    const auto& values = valuesOf(kind);
    // TYPE comes before VALUE00 in the enum, so its difference wraps round to a huge size_t and
    // fails the check below. VALUE02 gives 2: for `rune2` that is "Count", while `item` has only
    // one value and leaves the field blank.
    const size_t index = static_cast<size_t>(slotType) - static_cast<size_t>(CHEATSLOT_TYPE::VALUE00);
    if (index >= values.size()) return;
    input->placeholder = values[index].label;
    AddList(kind == CHEAT_TYPE::hero && index == 0 ? HeroDataSetting() : values[index].choices);
}

void CheatInputSlot::AddList(const std::vector<std::string>& texts) {
    choices = texts;
    setShown(listButton, !choices.empty());
}

std::vector<std::string> CheatInputSlot::HeroDataSetting() {
    std::vector<std::string> names;
    HeroVnum.clear();
    for (int vnum : HeroArr)
        if (auto hero = GameDataTable::Instance().GetHeroInfo(vnum)) {
            names.push_back(localized(hero->NAME()));
            HeroVnum.set(names.back(), vnum);
        }
    return names;
}

void CheatInputSlot::OnPopupListShow() {
    // The pop-up may answer after this field is gone, hence the test of the Ref.
    popupList->Initialize(localized(input->placeholder), choices, -1, [slot = Ref<CheatInputSlot>(this)](int chosen) {
        if (slot) slot->OnValueChange(slot->choices.at(static_cast<size_t>(chosen)));
    });
}

void CheatInputSlot::OnValueChange(const std::string& chosen) {
    const int64_t* hero = cheatType == CHEAT_TYPE::hero ? HeroVnum.find(chosen) : nullptr;
    input->set(hero ? std::to_string(*hero) : chosen);
    input->Submit();
}

REGISTER(CheatInputSlot, Component) {
    FIELDS(input, popupList, listButton, slotType);
    OPERATIONS(OnPopupListShow);
}

} // namespace game
