#pragma once

#include <initializer_list>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "client/battle/Units.h"
#include "engine/base/Text.h"

// The words by which the guide knows a danger: a row of TutorialData has one for when it is there and one for what helps, such
// as "LonelyLantern DragToLantern". A danger with rules of its own declares its words in its own source, and
// client/story/tutorial has those that fit to many. docs/story.md lists them all:
//
//     static const DangerSigns signs({{"LonelyLantern", whoCouldKeep}});
//     static const DangerAnswers answers({{"DragToLantern", dragToLantern, isWatched}});
namespace game {

class Skill;

// What the player can do about a danger at this moment.
struct DangerHelp {
    Ref<Skill> skill; // he casts it, or keeps it back; null: it takes none
    bool isLater = false; // a touch on its button would spend it too early
    Ref<PlayerController> stopped; // whose blow the skill stops before anything happens; null: it doesn't
    std::vector<Ref<Skill>> others = {}; // that do the same now
    Ref<Object> hero; // whom he drags; null: nobody
    Vector3 to;
    bool isForAll = false; // one order for everybody does it
    Ref<Object> button; // that he presses, if it is no skill's
};

// What the player has done since the danger began.
struct DangerDeeds {
    float since = 0; // battle time
    Ref<Object> dragged; // the last hero to whom he has given an order
};

// When a danger is there.
struct DangerSign {
    enum Trait {
        Passes = 1, // by itself
        IsPresence = 2, // of a foe, and nothing more
        IsBlamedOnOthers = 4, // on what has brought it
        HasVictim = 8, // whom the foe is after
        IsShared = 16, // by all who stand there
        IsAnnounced = 32, // by the blow that brings it
        IsOverFoe = 64, // he shows it to everybody
        IsStrange = 128, // nobody could guess what it means
        EndsWithAim = 256, // of any skill at the foe: the player has noticed him
        IsTrick = 512, // of the foe with this number
        IsOnButtons = 1024, // her words speak of a sign there, so they wait for it. Auto would not wait
        IsAtPost = 2048 // her words must not cover it
    };
    std::string_view name;
    PlayerController* (*find)(std::string_view of); // whom the guide marks; null: the danger is not there
    bool (*knows)(std::string_view of) = nullptr; // what stands behind the colon; null: nothing may
    int traits = 0;
    bool Is(Trait trait) const { return traits & trait; }
};

// What one touch does about it.
struct DangerAnswer {
    std::string_view name;
    std::optional<DangerHelp> (*help)(PlayerController& unit, std::string_view of); // see Danger::Help
    bool (*isGiven)(const PlayerController& unit, std::string_view of, const DangerDeeds& deeds);
    bool (*knows)(std::string_view of) = nullptr;
    Skill* (*skill)(std::string_view of) = nullptr; // without which there is no answer, also while it loads
    bool mayBeLeftOut = false; // nobody falls because the player has not given it
};

struct DangerSigns {
    DangerSigns(std::initializer_list<DangerSign> words);
    static std::span<const DangerSign> All();
};
struct DangerAnswers {
    DangerAnswers(std::initializer_list<DangerAnswer> words);
    static std::span<const DangerAnswer> All();
};

// ---- For their functions ----

inline bool isNumbered(std::string_view of) { return tryInt64(of).has_value(); }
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
PlayerController* foeNumbered(std::string_view number) { // with all these components
    return firstOf(names::Monster, [&](const PlayerController& foe) {
        return foe.characterInfo->No == tryInt64(number) && (foe.object().component<Parts>() && ...);
    });
}

} // namespace game
