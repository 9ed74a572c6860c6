#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;
class PlayerController;

// Beside a chief of the story. He does not fall before he has shown twice what makes him special, whatever strikes him: half
// of his health lasts until the first time, and a quarter until the second. There he hurries, so that nobody has to wait.
// When the next step of his attack pattern is due, he waits for nothing more of the last one.
class Encore final : public Component {
public:
    int Shown() const { return shown; } // great blows, also those that something has stopped
    void onStarted() override;
    void onPhysicsStep() override;
    void OnSkillCancel(); // something has stopped the unit

private:
    bool HasActed();
    void Count();
    float Least(const PlayerController& unit);
    void Rouse(PlayerController& unit);

    Shared<Modifier> floor;
    int shown = 0;
    float since = 0, triedAt = 0; // battle time of the last act, and of the last cast for one
    float slowSince = 0; // that his health sinks only slowly, however strong the party is; 0: not yet
    float heldSince = 0; // that the party is stronger than that
    bool isAnnounced = false;
};

// Hardly two fifths of a chief's health are left: he does quicker, or several times in a row, what he has shown before.
bool isCornered(const PlayerController& chief);

} // namespace game
