#include "tools/picture/Wish.h"

#include <functional>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"

using namespace engine;

namespace picture {

static std::vector<std::string> partsOf(const std::string& value, char separator, size_t count, const char* example) {
    auto parts = split(value, separator);
    if (parts.size() != count) throw ArgumentError(format("\"{0}\" should be written like {1}", value, example));
    return parts;
}

static Step touch(const std::string& value, size_t places, bool lifts = true) {
    Step step{.lifts = lifts};
    for (auto& place : partsOf(value, ':', places, places == 1 ? "944,600" : "900,300:200,300")) {
        const auto sides = partsOf(place, ',', 2, "944,600");
        step.touches.emplace_back(toFloat(sides[0]), toFloat(sides[1]));
    }
    return step;
}

static void readSize(const std::string& value, int& width, int& height) {
    const auto sides = partsOf(value, 'x', 2, "1280x720");
    width = toInt(sides[0]);
    height = toInt(sides[1]);
}

static const std::map<std::string, std::function<void(Wish&, const std::string&)>> options = {
    {"--size", [](Wish& wish, auto& value) { readSize(value, wish.width, wish.height); }},
    {"--from", [](Wish& wish, auto& value) { setFromText(typeOf<Vector3>(), &wish.from.emplace(), value); }},
    {"--language", [](Wish& wish, auto& value) { wish.language = value; }},
    {"--content", [](Wish& wish, auto& value) { wish.content = value; }},
    {"--quality", [](Wish& wish, auto& value) { wish.quality = toInt(value); }},
    {"--at", [](Wish& wish, auto& value) { wish.at = toDouble(value); }},
    {"--film",
     [](Wish& wish, auto& value) {
         const auto parts = split(value, ',');
         wish.pictures = toInt(parts[0]);
         if (parts.size() > 1) wish.between = toDouble(parts[1]);
     }},

    {"--new", [](Wish& wish, auto& value) { wish.won = value; }},
    {"--stage", [](Wish& wish, auto& value) { wish.stage = value; }},
    {"--place", [](Wish& wish, auto& value) { wish.place = value; }},
    {"--visit", [](Wish& wish, auto& value) { wish.friendId = toInt(value); }},
    {"--guild", [](Wish& wish, auto& value) { wish.isMember = toInt(value) != 0; }},
    {"--row", [](Wish& wish, auto& value) { wish.row = toInt(value); }},
    {"--zone", [](Wish& wish, auto& value) { wish.zone = toInt(value); }},
    {"--runs", [](Wish& wish, auto& value) { wish.runs = toInt(value); }},
    {"--dice", [](Wish& wish, auto& value) { wish.seed = toInt(value); }},
    {"--seen", [](Wish& wish, auto& value) { wish.sightSeconds = toDouble(value); }},
    {"--measure", [](Wish& wish, auto& value) { wish.measuredUnits = toInt(value); }},
    {"--party",
     [](Wish& wish, auto& value) {
         wish.hasParty = true;
         wish.party.clear();
         for (auto& hero : split(value, ',')) wish.party.push_back(toInt(hero));
     }},
    {"--cast",
     [](Wish& wish, auto& value) {
         const auto parts = partsOf(value, ',', 3, "3100,0,1.5");
         wish.cast = {toInt(parts[0]), toInt(parts[1]), toDouble(parts[2])};
     }},
    {"--status",
     [](Wish& wish, auto& value) {
         for (auto& status : split(value, ',')) wish.statuses.push_back(toEnum<game::EffectType>(status));
     }},
    {"--result",
     [](Wish& wish, auto& value) {
         wish.lastBlow = value == "BLOW";
         wish.result = tryEnum<game::ResultScript::eRESULT>(wish.lastBlow ? "WIN" : value);
         if (!wish.result) throw ArgumentError("a result is WIN, LOSE or BLOW");
     }},

    {"--sound", [](Wish& wish, auto& value) { wish.sound = value; }},
    {"--hear", [](Wish& wish, auto& value) { wish.heard = split(value, ','); }},

    {"--tap", [](Wish& wish, auto& value) { wish.steps.push_back(touch(value, 1)); }},
    {"--drag", [](Wish& wish, auto& value) { wish.steps.push_back(touch(value, 2)); }},
    {"--hold", [](Wish& wish, auto& value) { wish.steps.push_back(touch(value, 2, false)); }},
    {"--press", [](Wish& wish, auto& value) { wish.steps.push_back({.pressed = value}); }},
    {"--tell", // waits longer, since the lobby darkens the picture while a screen opens
     [](Wish& wish, auto& value) { wish.steps.push_back({.seconds = 1.5, .told = value}); }},
    {"--type", [](Wish& wish, auto& value) { wish.steps.push_back({.text = value}); }},
    {"--wait", [](Wish& wish, auto& value) { wish.steps.push_back({.seconds = toDouble(value)}); }},
    {"--resize",
     [](Wish& wish, auto& value) {
         Step step;
         readSize(value, step.width, step.height);
         wish.steps.push_back(step);
     }},
    {"--tutorial", [](Wish& wish, auto& value) { wish.steps.push_back({.seconds = 1, .tutorial = value}); }},
};

Wish readWish(const std::vector<std::string>& words) {
    Wish wish;
    for (size_t i = 0; i < words.size(); i++) {
        const std::string& word = words[i];
        if (!word.starts_with("--")) {
            (wish.name.empty() ? wish.name : wish.file) = word;
            continue;
        }
        const auto option = options.find(word);
        if (option == options.end()) throw ArgumentError("there is no " + word);
        if (++i == words.size()) throw ArgumentError(word + " needs a value");
        option->second(wish, words[i]);
    }
    if (wish.file.empty()) throw ArgumentError("a name and a file are needed");
    return wish;
}

} // namespace picture
