/*
 * Turns a line of words into an event and later delivers it to the components of an object.
 * Reading only sorts the words into a number, a text and the name of an asset; the asset itself is
 * looked up on first use and then kept. On delivery, each component runs at most one operation of
 * the event's name, with the value that fits its parameter.
 */
#include "engine/motion/MotionEvent.h"

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"

namespace engine {

MotionEvent MotionEvent::read(float time, const TextLine& line, size_t firstWord) {
    if (firstWord >= line.words.size()) throw FormatError("an event needs the name of an operation");
    MotionEvent event;
    event.time = time;
    event.operation = Name(line.words[firstWord].text);
    for (size_t i = firstWord + 1; i < line.words.size(); i++) {
        const TextLine::Word& word = line.words[i];
        // Quotes keep a word such as "12" a text. If several words are of one sort, the last one
        // counts: after 3 and 5, the number is 5.
        if (auto number = word.quoted ? std::nullopt : tryDouble(word.text)) {
            event.number = *number;
            event.hasNumber = true;
        } else if (!word.quoted && word.text.starts_with('@')) {
            event.assetKind = Template::kind;
            event.assetName = word.text.substr(1);
        } else if (!word.value().empty() && AssetKind::find(word.key())) {
            event.assetKind = word.key();
            event.assetName = word.value();
        } else {
            event.text = word.text;
        }
    }
    return event;
}

Tracked* MotionEvent::asset() const {
    // If the search fails, asset_ stays null and the next call searches again.
    if (!asset_ && !assetName.empty()) {
        Asset* found = findAsset(assetKind.c_str(), assetName);
        if (!found) logMissingAsset(assetKind.c_str(), assetName);
        asset_ = found;
        if (auto* made = dynamic_cast<Template*>(found)) asset_ = &made->root;
    }
    return asset_.get();
}

// Returns whether the operation took the event. With onlyGiven, an event that lacks a value of the
// parameter's kind is refused; otherwise 0, an empty text or a null reference is passed.
bool MotionEvent::offer(const Operation& operation, Component& to, bool onlyGiven) const {
    using Kind = Type::Kind;
    if (!operation.parameter) return operation.tryCall(to, {});
    switch (operation.parameter->kind) {
        case Kind::Flag: return (hasNumber || !onlyGiven) && operation.tryCall(to, Argument::of(number != 0));
        case Kind::Int:
        case Kind::Int64:
        case Kind::Enum: return (hasNumber || !onlyGiven) && operation.tryCall(to, Argument::of(roundToInt(number)));
        case Kind::Float:
        case Kind::Double: return (hasNumber || !onlyGiven) && operation.tryCall(to, Argument::of(number));
        case Kind::Text: return (!text.empty() || !onlyGiven) && operation.tryCall(to, Argument::of(text));
        case Kind::Reference:
            return (asset() || !onlyGiven) && operation.tryCall(to, Argument::of(Ref<Tracked>(asset())));
        default: return false;
    }
}

void MotionEvent::call(Object& on) const {
    // Looked up before the copy is made, so that the copy already holds the asset.
    asset();
    const MotionEvent self = *this; // a copy, because a receiver may destroy the owner of this event
    for (Component& component : on.components()) {
        size_t count = 0;
        const ClassInfo* info = component.kind().info;
        const Operation* operations = info ? info->operations(self.operation, count) : nullptr;
        try {
            bool taken = false;
            // The first pass prefers an overload whose value the event carries. If the event has
            // only a text, an overload with a number is passed over for one with a text, even if
            // it comes first; the second pass would call it with 0.
            for (bool onlyGiven : {true, false})
                for (size_t i = 0; i < count && !taken; i++) taken = self.offer(operations[i], component, onlyGiven);
        } catch (...) {
            // An exception ends the delivery to this component only; the loop goes on with the
            // next one.
            log::exception(
                format("\"{0}\" of {1} on \"{2}\"", self.operation.text(), component.className(), on.name()));
        }
    }
}

} // namespace engine
