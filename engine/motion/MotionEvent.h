#pragma once

#include <string>

#include "engine/base/Lines.h"
#include "engine/core/Name.h"
#include "engine/core/Reference.h"

namespace engine {

class Object;
struct Operation;
class Component;

// A moment in a movement that calls an operation by name on every component of the moved object that has it. It may
// carry a number, a text and an asset; each receiver gets what it declares, or 0, "" and none where nothing was given.
struct MotionEvent {
    float time = 0; // seconds in a clip, a share of the length in a controller
    Name operation;
    double number = 0;
    std::string text;
    std::string assetKind, assetName; // found when it is first needed; of a template its object is handed over

    void call(Object& on) const;
    void loadAsset() const { asset(); } // now, while its bundle is open

    // The words behind the time: "PlaySound sound=whoosh", "OnAttack 2", "OnSlomo "0.3,1"", "PlayEffect @Spark".
    static MotionEvent read(float time, const TextLine& line, size_t firstWord);

private:
    bool offer(const Operation& operation, Component& to, bool onlyGiven) const;
    Tracked* asset() const;
    bool hasNumber = false;
    mutable Ref<Tracked> asset_;
};

} // namespace engine
