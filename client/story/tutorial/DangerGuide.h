#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/story/tutorial/Danger.h"
#include "engine/core/Component.h"

namespace game {

struct TutorialData;

// Explains each danger of a fight once, when it appears for the first time. The dangers are the rows of the table
// TutorialData with the behaviour DANGER. The fight stands still while a text is shown. The text waits until the player
// touches nothing, and is left out if he has already dealt with the danger. This component belongs to the screen of a
// battle. "The guide" is the character who speaks the texts of the tutorial, at the left or right edge of the screen.
class DangerGuide : public Component {
public:
    DangerDeeds DeedsSince(float since) const { return {since, draggedAt >= since ? dragged : nullptr}; }

    // Makes the guide repeat the text about a danger later, since the player was about to do something else. `what` is
    // the Condition of the danger's row in the table. Works once for each danger.
    void TellLater(const std::string& what);

    bool IsAboutToSpeak(); // the text about a new danger will come soon: the Auto mode casts no skills until then

    void onFrame() override;

private:
    struct Known {
        Row<TutorialData> row;
        Danger danger;
        Ref<PlayerController> unit; // the unit that the tutorial marks; null: nobody is in this danger now
        // Battle times: the danger began at `since`, and was last found at `seenAt`.
        float since = 0, seenAt = 0;
        float awaited = 0; // seconds for which the Auto mode has waited for the text
        bool hasToldToStop = false; // the player was told in this fight that a skill can stop the enemy
    };
    struct Sign {
        Ref<PlayerController> foe;
        // Key of a short text that explains the icon over this enemy. It replaces the guide's text if the player has
        // already dealt with the danger.
        std::string note;
        float since = 0; // battle time at which the player has dealt with the danger
    };
    std::vector<Known>& Untold();
    void WatchHand();
    bool Watch(Known& known); // false: the player has dealt with the danger, so no text is needed
    bool MaySpeak() const;
    bool MaySpeakOf(const Known& known, const DangerHelp& help) const;
    bool IsQuietAbout(const Known& known) const;
    bool HasSpokenOf(const PlayerController& foe) const;
    static bool HasToTellToStop(const Known& known);
    // Returns what the text about this danger should advise. Empty: the text must not appear now.
    std::optional<DangerHelp> AnswerTo(const Known& known, PlayerController* concerned) const;
    void Speak(const Known& known, const DangerHelp& help);

    std::optional<std::vector<Known>> untold; // dangers still to explain; nullopt: the table was not read yet
    std::vector<Sign> unexplained;
    std::set<std::string> spokenOf; // dangers that were explained in this fight, for example "Danger_Ice"
    std::set<std::string> repeated;
    Ref<Object> dragged; // the hero whom the player has dragged last
    double touchedAt = 0; // real time of the last touch
    float draggedAt = 0, nextLook = 0, quietUntil = 0; // battle times; quietUntil: when another text may appear
    float signsQuietUntil = 0; // battle time at which another text may appear if an icon over an enemy shows the danger
    float autoFrom = 0; // battle time from which the Auto mode may cast skills again
    Ref<PlayerController> explainedFoe; // the enemy whose blow was explained last
    float explainedAt = 0; // battle time at which that blow was explained; 0: no blow was explained yet
};

} // namespace game
