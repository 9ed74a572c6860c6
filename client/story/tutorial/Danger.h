#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/battle/signs/GuideWords.h"

namespace game {

// A danger of the fight in the words of its row: "HeroHas:Frost Cast:RemoveDebuff" is there while a hero has the status Frost,
// and ends with a skill that removes debuffs. GuideWords.h says who declares the words.
class Danger {
public:
    static std::optional<Danger> Read(std::string_view text); // empty: it has unknown words

    PlayerController* Find() const; // the unit that the guide means; null: the danger is not there
    PlayerController* Victim(const PlayerController& unit) const; // the only hero in danger; null: all are
    std::vector<PlayerController*> Others(const PlayerController& unit) const; // who have to do the same as he
    // Empty while nobody can help, or nobody has to: Auto casts the skill, or somebody is there already.
    std::optional<DangerHelp> Help(PlayerController& unit) const;
    bool IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const; // by the player himself
    static bool IsBeingAnswered(PlayerController& unit); // a skill that he has touched is on its way
    bool IsAboutBlow() const; // which is stopped, and nothing else
    bool ExplainsBlow() const; // what a sign over a foe announces, and whether it can be stopped
    bool ExplainsAtOnce() const; // the same, and all that nobody could guess
    bool HasSign() const; // over a foe, also of something else
    // As long as the player leaves the unit alone, or because another danger is about the blow.
    bool IsHarmless() const;
    bool NeedsSkill() const;
    bool KeepsSkill() const; // for after the blow
    bool IsMerePresence() const; // of a foe: he does nothing special
    bool Passes() const; // by itself: it cannot wait until a skill is ready
    Skill* Remedy() const; // that one, also while it loads; null: nobody can cast it
    bool IsAhead() const; // a foe is there who has still to show this new trick
    bool IsAtPost() const; // where somebody has to stay

private:
    const DangerSign* sign = nullptr;
    const DangerAnswer* answer = nullptr;
    std::string signOf, answerOf; // what stands behind the colon
};

} // namespace game
