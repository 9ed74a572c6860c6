#pragma once

#include <initializer_list>
#include <span>
#include <string>

#include "client/battle/statuses/EffectType.h"
#include "client/data/Enumerations.h"

namespace game {

class Modifier;
class PlayerController;

// All that is particular to a status effect: whom it reaches, how the unit may resist, what it does to the unit, and which
// icon it has. A new effect declares its row in its own source. Skills then apply it, and the battle's screen shows it:
//
//     static const EffectType GLOOM = addMember<EffectType>("Gloom");             // tables name it like the others
//     static const StatusKinds gloom({{.type = GLOOM, .lasts = true, .icon = 36, .body = "effects/status/Gloom"}});
//
// docs/skills.md shows the whole source of an effect.
struct StatusKind {
    enum Sign { Bad, Good, Neither };
    enum Reach {
        BySign, // allies if it is good, else enemies
        Allies,
        Enemies,
        Aimed, // the side that the skill aims at
        EnemiesOrAimed,
        Nobody // a skill can't apply it
    };
    enum Resistance { Ignores, Halves, Avoids }; // what the resistance of the unit does

    EffectType type{};
    bool lasts = false; // else it only happens
    Sign sign = Bad;
    Reach reach = BySign; // from the caster's point of view
    int icon = 0; // number of its sprite, "Buff_001" or "Debuff_001"; 0: none
    bool isValue = false; // it only makes numbers larger or smaller, and players see nothing of it: IsTold
    const char* body = nullptr; // template of what the unit wears meanwhile, if templates/effects/Statuses has none
    Resistance resistance = Ignores;
    ImmuneType immunity{}; // what protects from it; 0: nothing
    bool isReflected = false; // StatusReflection sends it back
    bool stopsSkills = false;
    // The place among the statuses that take control of a unit, the strongest is 1; 0: takes none. A weaker one does not
    // begin while a stronger one lasts, and ends when a stronger one begins.
    int control = 0;

    // What it does as long as it lasts, beside the rules that ask for its type.
    const Shared<Modifier>* modifier = nullptr; // changes the values of the unit
    int (*damage)(const PlayerController& unit, float amount) = nullptr; // that it takes every two seconds
    int (*price)(const PlayerController& unit, float amount) = nullptr; // health that each of its skills costs it
    const char* priceWords = nullptr; // the key of what it says then
    const char* unhealedWords = nullptr; // nothing heals it: the key of what it says when somebody tries
    const char* motion = nullptr; // a state of its animator: it does nothing else (StatusRules.h)
    bool endsByFriend = false; // who comes beside the unit; a touch calls the nearest one
    bool endsByTouch = false; // the player's finger ends it, so that no cure is wanted
    void (*touched)(PlayerController& unit) = nullptr; // what the touch does in place of just ending it
    bool (*isTouchEarly)(const PlayerController& unit) = nullptr; // it would be of more use later; null: never
    const char* touchWords = nullptr; // the key of what the player reads when the unit is nearly down meanwhile
    bool forbidsSkills = false;
    bool endsWithCaster = false; // the fall of the unit that brought it ends it

    std::string Icon() const; // name of the sprite; empty without one
    // Whether it is worth a sign over a head in a fight of the story: the player's hand can answer it, or it changes what he
    // sees. Of what ails a foe only what keeps him from fighting is.
    bool IsTold(bool onFoe) const;

    static const StatusKind& Of(EffectType type);
    static std::span<const StatusKind> All();
};

struct StatusKinds {
    StatusKinds(std::initializer_list<StatusKind> kinds);
};

} // namespace game
