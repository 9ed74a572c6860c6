#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Row.h"
#include "client/story/tutorial/Danger.h"
#include "engine/core/Component.h"

namespace game {

struct TutorialData;

// Counts for each danger how many heroes have died from it while the player did nothing about it. After a defeat, the
// advice names the worst danger, with its tutorial text. This component belongs to the screen of a battle, beside the
// DangerGuide.
class DangerLog : public Component {
public:
    static std::string Advice(); // the advice after a defeat; empty: there is none
    struct KeptSkill {
        Ref<Skill> skill;
        float seconds = 0; // how long the skill was ready, but not cast, when a hero died
    };
    // Returns a heal that was ready, but not cast, and could have saved most of the heroes who died ill or badly hurt.
    // Null: there is no such heal.
    static const KeptSkill* KeptHeal();
    // Whether the player used this skill the last time that a danger called for it. He may be saving the skill for the
    // next danger, so the advice after a defeat doesn't blame him for leaving it unused.
    static bool HasHelped(const Skill& skill);

    void onFrame() override;

private:
    struct Known {
        Row<TutorialData> row;
        Danger danger;
        bool isThere = false, isAnswered = false;
        // Battle times: the danger began at `since`, and was last found at `until`.
        float since = 0, until = 0;
        int victims = 0;
        // The state when the danger was last found. The units may be gone by now, so their names are kept.
        Ref<PlayerController> unit, victim; // see Danger::Find and Danger::Victim
        Ref<Skill> remedy;
        std::string name, blow;
        bool stopsRemedy = false; // the blow keeps all heroes from casting the remedy
    };
    struct Weak {
        Ref<PlayerController> hero;
        float since = 0; // battle time at which the hero has become ill or badly hurt
        bool isIll = false;
    };
    void Watch(Known& known);
    void WatchParty();
    bool WasAnswered(const Known& known) const;
    static bool IsToBlame(const Known& known);
    static std::string AdviceOn(const Known& known);

    std::vector<Known> dangers; // in the order of the table; of equally bad dangers, the advice names the last
    std::vector<Weak> weak;
    KeptSkill keptHeal;
    // Numbers of ill or badly hurt heroes who have died: keptHeal could have saved those in avoidableDeaths, but not
    // those in otherDeaths.
    int avoidableDeaths = 0, otherDeaths = 0;
    int deathsSoFar = 0;
    float nextLook = 0;
};

} // namespace game
