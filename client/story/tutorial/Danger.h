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
    PlayerController* Victim(const PlayerController& unit) const; // the only hero whom this enemy is after, or null
    // Returns the other heroes who have to leave a circle on the ground that the same enemy will strike. Empty if the
    // danger is no such circle.
    std::vector<PlayerController*> Others(const PlayerController& unit) const;
    // Returns what the player can do now. A default DangerHelp means that he needs to do nothing, and the text only
    // explains the danger. Empty if nothing helps at the moment, or if the skill that helps is being cast already.
    std::optional<DangerHelp> Help(PlayerController& unit) const;
    bool IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const; // the player has done what helps
    static bool IsBeingAnswered(PlayerController& unit); // the player has touched a skill that is about to help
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
    bool IsMerePresence() const; // the danger is the mere presence of enemies, for example a crowd, and a skill helps
    bool Passes() const; // the danger ends by itself, so the text can't wait until a skill is charged
    Skill* Remedy() const; // the skill that helps, even if it is on cooldown; null: the heroes have none
    bool IsAhead() const; // an enemy in this fight will soon cause this danger for the first time
    bool IsAtPost() const; // a hero has to stay at a place, for example at a lantern

private:
    const DangerSign* sign = nullptr;
    const DangerAnswer* answer = nullptr;
    std::string signOf, answerOf; // what follows the two colons, for example "Frost" and "RemoveDebuff"
};

} // namespace game
