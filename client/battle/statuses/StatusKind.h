#pragma once

#include <initializer_list>
#include <span>
#include <string>

#include "client/battle/statuses/EffectType.h"
#include "client/data/Enumerations.h"

namespace game {

class Modifier;
class PlayerController;

// What is particular to a status effect: whom it reaches, how units resist it, what it does to them, and its icon. A
// new effect is declared in its own source, and needs no other code:
//
//     static const EffectType GLOOM = addMember<EffectType>("Gloom");             // the name in tables
//     static const StatusKinds gloom({{.type = GLOOM, .lasts = true, .icon = 36, .body = "effects/status/Gloom"}});
//
// docs/skills.md shows the whole source of an effect.
struct StatusKind {
    enum Sign { Bad, Good, Neither };
    enum Reach {
        BySign, // allies for a good status, otherwise enemies
        Allies,
        Enemies,
        Aimed, // the side that the skill aims at
        EnemiesOrAimed,
        Nobody // a skill can't apply it
    };
    // What the unit's resistance does: nothing, halve the time, or prevent the status.
    enum Resistance { Ignores, Halves, Avoids };

    EffectType type{};
    bool lasts = false; // false: it has its effect at once, and is over
    Sign sign = Bad;
    Reach reach = BySign; // which units can get the status from a skill
    int icon = 0; // number of its sprite, "Buff_001" or "Debuff_001"; 0: none
    bool isValue = false; // the status only changes values such as the attack, so it gets no icon over the unit
    // Template of the effect on the unit's body, for a status that is missing in templates/effects/Statuses.
    const char* body = nullptr;
    Resistance resistance = Ignores;
    ImmuneType immunity{}; // units with this immunity never get the status; 0: there is none
    bool isReflected = false; // StatusReflection sends the status back to the attacker
    bool stopsSkills = false;
    // Rank among the statuses that take control of a unit: 1 is the strongest; 0: it doesn't take control. A weaker one
    // does not begin while a stronger one lasts, and ends when a stronger one begins.
    int control = 0;

    // What the status does while it lasts. Some statuses have further effects in code that checks for their type.
    const Shared<Modifier>* modifier = nullptr; // changes the values of the unit
    int (*damage)(const PlayerController& unit, float amount) = nullptr; // damage that the unit takes every two seconds
    int (*price)(const PlayerController& unit, float amount) = nullptr; // health that the unit pays for each skill
    const char* priceWords = nullptr; // key of the text that the unit says when it pays
    const char* unhealedWords = nullptr; // if set, heals fail, and the unit says the text with this key
    const char* motion = nullptr; // animator state; the unit does nothing else meanwhile (StatusRules.h)
    bool endsByFriend = false; // the status ends when a friend stands beside the unit
    bool endsByTouch = false; // the status ends when the player touches the unit, so nobody has to cure the unit
    // If endsByTouch is set, the touch calls this function. Null: the touch simply ends the status.
    void (*touched)(PlayerController& unit) = nullptr;
    bool (*isTouchEarly)(const PlayerController& unit) = nullptr; // whether a touch would help more later; null: never
    const char* touchWords = nullptr; // key of the text that asks for the touch, shown when the unit is nearly dead
    bool forbidsSkills = false;
    bool endsWithCaster = false; // the status ends when the unit that caused it dies

    std::string Icon() const; // name of the sprite; empty: no icon
    // Whether the status gets an icon over the unit's head in story mode. Enemies show a bad status only if it takes
    // control of them, stops their skills, or is a bomb.
    bool IsTold(bool onFoe) const;
    bool IsGrave() const; // the status takes control of the unit, forbids its skills, or is a bomb

    static const StatusKind& Of(EffectType type);
    static std::span<const StatusKind> All();
};

struct StatusKinds {
    StatusKinds(std::initializer_list<StatusKind> kinds);
};

} // namespace game
