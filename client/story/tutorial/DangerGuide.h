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

// Says once, in the fight, what a new danger is and what helps: the rows of "TutorialData" with the behaviour DANGER. It
// waits for a moment in which the player steers nothing, and is silent if he has helped himself. It belongs to the screen
// of a battle.
class DangerGuide : public Component {
public:
    DangerDeeds DeedsSince(float since) const { return {since, draggedAt >= since ? dragged : nullptr}; }

    void TellLater(const std::string& what); // once more, since the player was about to do something else

    bool IsAboutToSpeak(); // of a new danger: Auto casts nothing before

    void onFrame() override;

private:
    struct Known {
        Row<TutorialData> row;
        Danger danger;
        Ref<PlayerController> unit; // whom it concerns now
        float since = 0, seenAt = 0; // battle time
        float awaited = 0; // seconds for which Auto has waited for her words
        bool hasToldToStop = false; // in this fight, though perhaps nobody has read it
    };
    struct Sign {
        Ref<PlayerController> foe;
        std::string note; // the key of a few words for who has answered it without her
        float since = 0; // battle time
    };
    std::vector<Known>& Untold();
    void WatchHand();
    bool Watch(Known& known); // false: there is no need to tell about it any more
    bool MaySpeak() const;
    bool MaySpeakOf(const Known& known, const DangerHelp& help) const;
    bool IsQuietAbout(const Known& known) const;
    bool HasSpokenOf(const PlayerController& foe) const;
    static bool HasToTellToStop(const Known& known);
    std::optional<DangerHelp> AnswerTo(const Known& known, PlayerController* concerned) const; // empty: no words
    void Speak(const Known& known, const DangerHelp& help);

    std::optional<std::vector<Known>> untold; // empty until the fight begins
    std::vector<Sign> unexplained;
    std::set<std::string> spokenOf; // also if the player was about to do something else
    std::set<std::string> repeated;
    Ref<Object> dragged; // the last hero whom the player has dragged
    double touchedAt = 0; // real time
    float draggedAt = 0, nextLook = 0, quietUntil = 0; // battle time
    float signsFrom = 0; // the same, but for a sign that stands over a foe
    float autoFrom = 0; // the same, for Auto
    Ref<PlayerController> toldOf; // whose blow she has explained last
    float toldAt = 0; // battle time; 0: none
};

} // namespace game
