/*
 * Parses the text of a controller into states, motions, transitions and parameters, and looks them
 * up by name. Reader goes through the lines once and keeps the current section in `state`: a
 * bracketed title changes the section, an unindented line is a general setting, and an indented
 * one adds to the section. Transitions may name states that come further down, so names are
 * checked after the last line. Errors in a line are thrown again with the controller's name and
 * the line number.
 */
#include "engine/motion/Controller.h"

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

Vector3 readVector(std::string_view text) {
    auto parts = split(text, ',');
    if (parts.size() != 3) throw FormatError(format("\"{0}\" is not a list of three numbers", text));
    return {toFloat(parts[0]), toFloat(parts[1]), toFloat(parts[2])};
}

float readLength(std::string_view text) {
    float length = toFloat(text);
    // Written as a negation so that NaN is rejected too. Times are later divided by this length.
    if (!(length > 0)) throw FormatError(format("\"{0}\": a length must be above 0", text));
    return length;
}

class Reader {
public:
    explicit Reader(Controller& into) : into(into) {}

    void read(std::string_view text) {
        for (const TextLine& line : readLines(text)) {
            try {
                if (line.words[0].text.starts_with('[')) beginState(line);
                else if (line.indent == 0) readGeneral(line);
                else readDetail(line);
            } catch (const Error& error) {
                throw FormatError(format("{0}:{1}: {2}", into.name(), line.number, error.what()));
            }
        }
        // Sorting has to wait until all lines are read, because the reading methods take
        // motions.back() as the current motion. The sort is stable, so motions of equal value keep
        // their order in the file. States copied by "use" are checked again too, against the final
        // lists.
        for (auto& state : into.states) {
            auto byValue = [](auto& a, auto& b) { return a.value < b.value; };
            std::stable_sort(state.motions.begin(), state.motions.end(), byValue);
            check(state.name, state.transitions);
            if (!state.blend.empty()) checkParameter(state.name, state.blend);
            if (!state.next.empty()) checkState(state.name, state.next);
        }
        check("any", into.fromAnywhere);
    }

private:
    Controller& into;
    Controller::State* state = nullptr; // the state that is being read; null in the section [any]
    // Whether the current state has had a "motion" line.
    bool hasMotions = false;
    Controller::Motion common; // settings before the state's first "motion" line: the defaults for all its motions

    void readGeneral(const TextLine& line) {
        const std::string& first = line.words[0].text;
        if (first == "use") {
            if (line.words.size() != 2) throw FormatError("expected \"use\" and the name of a controller");
            auto other = loadAsset<Controller>(line.words[1].text);
            if (!other) throw FormatError(format("there is no controller \"{0}\" to use", line.words[1].text));
            // These assignments replace what has been read so far, which is why "use" has to come
            // first.
            into.states = other->states;
            into.fromAnywhere = other->fromAnywhere;
            into.parameters = other->parameters;
            return;
        }
        if (first != "flags" && first != "triggers" && first != "numbers")
            throw FormatError(format("\"{0}\" is unknown (expected use, flags, triggers, numbers or [State])", first));
        for (size_t i = 1; i < line.words.size(); i++) {
            auto& word = line.words[i];
            // Without a value a parameter starts at 0. A flag is stored as a number as well, 0 or
            // 1, so "HealthWarn=1" under "numbers" and "Move=true"-like flags end up in the same
            // field.
            float initial = word.value().empty() ? 0 : first == "flags" ? toBool(word.value()) : toFloat(word.value());
            into.parameters.push_back({Name(word.key()), initial, first == "triggers"});
        }
    }

    void beginState(const TextLine& line) {
        std::string_view title = line.words[0].text;
        // Cuts off the first and the last character: "[Idle]" has 6, and the 4 from index 1 are
        // "Idle".
        Name name(title.substr(1, title.size() - 2));
        // Stays null for [any], which makes readTransition() add to fromAnywhere and readDetail()
        // refuse other lines.
        state = nullptr;
        if (name == Name("any")) return;
        auto at = std::find_if(into.states.begin(), into.states.end(), [&](auto& s) { return s.name == name; });
        // A new state goes to the end, while a known one is replaced where it stands. The order
        // matters because the first state is the initial one.
        if (at == into.states.end()) at = into.states.emplace(at);
        *at = Controller::State(); // replaces a state of this name that "use" has copied from another controller
        // Taken after the insertion, since a growing vector moves its elements.
        state = &*at;
        state->name = name;
        // A new state already has one motion. It gets the state's name as its clip until a "clip"
        // word or a "motion" line changes that.
        state->motions[0].clip = name;
        hasMotions = false;
        for (size_t i = 1; i < line.words.size(); i++) {
            auto& word = line.words[i];
            if (word.text == "loop") state->loops = true;
            else if (word.text == "final") state->isFinal = true;
            else if (word.key() == "speed") state->speed = toFloat(word.value());
            else if (word.key() == "blend") state->blend = Name(word.value());
            else if (word.key() == "next") state->next = Name(word.value());
            else if (!readMotionWord(word))
                throw FormatError(
                    format("unknown word \"{0}\" (a state has length, loop, final, speed, next, blend, move, clip)",
                           word.text));
        }
    }

    // Reads the words that a state and a motion have in common into the latest motion. Returns
    // false for other words, so that each caller can list the words it accepts.
    bool readMotionWord(const TextLine::Word& word) {
        Controller::Motion& motion = state->motions.back();
        if (word.key() == "length") motion.length = readLength(word.value());
        else if (word.key() == "move") motion.moves.push_back({0, 1, readVector(word.value())});
        else if (word.key() == "clip") motion.clip = Name(word.value());
        else return false;
        return true;
    }

    void readDetail(const TextLine& line) {
        const std::string& first = line.words[0].text;
        // Handled before the test for a state, because [any] may contain transitions too.
        if (first == "to") return readTransition(line);
        if (!state) throw FormatError("[any] can contain only \"to\" lines");
        if (first == "motion") return readMotion(line);
        // Before the first "motion" line this is the state's default motion, afterwards the one
        // begun last.
        Controller::Motion& motion = state->motions.back();
        if (first == "move") {
            if (line.words.size() != 3) throw FormatError("expected a line like \"move 0.1-0.3 0,0,1\"");
            auto times = split(line.words[1].text, '-');
            if (times.size() != 2) throw FormatError(format("\"{0}\" is not a time span", line.words[1].text));
            // Times become shares of the length known at this point: 0.1-0.3 in a motion of 0.9 s
            // is stored as 0.111 to 0.333.
            Controller::Move move{toFloat(times[0]) / motion.length, toFloat(times[1]) / motion.length,
                                  readVector(line.words[2].text)};
            // An empty span would make movedUntil() divide by zero. The little extra above 1
            // allows for rounding.
            if (move.from >= move.to || move.to > 1.0001f)
                throw FormatError(format("\"{0}\" is outside the motion", line.words[1].text));
            motion.moves.push_back(move);
        } else if (auto time = tryDouble(first)) {
            // "0.35 OnAttack" in a motion of 0.9 s gives a share of 0.389.
            auto share = static_cast<float>(*time / motion.length);
            if (share < 0 || share > 1.0001f)
                throw FormatError(format("the event is after the end of the motion at {0}", motion.length));
            motion.events.push_back(MotionEvent::read(std::min(share, 1.0f), line, 1));
            // Stable, so that events at the same time keep their order in the file.
            std::stable_sort(motion.events.begin(), motion.events.end(),
                             [](auto& a, auto& b) { return a.time < b.time; });
        } else {
            throw FormatError(
                format("unknown word \"{0}\" (expected to, motion, move, or a time and an operation)", first));
        }
    }

    void readMotion(const TextLine& line) {
        if (line.words.size() < 2) throw FormatError("a motion needs the name of its clip");
        // The first "motion" line saves the settings so far in `common` and goes on using
        // motions[0]; each later one starts from a copy of `common`. Copied events and moves keep
        // their shares, not their seconds: an event at 0.35 s of 0.9 s comes at 0.467 s in a
        // motion with length=1.2.
        if (std::exchange(hasMotions, true)) state->motions.push_back(common);
        else common = state->motions[0];
        state->motions.back().clip = Name(line.words[1].text);
        for (size_t i = 2; i < line.words.size(); i++) {
            auto& word = line.words[i];
            if (word.key() == "value") state->motions.back().value = toFloat(word.value());
            else if (!readMotionWord(word))
                throw FormatError(format("unknown word \"{0}\" (a motion has value, length, move, clip)", word.text));
        }
    }

    void readTransition(const TextLine& line) {
        using Test = Controller::Condition::Test;
        if (line.words.size() < 2) throw FormatError("\"to\" needs the name of a state");
        Controller::Transition transition{.to = Name(line.words[1].text)};
        for (size_t i = 2; i < line.words.size(); i++) {
            std::string_view word = line.words[i].text;
            // The order of the tests below matters: "fade=", "end" and comparisons must be
            // recognised before a plain word is taken as the name of a parameter. "HealthWarn<0.3"
            // becomes Below with the parameter HealthWarn and the value 0.3, and "!Move" becomes
            // Unset.
            size_t sign = word.find_first_of("<>");
            if (word == "when") continue;
            if (line.words[i].key() == "fade") transition.fade = toFloat(line.words[i].value());
            else if (word == "end") transition.when.push_back({Test::Ended});
            else if (sign != word.npos)
                transition.when.push_back({word[sign] == '>' ? Test::Above : Test::Below, Name(word.substr(0, sign)),
                                           toFloat(word.substr(sign + 1))});
            else if (word.starts_with('!')) transition.when.push_back({Test::Unset, Name(word.substr(1))});
            else transition.when.push_back({Test::Set, Name(word)});
        }
        if (transition.when.empty()) throw FormatError("a transition needs a condition, like \"to Idle when end\"");
        (state ? state->transitions : into.fromAnywhere).push_back(std::move(transition));
    }

    void check(Name from, const std::vector<Controller::Transition>& transitions) const {
        for (auto& transition : transitions) {
            checkState(from, transition.to);
            // Ended looks at the motion's progress and has no parameter to check.
            for (auto& condition : transition.when)
                if (condition.test != Controller::Condition::Test::Ended) checkParameter(from, condition.parameter);
        }
    }
    void checkState(Name from, Name to) const {
        if (!into.state(to))
            throw FormatError(
                format("{0}: [{1}] leads to \"{2}\", which is not a state", into.name(), from.text(), to.text()));
    }
    void checkParameter(Name state, Name parameter) const {
        if (!into.parameter(parameter))
            throw FormatError(format("{0}: [{1}] asks for \"{2}\", which is not a parameter", into.name(), state.text(),
                                     parameter.text()));
    }
};

} // namespace

// If the text has an error, the exception leaves the constructor, so no half-read controller
// remains.
Controller::Controller(std::string name, std::string_view text) : Asset(std::move(name)) { Reader(*this).read(text); }

void Controller::loadRest() {
    for (auto& state : states)
        for (auto& motion : state.motions)
            for (auto& event : motion.events) event.loadAsset();
}

// Returns null for an unknown name. The pointer leads into the vector and is valid while `states`
// does not change.
const Controller::State* Controller::state(Name name) const {
    auto at = std::find_if(states.begin(), states.end(), [&](auto& s) { return s.name == name; });
    return at == states.end() ? nullptr : &*at;
}

const Controller::Parameter* Controller::parameter(Name name) const {
    auto at = std::find_if(parameters.begin(), parameters.end(), [&](auto& p) { return p.name == name; });
    return at == parameters.end() ? nullptr : &*at;
}

// Adds up the part of each move that is done at `share`. A move of 0.8 between the shares 0.1 and
// 0.3 contributes 0 before 0.1, 0.4 at 0.2 and the full 0.8 from 0.3 on.
Vector3 Controller::Motion::movedUntil(float share) const {
    Vector3 sum;
    for (const Move& move : moves) sum += move.by * clamp01((share - move.from) / (move.to - move.from));
    return sum;
}

static const AssetKind controllers("controller", "controllers", {".txt"},
                                   [](std::string name, std::string text, const ContentSource&) {
                                       return std::make_unique<Controller>(std::move(name), text);
                                   });

} // namespace engine
