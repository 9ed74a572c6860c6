#include "client/emulation/Translation.h"

#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/UserInfo.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"

namespace game {

Translation::Texts Translation::MadeUp() {
    Texts texts;
    for (const char* kind : {"Text_PlayerName_{0}", "Text_FriendName_{0}", "Text_MemberName_{0}", "Text_GuildName_{0}",
                             "Text_GuildNote_{0}", "Text_Forum_Post_{0}", "Text_Forum_Advice_{0}"})
        for (int i = 1; Localization::has(format(kind, i)); i++) texts[format(kind, i)] = localized(format(kind, i));
    // The titles of some mails contain a level or a hero's name, so a text is needed for each level and each hero.
    constexpr int highestLevel = 100;
    for (int level = 1; level <= highestLevel; level++)
        texts[format("Text_Mail_Level {0}", level)] = localized("Text_Mail_Level", level);
    for (auto& hero : GameDataTable::Instance().GetHeroInfos())
        texts[format("Text_Mail_MaxLevel {0}", hero->vnum)] = localized("Text_Mail_MaxLevel", localized(hero->NAME()));
    return texts;
}

Translation::Translation(const Texts& former, const Texts& present) {
    for (auto& [key, text] : former)
        if (const auto found = present.find(key); found != present.end()) known.emplace(text, found->second);
}

void Translation::operator()(std::string& text) const {
    size_t end = text.size();
    if (!known.contains(text)) { // perhaps a name with a number, such as "Bramble 2"
        end = text.rfind(' ');
        if (end == text.npos || text.find_first_not_of("0123456789", end + 1) != text.npos) return;
    }
    if (const auto found = known.find(text.substr(0, end)); found != known.end())
        text = found->second + text.substr(end);
}

void Translator::OnLocalize() {
    auto& player = *object().component<UserDataManagerStandalone>();
    if (player.userinfo->pzguid == 0) return; // logged out: the next login calls this again
    Translation::Texts present = Translation::MadeUp();
    if (present == texts) return;
    Translation translate(std::exchange(texts, present), present);
    translate.Keep(player.userinfo->username);
    for (const Translated* one : Translated::all()) one->run(player, translate);
}

REGISTER(Translator, Component) { OPERATIONS(OnLocalize); }

} // namespace game
