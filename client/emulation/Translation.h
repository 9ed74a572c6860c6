#pragma once

#include <map>
#include <string>

#include "client/Game.h"
#include "engine/base/Registered.h"
#include "engine/core/Component.h"

namespace game {

class UserDataManagerStandalone;

// The names and texts of made-up players and guilds are in the player's language. When the player changes the language,
// each feature translates those that it has stored:
//
//     static const Translated rivals([](UserDataManagerStandalone& player, const Translation& translate) {
//         for (auto& rival : player.State<Rivals>().all) translate(rival->name);
//     });
class Translation {
public:
    using Texts = std::map<std::string, std::string>;
    static Texts MadeUp(); // all texts of made-up players and guilds in the present language, by text key

    Translation(const Texts& former, const Texts& present);
    void Keep(const std::string& text) { known.erase(text); } // leaves the player's own text as it is
    void operator()(std::string& text) const; // changes only texts of made-up players and guilds

private:
    Texts known; // texts in the present language, by the same text in the former language
};

// Translates the names of a player and of his guild. `card` is a record that contains both.
template <class Card>
void translateCard(Card& card, const Translation& translate) {
    translate(card.name);
    if (card.guildInfo) translate(card.guildInfo->name);
}

struct Translated : Registered<Translated> {
    using Function = void (*)(UserDataManagerStandalone& player, const Translation& translate);
    explicit Translated(Function run) : run(run) {}
    Function run;
};

// Translates the texts of made-up players and guilds when the player changes the language.
class Translator : public Component {
public:
    void OnLocalize();

private:
    Translation::Texts texts = Translation::MadeUp();
};

} // namespace game
