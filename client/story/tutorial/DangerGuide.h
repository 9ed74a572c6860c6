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
    DangerDeeds DeedsSince(float since) const { return {since, draggedAt >= since ? dragged : nullptr, held}; }

    void TellLater(const std::string& what); // once more, since the player was about to do something else

    void onFrame() override;
    void onDestroyed() override { Release(); }

private:
    struct Known {
        Row<TutorialData> row;
        Danger danger;
        Ref<PlayerController> unit; // whom it concerns now
        float since = 0; // battle time
        bool isAhead = false; // foes of this stage bring it, and a skill answers it
    };
    struct Sign {
        Ref<PlayerController> foe;
        std::string note; // the key of a few words for who has answered it without her
        float since = 0; // battle time
    };
    static std::vector<Known> Untold();
    void WatchHand();
    bool Watch(Known& known); // false: there is no need to tell about it any more
    bool MaySpeak() const;
    bool MaySpeakOf(const Known& known) const;
    bool HasSpokenOf(const PlayerController& foe) const;
    static bool MayTellToStop(const Known& known);
    void HoldAnswers(); // so that Auto has not just spent them when she speaks
    void Release();
    void Speak(const Known& known, const DangerHelp& help);

    std::optional<std::vector<Known>> untold; // empty until the fight begins
    std::vector<Sign> unexplained;
    std::set<std::string> spokenOf; // also if the player was about to do something else
    std::set<std::string> repeated;
    std::vector<Ref<Skill>> held, leftToHim; // the second ones are among the first
    Ref<Object> dragged; // the last hero whom the player has dragged
    bool hasSilencedAuto = false; // with her last words
    double touchedAt = 0; // real time
    float draggedAt = 0, nextLook = 0, quietUntil = 0; // battle time
    float signsFrom = 0; // the same, but for a sign that stands over a foe
    Ref<PlayerController> toldOf; // whose blow she has explained last
    float toldAt = 0; // battle time; 0: none
};

} // namespace game
