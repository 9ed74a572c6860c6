#include "client/social/chat/ChatLinks.h"

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/PlainText.h"

namespace game::ChatLinks {

static constexpr size_t longestLine = 600, longestName = 40; // bytes

// ---- Writing ----

// The vnum and the cnum (costume) of the player's leader, as last known. Needed during a visit to another town, when
// the loaded heroes belong to the host.
static std::pair<int, int> lastLeader;
static const SessionState forgets(lastLeader);
static std::pair<int, int> ownLeader(const UserDataManager& player) {
    if (LobbyMenu::bVisitOtherUserMode || !player.charInfo) return lastLeader;
    const auto leader = ownHero(player.userinfo->leaderHeroID);
    if (leader) lastLeader = {leader->vnum, leader->cnum};
    return lastLeader;
}

std::string BuildUserInfo() {
    const auto& player = user();
    const UserInfo& self = *player.userinfo;
    const auto [vnum, cnum] = ownLeader(player);
    std::string payload = format("User_{0}_{1}_{2}_{3}_{4}", self.username, self.level, vnum, cnum, self.pzguid);
    const std::string guild = self.guildName.value_or("");
    if (self.guildId != 0 && !guild.empty()) payload += "_" + guild;
    return "[url=" + payload + "]" + self.username + "[/url]";
}

std::string BuildHeroInfo(const CharacterInformation& hero) {
    return format("{0}_{1}_{2}_{3}", hero.vnum, hero.star_rate, hero.level, hero.cnum);
}

std::string BuildItemInfo(const NewItemInformation& info) {
    NewItemInformation item = info;
    std::string payload = format("{0}_{1}_{2}_{3}_{4}", enumText(item.grade), enumText(item.itemType),
                                 enumText(item.main_stat), item.main_level, item.main_value);
    for (auto& option : item.options())
        payload += format("_{0}_{1}_{2}", enumText(option.stat), option.level, option.value);
    return payload + format("_{0}_{1}", enumText(item.set_type), item.star_rate);
}

// ---- Reading ----

static std::vector<std::string> partsOf(std::string& link) {
    for (size_t at = 0; (at = link.find("**", at)) != std::string::npos;) link.replace(at, 2, "18");
    return split(link, '_');
}

// Reads the fields of a link in their order. If a field is missing or unreadable, returns 0 or "", and isGood is false.
class Fields {
public:
    Fields(std::vector<std::string> parts, size_t first) : parts(std::move(parts)), at(first) {}
    std::string text() { return at < parts.size() ? parts[at++] : fail<std::string>(); }
    int number() { return static_cast<int>(wide(INT32_MIN, INT32_MAX)); }
    int64_t wide(int64_t min = INT64_MIN, int64_t max = INT64_MAX) {
        const auto value = tryInt64(text());
        return value && *value >= min && *value <= max ? *value : fail<int64_t>();
    }
    template <class T>
    T member() {
        const auto value = tryEnum<T>(text());
        return value ? *value : fail<T>();
    }
    bool isGood = true;

private:
    template <class T>
    T fail() {
        isGood = false;
        return T();
    }
    std::vector<std::string> parts;
    size_t at;
};

static void logUnreadable(const char* reader, const std::string& link) {
    log::warning("[{0}] Error! URL={1}", reader, withoutCodes(link.substr(0, 200)));
}

std::optional<User> ParseUserInfo(std::string link) {
    const auto parts = partsOf(link);
    Fields fields(parts, 1);
    User user;
    user.name = fields.text();
    user.level = fields.number();
    user.leaderVnum = fields.number();
    user.leaderCnum = fields.number();
    user.pzguid = fields.wide();
    if (parts.size() >= 7) user.guildName = parts[6];
    if (fields.isGood) return user;
    logUnreadable("ParseUserInfo", link);
    return std::nullopt;
}

std::optional<Hero> ParseHeroInfo(std::string link) {
    const auto parts = partsOf(link);
    Fields fields(parts, 1);
    Hero hero;
    hero.vnum = fields.number();
    hero.stars = fields.number();
    hero.level = fields.number();
    hero.cnum = fields.number();
    const GameDataTable& tables = GameDataTable::Instance();
    const bool isKnown = tables.GetHeroInfo(hero.vnum) && (hero.cnum == 0 || tables.GetHeroCostumeData(hero.cnum));
    if (fields.isGood && parts.size() == 5 && isKnown && hero.stars >= 1 && hero.stars <= Constants::MAX_STARS)
        return hero;
    logUnreadable("ParseHeroInfo", link);
    return std::nullopt;
}

Shared<NewItemInformation> ParseItemInfo(std::string link) {
    const auto parts = partsOf(link);
    Fields fields(parts, 1);
    auto item = make<NewItemInformation>();
    item->grade = fields.member<ITEM_GRADE>();
    item->itemType = fields.member<ITEM_TYPE>();
    item->main_stat = fields.member<ITEM_STAT>();
    item->main_level = fields.number();
    item->main_value = fields.number();
    for (auto& option : item->options()) {
        option.stat = fields.member<ITEM_STAT>();
        option.level = fields.number();
        option.value = fields.number();
    }
    item->set_type = fields.member<ITEM_SET>();
    item->star_rate = parts.size() > 19 ? fields.number() : 1;
    const bool isItem = item->grade != ITEM_GRADE::NONE && item->itemType != ITEM_TYPE::NONE && item->star_rate >= 1 &&
                        item->star_rate <= Constants::MAX_STARS;
    if (fields.isGood && isItem) return item;
    logUnreadable("ParseItemInfo", link);
    return nullptr;
}

// ---- Lines of other players ----

// Returns the text as valid UTF-8 without control characters, cut after about `maxBytes`, but not inside a character.
static std::string printable(std::string_view text, size_t maxBytes) {
    std::string clean;
    for (size_t i = 0; i < text.size() && clean.size() < maxBytes;) {
        const auto byte = static_cast<unsigned char>(text[i]);
        const size_t length = byte < 0x80                   ? 1
                              : byte >= 0xC2 && byte < 0xE0 ? 2
                              : byte >= 0xE0 && byte < 0xF0 ? 3
                              : byte >= 0xF0 && byte < 0xF5 ? 4
                                                            : 0;
        bool isValid = length > 0 && i + length <= text.size() && byte >= 0x20 && byte != 0x7F;
        for (size_t k = 1; isValid && k < length; k++)
            isValid = (static_cast<unsigned char>(text[i + k]) & 0xC0) == 0x80;
        const auto second = isValid && length > 1 ? static_cast<unsigned char>(text[i + 1]) : 0;
        // These are left out: overlong forms, halves of surrogate pairs, numbers beyond Unicode, marks that turn the
        // direction of the text, and invisible spaces.
        if ((byte == 0xE0 && second < 0xA0) || (byte == 0xED && second >= 0xA0) || (byte == 0xF0 && second < 0x90) ||
            (byte == 0xF4 && second >= 0x90))
            isValid = false;
        const std::string_view character = text.substr(i, std::max<size_t>(length, 1));
        for (auto& [first, last] : {std::pair<std::string_view, std::string_view>("\xE2\x80\x8B", "\xE2\x80\x8F"),
                                    {"\xE2\x80\xA8", "\xE2\x80\xAE"}, // U+2028 to U+202E: line ends, direction marks
                                    {"\xE2\x81\xA0", "\xE2\x81\xAF"}})
            if (first <= character && character <= last) isValid = false;
        if (isValid) clean += character;
        i += isValid || length == 0 ? std::max<size_t>(length, 1) : 1;
    }
    return clean;
}

static bool isReadable(const std::string& link, int64_t& sender) {
    if (link.starts_with("User_")) {
        const auto user = ParseUserInfo(link);
        if (user && sender == 0) sender = user->pzguid;
        return user.has_value();
    }
    if (link.starts_with("Hero_")) return ParseHeroInfo(link).has_value();
    return link.starts_with("Item_") && ParseItemInfo(link);
}

Clean cleaned(std::string_view line) {
    const std::string text = printable(line, longestLine);
    Clean clean;
    size_t at = 0;
    while (at < text.size()) {
        const size_t open = text.find("[url=", at);
        const size_t payloadEnd = open == std::string::npos ? open : text.find(']', open);
        const size_t close = payloadEnd == std::string::npos ? payloadEnd : text.find("[/url]", payloadEnd);
        if (close == std::string::npos) break;
        clean.text += withoutCodes(text.substr(at, open - at));
        const std::string link = text.substr(open + 5, payloadEnd - open - 5);
        // withoutCodes() comes last: it puts an invisible mark behind each "[", which `printable` would remove.
        const std::string name =
            withoutCodes(printable(text.substr(payloadEnd + 1, close - payloadEnd - 1), longestName));
        const bool isLink = isReadable(link, clean.sender);
        clean.text += isLink ? "[F0BE57][url=" + link + "]" + name + "[/url][-]" : name;
        at = close + 6;
    }
    clean.text += withoutCodes(text.substr(std::min(at, text.size())));
    return clean;
}

} // namespace game::ChatLinks
