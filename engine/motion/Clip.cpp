#include "engine/motion/Clip.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"

namespace engine {

Clip::Clip(std::string name, std::string_view text) : Asset(std::move(name)) {
    std::string part = ".";
    for (const TextLine& line : readLines(text)) {
        const std::string& first = line.words[0].text;
        try {
            if (first.starts_with('[')) {
                part = first.substr(1, first.size() - 2);
            } else if (line.indent > 0) {
                readTrack(line, part);
            } else if (auto time = tryDouble(first)) {
                events.push_back(MotionEvent::read(static_cast<float>(*time), line, 1));
            } else {
                for (auto& word : line.words) {
                    if (word.key() == "length") length = toFloat(word.value());
                    else if (word.text == "loop") loops = true;
                    else throw FormatError(format("unknown word \"{0}\" (a clip has length, loop)", word.text));
                }
            }
        } catch (const Error& error) {
            throw FormatError(format("{0}:{1}: {2}", this->name(), line.number, error.what()));
        }
    }
    if (!(length > 0)) throw FormatError(this->name() + ": the length of a clip must be above 0");
    std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a.time < b.time; });
}

void Clip::loadRest() {
    for (auto& event : events) event.loadAsset();
}

void Clip::readTrack(const TextLine& line, const std::string& part) {
    static constexpr struct {
        const char* word;
        What what;
        size_t parts;
    } kinds[] = {{"at", What::Place, 3}, {"turn", What::Turn, 3}, {"scale", What::Scale, 3}, {"alpha", What::Alpha, 1}};
    auto kind = std::find_if(std::begin(kinds), std::end(kinds), [&](auto& k) { return line.words[0].text == k.word; });
    if (kind == std::end(kinds))
        throw FormatError(format("unknown word \"{0}\" (a part has at, turn, scale, alpha)", line.words[0].text));
    Track track{.part = part, .what = kind->what};
    for (size_t i = 1; i < line.words.size(); i++) {
        const std::string& word = line.words[i].text;
        if (word == "smooth") {
            track.smooth = true;
            continue;
        }
        if (!word.ends_with(':') || i + 1 == line.words.size())
            throw FormatError(format("\"{0}\": expected a key like \"0.5: 1,2,3\"", word));
        float time = toFloat(std::string_view(word).substr(0, word.size() - 1));
        if (!track.times.empty() && time <= track.times.back())
            throw FormatError("keys must be in the order of their times");
        auto numbers = split(line.words[++i].text, ',');
        if (numbers.size() > kind->parts || (numbers.size() == 1 && kind->parts > 1 && kind->what != What::Scale))
            throw FormatError(format("\"{0}\": wrong number of values", line.words[i].text));
        std::array<float, 4> value{};
        if (kind->what == What::Scale) value.fill(numbers.size() == 1 ? toFloat(numbers[0]) : 1);
        for (size_t n = 0; n < numbers.size(); n++) value[n] = toFloat(numbers[n]);
        track.times.push_back(time);
        track.values.push_back(value);
    }
    if (track.times.empty()) throw FormatError("the track has no keys");
    tracks.push_back(std::move(track));
}

std::array<float, 4> Clip::Track::at(float time) const {
    if (times.empty()) return {};
    auto next = static_cast<size_t>(std::upper_bound(times.begin(), times.end(), time) - times.begin());
    if (next == 0) return values.front();
    if (next == times.size()) return values.back();
    const auto &a = values[next - 1], &b = values[next];
    float length = times[next] - times[next - 1], t = (time - times[next - 1]) / length;
    std::array<float, 4> result;
    if (what == What::Rotation) {
        Quaternion q = mix(Quaternion{a[0], a[1], a[2], a[3]}, Quaternion{b[0], b[1], b[2], b[3]}, t);
        return {q.x, q.y, q.z, q.w};
    }
    if (!smooth) {
        for (size_t i = 0; i < 4; i++) result[i] = a[i] + (b[i] - a[i]) * t;
        return result;
    }
    // A cubic Hermite spline. The slope is 0 at both ends of the track, so movements start and stop gently.
    auto slope = [&](size_t key, size_t i) {
        if (key == 0 || key + 1 == times.size()) return 0.0f;
        return (values[key + 1][i] - values[key - 1][i]) / (times[key + 1] - times[key - 1]);
    };
    float t2 = t * t, t3 = t2 * t;
    for (size_t i = 0; i < 4; i++)
        result[i] = a[i] * (2 * t3 - 3 * t2 + 1) + b[i] * (3 * t2 - 2 * t3) +
                    length * (slope(next - 1, i) * (t3 - 2 * t2 + t) + slope(next, i) * (t3 - t2));
    return result;
}

static const AssetKind clips("clip", "clips", {".txt"}, [](std::string name, std::string text, const ContentSource&) {
    return std::make_unique<Clip>(std::move(name), text);
});

} // namespace engine
