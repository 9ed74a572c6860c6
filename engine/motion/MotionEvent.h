#pragma once

#include <string>

#include "engine/base/Lines.h"
#include "engine/core/Name.h"
#include "engine/core/Reference.h"

namespace engine {

class Object;
struct Operation;
class Component;

// An event of a clip or controller state: calls the named operation on all components of the animated object. An event
// can carry a number, a text and an asset: the operation gets what fits its parameter, or a default value.
struct MotionEvent {
    float time = 0; // seconds in a clip; in a controller, a share of the motion's duration, 0 to 1
    Name operation;
    double number = 0;
    std::string text;
    std::string assetKind, assetName; // the asset for the operation, for example "sound" and "whoosh"

    void call(Object& on) const;
    void loadAsset() const { asset(); } // call it while the asset's bundle is still open

    // Reads the event whose words begin at index `firstWord`, such as "PlaySound sound=whoosh" or "PlayEffect @Spark".
    static MotionEvent read(float time, const TextLine& line, size_t firstWord);

private:
    bool offer(const Operation& operation, Component& to, bool onlyGiven) const;
    Tracked* asset() const;
    bool hasNumber = false;
    mutable Ref<Tracked> asset_;
};

} // namespace engine
