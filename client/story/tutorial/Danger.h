#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/battle/signs/GuideWords.h"

namespace game {

// A danger of a fight that the tutorial explains once. Two words in its row of the table TutorialData describe it:
// "HeroHas:Frost Cast:RemoveDebuff" means that the danger lasts while a hero has the status Frost, and that a skill
// that removes debuffs helps. GuideWords.h shows how to declare such words. In this folder, a "blow" is a skill that an
// enemy is about to cast. Usually, an icon over the enemy's head announces it.
class Danger {
public:
    static std::optional<Danger> Read(std::string_view text); // empty: the text has unknown words

    PlayerController* Find() const; // the unit that the tutorial marks; null: nobody is in this danger now
    PlayerController* Victim(const PlayerController& unit) const; // the hero whom this enemy wants to attack, or null
    // Returns the heroes, except `unit`, who have to leave circles on the ground before an enemy strikes there. Empty
    // for dangers without circles.
    std::vector<PlayerController*> Others(const PlayerController& unit) const;
    // Returns what the player can do now. A default DangerHelp means that he needs to do nothing, and the text only
    // explains the danger. Empty if nothing helps at the moment, or if the skill that helps is being cast already.
    std::optional<DangerHelp> Help(PlayerController& unit) const;
    bool IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const; // the player has done what helps
    // Whether a skill that the player has ordered will soon cure this unit or stop the enemy's blow.
    static bool IsBeingAnswered(PlayerController& unit);
    bool IsAboutBlow() const; // the advice is to stop a blow
    bool ExplainsBlow() const; // the text explains the icon that announces a blow
    bool ExplainsAtOnce() const; // the text comes without delay, since nobody could guess what it explains
    bool HasSign() const; // a lasting icon over an enemy shows the danger
    // Whether the advice after a defeat leaves this danger out: either it kills nobody, or it is only the effect of
    // another danger, which the advice names instead.
    bool IsHarmless() const;
    bool NeedsSkill() const;
    bool NeedsTouch() const; // the advice is to touch the hero himself
    bool KeepsSkill() const; // the advice is to save a skill until after the blow
    // Whether the danger is just the presence of certain enemies, and the advice is to cast a skill.
    bool IsMerePresence() const;
    bool Passes() const; // the danger ends soon, so its text does not wait until a skill is ready
    Skill* Remedy() const; // the skill that helps, even if it is on cooldown; null: the heroes have none
    bool IsAhead() const; // an enemy in this fight will soon cause this danger for the first time
    bool IsAtPost() const; // the danger is at a thing that a hero has to guard, for example a lantern

private:
    const DangerSign* sign = nullptr;
    const DangerAnswer* answer = nullptr;
    // The values in the danger's table row. For "HeroHas:Frost Cast:RemoveDebuff", they are "Frost" and "RemoveDebuff".
    std::string signOf, answerOf;
};

} // namespace game
