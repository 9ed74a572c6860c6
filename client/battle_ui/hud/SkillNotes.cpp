#include "client/battle_ui/hud/SkillNotes.h"

#include <algorithm>

#include "client/battle/PlayerController.h"
#include "client/battle/Skill.h"
#include "client/battle/blows/AnnouncedBlows.h"
#include "client/data/Skills.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "engine/widgets/Localization.h"

namespace game::SkillNotes {

// Stored as the number of casts if "_Note" was shown, but no cast counts yet. With 0, "_Note" would be shown again.
static constexpr int onlyExplained = -1;

// The texts that explain an enemy's skill, and how often the player has seen the skill.
struct Known {
    explicit Known(const Skill& skill) {
        const auto texts = skill.GetSkillDesc();
        if (!texts) return;
        name = "Text_SkillDesc_" + texts->SkillName;
        stored = StoredKeys::Saw("Danger_" + texts->SkillName);
    }
    bool Has(const char* words) const { return !name.empty() && Localization::has(name + words); }
    int Casts() const { return PlayerPrefsScript::GetInt(stored); }
    void SetCasts(int count) const { PlayerPrefsScript::SetInt(stored, count); }

    std::string name, stored;
};

bool hasNews(const Skill& skill) {
    const Known known(skill);
    return known.Has("_Note") && known.Casts() == 0;
}

std::string onCast(const Skill& skill) {
    const Known known(skill);
    if (!known.Has("_Note") && !known.Has("_Spared")) return "";
    const int before = known.Casts();
    // Counts up to 2, so that onStopped can tell the first cast from later casts.
    if (before < 2) known.SetCasts(std::max(before, 0) + 1);
    return before == 0 && known.Has("_Note") ? localized(known.name + "_Note") : "";
}

std::string onStopped(const Skill& skill, bool hasRoom) {
    const Known known(skill);
    const int seen = known.Casts() - (skill.inSkillAction || isNamedBefore(skill) ? 1 : 0);
    if (!known.Has("_Spared") || seen > 0) return "";
    if (!hasRoom) {
        // The stopped cast doesn't count, so that "_Spared" can appear after the next one.
        known.SetCasts(known.Has("_Note") && known.Casts() != 0 ? onlyExplained : 0);
        return "";
    }
    known.SetCasts(2);
    return localized(known.name + "_Spared");
}

std::string onSpilt(const Skill& skill) {
    const Known known(skill);
    if (!known.Has("_Spilt") || PlayerPrefsScript::GetInt(known.stored + "_Spilt") != 0) return "";
    PlayerPrefsScript::SetInt(known.stored + "_Spilt", 1);
    known.SetCasts(2);
    return localized(known.name + "_Spilt");
}

} // namespace game::SkillNotes
