#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/story/tutorial/Danger.h"
#include "engine/core/Component.h"

namespace game {

struct TutorialData;

// Counts the heroes who fall to each danger that the guide knows while the player does nothing about it. The advice after a
// defeat names the worst one, in the guide's words. It belongs to the screen of a battle, beside the DangerGuide.
class DangerLog : public Component {
public:
    static std::string Advice(); // empty: no danger felled anybody
    struct KeptSkill {
        Ref<Skill> skill;
        float seconds = 0; // for which it was ready when somebody fell
    };
    // It was ready all the time while most of the fallen were ill or nearly down. Null: there is none.
    static const KeptSkill* KeptHeal();
    static bool HasHelped(const Skill& skill); // against the last danger of its kind, so it may wait for the next

    void onFrame() override;

private:
    struct Known {
        Row<TutorialData> row;
        Danger danger;
        bool isThere = false, isAnswered = false;
        float since = 0, until = 0; // battle time
        int victims = 0;
        // As it was then: the units may be gone.
        Ref<PlayerController> unit, victim; // see Danger
        Ref<Skill> remedy;
        std::string name, blow;
        bool stopsRemedy = false; // the blow itself
    };
    struct Weak {
        Ref<PlayerController> hero;
        float since = 0; // battle time
        bool isIll = false;
    };
    void Watch(Known& known);
    void WatchParty();
    bool WasAnswered(const Known& known) const;
    static bool IsToBlame(const Known& known);
    static std::string AdviceOn(const Known& known);

    std::vector<Known> all; // in the order of the table, the general ones first
    std::vector<Weak> weak;
    KeptSkill keptHeal;
    int unhealed = 0, suddenly = 0; // heroes who have fallen here: with that heal, and without
    int fallen = 0;
    float nextLook = 0;
};

} // namespace game
