// Checks the text keys in templates, and the texts, pictures and currencies that features declare in C++.
#include <regex>

#include "client/battle/statuses/StatusKind.h"
#include "client/check/TableCheck.h"
#include "client/data/Currency.h"
#include "client/data/MemberText.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/BattleKind.h"
#include "client/party/HeroPartyScript.h"
#include "engine/base/Text.h"

namespace game {

void TableCheck::checkTemplateTexts() {
    static const std::regex key("\\b(?:Text|Error)[A-Za-z]*_[A-Za-z0-9_]*[A-Za-z0-9]\\b");
    for (auto& file : files) {
        if (!file.starts_with("templates/") && !file.starts_with("scenes/")) continue;
        int number = 0;
        for (auto& line : split(content.read(file).value_or(""), '\n')) {
            number++;
            if (line.find("Text") == std::string::npos && line.find("Error") == std::string::npos) continue;
            for (std::sregex_iterator found(line.begin(), line.end(), key), end; found != end; ++found)
                if (!Localization::has(found->str())) faults.insert({file, number, found->str() + " has no text"});
        }
    }
}

void TableCheck::checkFeatures() {
    const auto need = [&](bool isThere, const std::string& who, const std::string& fault) {
        if (!isThere) faults.insert({who, 0, fault});
    };
    const auto needTextFor = [&](const std::string& who, const std::string& key) {
        need(Localization::has(key), who, key + " has no text");
    };

    for (const MemberTexts* texts : MemberTexts::all())
        for (auto& member : texts->members.members())
            if (!equalsIgnoringCase(member.name, "None"))
                needTextFor(texts->members.name(), texts->beginning + member.name);
    for (auto& status : StatusKind::All()) {
        const std::string who = "status effect " + enumText(status.type);
        const std::string icon = format("atlases/BattleHUD/{0}.png", status.Icon());
        need(status.icon == 0 || files.contains(icon), who, "there is no " + icon);
        const std::string body = format("templates/{0}.txt", status.body ? status.body : "");
        need(!status.body || files.contains(body), who, "there is no " + body);
    }
    for (const Currency* currency : Currency::all())
        if (!currency->hasGrades)
            for (const char* ending : {"", "_Content"})
                needTextFor("currency " + currency->name, "TextCommonEtc_" + currency->name + ending);
    for (const WORLD_TYPE world : enumValues<WORLD_TYPE>())
        if (const EntryPrice* price = kindOf(world).price)
            need(Currency::named(price->currency) != nullptr, "kind of battle " + enumText(world),
                 format("there is no currency {0}", price->currency));
    for (const PARTY_TYPE party : HeroPartyScript::Offered())
        needTextFor("party " + enumText(party), "Text_Inv_PartyFilter_" + enumText(party));
    for (const LobbyWay* way : LobbyWay::all()) {
        const std::string who = format("lobby way {0}", way->open.name ? way->open.name : way->panel);
        const std::string panel = format("/{0}.txt", way->panel);
        const auto isPanel = [&](auto& file) {
            return file.starts_with("templates/screens/") && file.ends_with(panel);
        };
        need(!*way->panel || std::ranges::any_of(files, isPanel), who, format("there is no template {0}", way->panel));
        for (const char* entry : {way->door, way->timed.entry})
            for (auto& parameter : split(entry ? entry : "", ' ')) {
                const std::string value = parameter.substr(parameter.find('=') + 1);
                if (value.starts_with("Text_")) needTextFor(who, value);
                if (parameter.starts_with("picture="))
                    need(content.has("texture", value), who, "there is no picture " + value);
            }
    }
}

} // namespace game
