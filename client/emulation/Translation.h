#pragma once

#include <map>
#include <string>

#include "client/Game.h"
#include "engine/base/Registered.h"
#include "engine/core/Component.h"

namespace game {

class UserDataManagerStandalone;

// Made-up players and guilds are named, and write, in the player's language. After a change of language each source
// translates what it keeps of them:
//
//     static const Translated rivals([](UserDataManagerStandalone& player, const Translation& translate) {
//         for (auto& rival : player.State<Rivals>().all) translate(rival->name);
//     });
class Translation {
public:
    using Texts = std::map<std::string, std::string>; // by key
    static Texts MadeUp(); // in the present language

    Translation(const Texts& former, const Texts& present);
    void Keep(const std::string& text) { known.erase(text); } // the player has written it
    void operator()(std::string& text) const; // leaves all but made-up texts alone

private:
    Texts known; // by the former text
};

// A player's card with the name of his guild.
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

// Stands beside the player without a server, from his first login on.
class Translator : public Component {
public:
    void OnLocalize();

private:
    Translation::Texts texts = Translation::MadeUp();
};

} // namespace game
