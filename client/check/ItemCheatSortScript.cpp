/*
 * Keeps the one choice of a toggle group, stores it in the player's settings and translates it to
 * the server's code. Initialize restores the stored choice, and OnToggle takes and stores a new
 * one. Both go through Choose, which sets KeyName and CheatKeyString together and updates the
 * marks.
 */
#include "client/check/ItemCheatSortScript.h"

#include "client/settings/PlayerPrefsScript.h"
#include "engine/core/Object.h"
#include "engine/widgets/Toggle.h"

namespace game {

using Codes = std::vector<std::pair<std::string, std::string>>;
// Returns the names of a group's toggles, each with its code for the server. The first toggle is the default.
static const Codes& codesOf(ItemCheatSortScript::SORTTYPE type) {
    // Indexed by SORTTYPE, so the lists must keep the order of that enum: ITEM, SET, GRADE, STAR,
    // NONE. The blank entry for NONE keeps its index within the array.
    static const Codes codes[] = {
        {{"SWORD", "SWORD"},
         {"PLATE", "PLATE"},
         {"ROBE", "ROBE"},
         {"ORB", "EAR"},
         {"NECKLACE", "NECK"},
         {"RING", "RING"}},
        {{"ATK", "A"},
         {"DEF", "D"},
         {"CRIDMG", "CD"},
         {"STUN", "ST"},
         {"HP", "H"},
         {"CRIRATE", "CR"},
         {"IGNOREDEF", "IG"},
         {"RECOVERY", "REC"}},
        {{"NORMAL", "N"}, {"MAGIC", "M"}, {"RARE", "R"}, {"HEROIC", "H"}, {"LEGNED", "l"}},
        {{"1", "1"}, {"2", "2"}, {"3", "3"}, {"4", "4"}, {"5", "5"}, {"6", "6"}},
        {{"", ""}},
    };
    return codes[static_cast<size_t>(type)];
}

static std::string settingOf(ItemCheatSortScript::SORTTYPE type) { return "ItemCheatSort_" + enumText(type); }

void ItemCheatSortScript::Initialize() {
    if (SortType == SORTTYPE::NONE) return;
    const std::string stored = PlayerPrefsScript::GetString(settingOf(SortType)).value_or("");
    Choose(stored.empty() ? codesOf(SortType).front().first : stored);
    for (auto& toggle : Toggles) toggle->setQuietly(toggle->object().name() == KeyName);
}

void ItemCheatSortScript::OnToggle(Toggle& toggle) {
    // A toggle that goes off is ignored; the one that goes on brings the new choice.
    if (SortType == SORTTYPE::NONE || !toggle.isOn()) return;
    Choose(toggle.object().name());
    PlayerPrefsScript::SetString(settingOf(SortType), KeyName);
}

void ItemCheatSortScript::Choose(const std::string& name) {
    KeyName = name;
    // Cleared first, so a name without a code can't keep the former toggle's code.
    CheatKeyString.clear();
    for (auto& [choice, code] : codesOf(SortType))
        if (choice == name) CheatKeyString = code;
    UpdateSelected();
}

void ItemCheatSortScript::UpdateSelected() {
    for (auto& mark : Selected) mark->show(mark->name() == KeyName);
}

REGISTER(ItemCheatSortScript, Component) {
    FIELDS(SortType, Toggles, Selected);
    OPERATIONS(Initialize, OnToggle);
}

} // namespace game
