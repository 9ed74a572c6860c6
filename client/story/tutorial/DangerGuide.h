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
// touches nothing, and is left out if he has already done what helps. This component belongs to the screen of a battle.
// "The guide" is the character who speaks the texts of the tutorial, at the left or right edge of the screen.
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
        bool hasToldToStop = false; // the text about stopping its blow was shown in this fight
    };
    struct Sign {
        Ref<PlayerController> foe;
        // Key of a short text beside the enemy, for a player who has done what helps before the guide could explain the
        // danger.
        std::string note;
        float since = 0; // battle time at which the player has helped himself
    };
    std::vector<Known>& Untold();
    void WatchHand();
    bool Watch(Known& known); // false: the player has done what helps, so that no text is needed any more
    bool MaySpeak() const;
    bool MaySpeakOf(const Known& known, const DangerHelp& help) const;
    bool IsQuietAbout(const Known& known) const;
    bool HasSpokenOf(const PlayerController& foe) const;
    static bool HasToTellToStop(const Known& known);
    std::optional<DangerHelp> AnswerTo(const Known& known, PlayerController* concerned) const; // empty: no text
    void Speak(const Known& known, const DangerHelp& help);

    std::optional<std::vector<Known>> untold; // the dangers still to be explained; empty: the table was not read yet
    std::vector<Sign> unexplained;
    std::set<std::string> spokenOf; // conditions of the dangers whose text has appeared in this fight
    std::set<std::string> repeated;
    Ref<Object> dragged; // the hero whom the player has dragged last
    double touchedAt = 0; // real time of the last touch
    float draggedAt = 0, nextLook = 0, quietUntil = 0; // battle times; other texts wait until quietUntil
    float signsQuietUntil = 0; // battle time until which texts wait if an icon over an enemy shows their danger
    float autoFrom = 0; // battle time from which the Auto mode may cast skills again
    Ref<PlayerController> explainedFoe; // the enemy whose blow was explained last
    float explainedAt = 0; // battle time at which that blow was explained; 0: no blow was explained yet
};

} // namespace game
