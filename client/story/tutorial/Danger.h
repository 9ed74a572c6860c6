#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "client/battle/signs/GuideWords.h"

namespace game {

// A danger of a fight that the tutorial explains once. Its row in the table TutorialData describes it: "HeroHas:Frost
// Cast:RemoveDebuff" is there while a hero has the status Frost, and a skill that removes debuffs helps. GuideWords.h
// shows how such words are declared. A blow, in this folder, is a skill that an enemy is about to cast; mostly an icon
// over its head announces it.
class Danger {
public:
    static std::optional<Danger> Read(std::string_view text); // empty: the text has unknown words

    PlayerController* Find() const; // the unit that the tutorial marks; null: the danger is not there
    PlayerController* Victim(const PlayerController& unit) const; // the only hero whom this enemy is after, or null
    // Returns the other heroes who have to leave the same circle on the ground as this one. Empty for other dangers.
    std::vector<PlayerController*> Others(const PlayerController& unit) const;
    // Returns what the player can do now. A default DangerHelp means that there is only something to explain. Empty if
    // nothing helps at the moment, or if the skill that helps is being cast already.
    std::optional<DangerHelp> Help(PlayerController& unit) const;
    bool IsAnswered(const PlayerController& unit, const DangerDeeds& deeds) const; // the player has done what helps
    static bool IsBeingAnswered(PlayerController& unit); // the player has touched a skill that is about to help
    bool IsAboutBlow() const; // the advice is to stop a blow
    bool ExplainsBlow() const; // the text explains the icon that announces a blow
    bool ExplainsAtOnce() const; // the text comes without delay, since nobody could guess what it explains
    bool HasSign() const; // a lasting icon over an enemy shows the danger
    // Whether no defeat is blamed on this danger: nobody dies if the player ignores it, or its cause is a danger of its
    // own.
    bool IsHarmless() const;
    bool NeedsSkill() const;
    bool KeepsSkill() const; // the advice is to save a skill until after the blow
    bool IsMerePresence() const; // the danger is only that enemies are there, for example a crowd, and a skill helps
    bool Passes() const; // the danger ends by itself, so the text can't wait until a skill is charged
    Skill* Remedy() const; // the skill that helps, charged or not; null: there is none
    bool IsAhead() const; // an enemy is there that will soon bring this danger for the first time
    bool IsAtPost() const; // a hero has to stay at a place, for example at a lantern

private:
    const DangerSign* sign = nullptr;
    const DangerAnswer* answer = nullptr;
    std::string signOf, answerOf; // what follows the two colons, for example "Frost" and "RemoveDebuff"
};

} // namespace game
