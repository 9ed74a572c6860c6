#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "client/battle/Units.h"
#include "engine/base/Text.h"

// The guide, who speaks the texts of the tutorial, explains each danger of a fight when it first appears. A row of
// TutorialData names a sign, which detects the danger, and an answer, which helps against it: for example
// "LonelyLantern DragToLantern". docs/story.md lists all signs and answers. Those of a single danger are declared in
// its own source:
//
//     static const DangerSigns signs({{"LonelyLantern", whoCouldKeep}});
//     static const DangerAnswers answers({{"DragToLantern", dragToLantern, isWatched}});
namespace game {

class Skill;

// What the player can do about a danger at this moment.
struct DangerHelp {
    Ref<Skill> skill; // the skill to cast, or to save if isLater is set; null: no skill is needed
    bool isLater = false; // the skill has to be saved for later: a touch on its button would cast it too early
    Ref<PlayerController> stopped; // the enemy whose blow the skill prevents; null: it prevents none
    std::vector<Ref<Skill>> others = {}; // more skills that are ready and help as well
    Ref<Object> hero; // the hero whom the player has to drag; null: nobody
    Vector3 to;
    bool isForAll = false; // the player has to send all heroes together, not only `hero`
    Ref<Object> button; // another button to press, for example the Auto button; null: none
};

// What the player has done since the danger began.
struct DangerDeeds {
    float since = 0; // battle time
    Ref<Object> dragged; // the last hero whom the player has dragged since then
};

// Decides whether a danger is there. The name of the sign is the first word in a row of TutorialData, for example
// "LonelyLantern".
struct DangerSign {
    enum Trait {
        Passes = 1, // the danger may end before a skill against it is charged, so the guide explains it at once
        IsPresence = 2, // the danger is just that an enemy is there
        IsBlamedOnOthers = 4, // the advice after a defeat isn't about this danger, but about its cause
        HasVictim = 8, // an enemy is after a certain hero, whom the guide names
        IsShared = 16, // all heroes inside the marked circle have to leave it
        IsAnnounced = 32, // a blow brings the danger: the guide first tells how to stop that blow
        IsOverFoe = 64, // an icon over an enemy's head shows the danger
        IsStrange = 128, // nobody could guess what the danger is: the guide explains it at once
        EndsWithAim = 256, // the danger ends when the player sends a hero or aims a skill at the enemy
        IsTrick = 512, // the sign contains the number of the dangerous monster: "FoeShields:903000"
        // The skill buttons warn of the danger. The guide waits until they do, except while Auto is on.
        IsOnButtons = 1024,
        IsAtPost = 2048 // the danger is at a Post (Post.h), which the guide's text must not cover
    };
    std::string_view name;
    PlayerController* (*find)(std::string_view detail); // the unit that the guide marks; null: no danger
    // Whether the text behind a colon is valid, such as "Frost" in "HeroHas:Frost". Null: the word has no colon.
    bool (*knows)(std::string_view detail) = nullptr;
    int traits = 0;
    bool Is(Trait trait) const { return traits & trait; }
};

// Something that the player can do about a danger with one touch. The name of the answer is the second word in a row of
// TutorialData, for example "DragToLantern".
struct DangerAnswer {
    std::string_view name;
    std::optional<DangerHelp> (*help)(PlayerController& unit, std::string_view detail); // empty: nothing helps now
    bool (*isGiven)(const PlayerController& unit, std::string_view detail, const DangerDeeds& deeds);
    bool (*knows)(std::string_view detail) = nullptr;
    // The skill that the answer needs, also while it is on cooldown. Null: the answer needs none.
    Skill* (*skill)(std::string_view detail) = nullptr;
    bool mayBeLeftOut = false; // the answer isn't vital, so the advice after a defeat leaves it out
};

struct DangerSigns {
    DangerSigns(std::initializer_list<DangerSign> words);
    static std::span<const DangerSign> All();
};
struct DangerAnswers {
    DangerAnswers(std::initializer_list<DangerAnswer> words);
    static std::span<const DangerAnswer> All();
};

// ---- Helpers for the functions of signs and answers ----

inline bool isNumbered(std::string_view detail) { return tryInt64(detail).has_value(); }
inline bool isThere(const PlayerController& unit) { return !unit.IsDead() && unit.characterInfo && unit.InGround(); }

template <class Test>
PlayerController* firstOf(Name side, Test test) {
    PlayerController* found = nullptr;
    eachUnit(side, [&](PlayerController& unit) {
        if (!found && isThere(unit) && test(unit)) found = &unit;
    });
    return found;
}
template <class... Parts>
PlayerController* foeNumbered(std::string_view number) { // the first enemy with this number and all these components
    return firstOf(names::Monster, [&](const PlayerController& foe) {
        return foe.characterInfo->No == tryInt64(number) && (foe.object().component<Parts>() && ...);
    });
}

} // namespace game
