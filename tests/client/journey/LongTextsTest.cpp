// Checks that the longest names and messages and the largest numbers fit. Environment variables:
//     PICTURES=FOLDER saves pictures of the pages in this folder
//     ONLY=Arena checks only the screens with this word in their names
#include <nlohmann/json.hpp>

#include "engine/base/Text.h"
#include "tests/client/journey/Drawn.h"
#include "tests/client/journey/Explorer.h"
#include "tests/client/journey/GoodAnswers.h"
#include "tests/client/journey/UnfairFight.h"
#include "tests/client/net/GameServer.h"

namespace game {
namespace {

using Json = nlohmann::ordered_json;

struct Speech {
    const char *language, *name; // name: eight wide letters, for players and guilds

    friend void PrintTo(const Speech& speech, std::ostream* out) { *out << speech.language; }
};
constexpr Speech speeches[] = {{"English", "WWWWWWWW"},
                               {"Korean", "뚫훑뷁쀍뚫훑뷁쀍"},
                               {"Chinese", "龍鬱鑫麒龍鬱鑫麒"}};

// The largest value of each field in the server's answers.
const std::map<std::string, Json> limits = {
    // what the player owns
    {"gold", 99'999'999},
    {"cash", 999'999'999},
    {"friendshipScore", 1000},
    {"honor", 999'999},
    {"soulcoin", 999'999},
    {"dungeonCost", 999},
    {"arenaCost", 99},
    {"goldenticket", 999},
    {"guildPoint", 4999},
    {"MileagePoint", 7000},
    {"normal_scroll", 999},
    {"rare_scroll", 999},
    {"soul_stones", {9999, 9999, 9999, 9999, 9999}},
    {"heroSlotBuyCount", 115},
    {"itemSlotBuyCount", 15},
    // rankings
    {"score", 9999},
    {"my_score_next", 9999},
    {"opponent_score_next", 9999},
    {"win", 999},
    {"lose", 999},
    {"draw", 99},
    {"victories", 999},
    {"rank", 9999},
    {"Rank", 9999},
    {"MyRank", 999'999},
    {"oldRank", 999'999},
    {"worldRank", 999'999},
    {"league_rank", 999'999},
    {"prev_rank", 999'999},
    {"prev_rank_total", 999'999},
    {"total", 999'999},
    {"rank_pct", 99.99},
    {"allrank_pct", 99.99},
    {"MyScore", 999'999'999},
    {"currentScore", 999'999'999},
    {"MaxScore", 999'999'999},
    {"userLevel", 60},
    {"opponent_level", 60},
    {"likeCount", 9999},
    {"dislikeCount", 9999},
    {"lastPlayTime", "12/19/2026 12:01:00"},
    {"createdTime", "12/19/2026 12:01:00"},
    {"battleTime", "12/19/2026 12:01:00"},
    // guilds
    {"members", 30},
    {"max_members", 30},
    {"checkCount", 30},
    {"prevCheckCount", 30},
    {"point", 999'999},
    {"todayContribution", 9999},
    {"weekContribution", 9999},
    {"todayContributionTotal", 99'999},
    {"weekContributionTotal", 999'999},
    {"raid_damage", 99'999'999},
    {"prev_raid_damge", 99'999'999},
    {"total_damage", 999'999'999},
    {"take_flags", 180},
    {"lost_flags", 180},
    {"keep_flags", 180},
    {"take_flags_season", 999},
    {"attack_cnt_season", 99},
};

struct LongTexts : Noon, testing::TestWithParam<Speech> {
    static constexpr int longestText = 150; // characters that a player may write

    const Journey player;
    GoodAnswers good;
    std::optional<GameServer> server;
    std::string words;
    std::set<std::string> found;
    const char* const folder = std::getenv("PICTURES");
    const std::string only = std::getenv("ONLY") ? std::getenv("ONLY") : "";
    int pictures = 0;

    LongTexts() {
        changeLanguage(GetParam().language);
        for (int i = 0; characterCount(words) < longestText; i++)
            words += localized(format("Text_GuildNotice_{0}", i % 5 + 1)) + " ";
        words = characters(words, 0, longestText);
        UserDataManager& device = *UserDataManager::Instance;
        const auto ready = device.start(good.Collect());
        EXPECT_TRUE(Journey::until([&] { return !ready.isRunning(); }));
        const PlayerData known = device;
        server.emplace();
        server->takeOver(device);
        Noon(); // the server has set another time
        static_cast<PlayerData&>(server->player) = known;
        for (auto& [act, members] : good.answers) server->answers[act] = members;
        for (const char* leave : {"dungeonLeave", "arenaLeave"})
            server->answers[leave] =
                R"("battleReward":{"GOLD":999999,"EXP":99999},"reward":{"GOLD":999999,"HONOR":999},"resultInfo":{"my_score_next":1,"opponent_score_next":1,"opponent_info":{"pzguid":5,"name":"Mona"}})";
        grow(*server->player.userinfo);
        grow(*server->player.userGemInfo);
        grow(*server->player.userSummonResourceInformation);
        server->changeAnswer = [this](const GameServer::Request& request, std::string& text) {
            if (request.act == "getWorldInfo") text.insert(1, good.worlds[request.fields.front().value] + ",");
            Json answer = Json::parse(text);
            grow(answer);
            text = answer.dump();
        };
        if (folder) Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 1280, .height = 720, .samples = 0});
    }
    ~LongTexts() override {
        if (folder) {
            World::reset();
            Graphics::stop();
        }
        changeLanguage("English");
    }

    template <class Record>
    void grow(Record& record) const {
        Json value = Json::parse(toJson(record));
        grow(value);
        fromJson(value.dump(), record);
    }
    void grow(Json& value) const {
        static const std::set<std::string> names = {"username",    "nickname",        "userName", "GuildName",
                                                    "guildName",   "sender_nickname", "user1",    "user2",
                                                    "leader_name", "opponent_name"};
        static const std::set<std::string> texts = {"notice", "introduce", "content"};
        const bool isPlayer = value.contains("pzguid"), isGuild = value.contains("emblem");
        if (value.is_object())
            for (auto& [key, member] : value.items()) {
                const auto limit = limits.find(key);
                if (limit != limits.end() && member.is_number() == limit->second.is_number()) member = limit->second;
                else if (names.contains(key) || (key == "name" && (isPlayer || isGuild)))
                    member = member == "" ? "" : GetParam().name;
                else if (texts.contains(key)) member = words;
                else if (key == "guildBoardRecentMessage") member = std::string(GetParam().name) + ":" + words;
                else if (key == "level" && (isPlayer || isGuild)) member = isPlayer ? 60 : 9;
                else if (key == "count" && member.is_array()) member = Json(member.size(), 999);
            }
        if (value.is_structured())
            for (auto& member : value) grow(member);
    }

    void pass(int frames) const { folder ? Drawn::pass(frames) : World::run(frames); }
    void read(const std::string& where) {
        if (folder) {
            World::frame(0);
            Graphics::picture().write(format("{0}/{1}-{2}-{3}.png", folder, GetParam().language, where, pictures++));
        }
        if (faults().empty()) return;
        pass(60); // the screen may still have been opening
        for (auto& [label, text, what] : faults())
            if (found.insert(replaced(label->path(), "(Clone)", "")).second)
                ADD_FAILURE() << where << ": " << label->path() << " \"" << text << "\" " << what;
    }
    static std::vector<Readable::Fault> faults() {
        auto all = Readable::faults();
        std::ranges::copy(Readable::collisions(), std::back_inserter(all));
        return all;
    }
    void readPages(const std::string& where) {
        std::set<std::string> pages;
        for (int i = 0; i < 20; i++) {
            pass(30);
            read(where);
            const auto buttons = Explorer::buttons();
            const auto next = std::ranges::find_if(buttons, [&](const Object* button) {
                const Toggle* tab = button->component<Toggle>();
                return tab && !tab->group.empty() && pages.insert(button->path()).second;
            });
            if (next == buttons.end()) return;
            tap(**next);
        }
    }
};

TEST_P(LongTexts, CanBeReadOnAllPages) {
    Explorer explorer;
    explorer.frame = [this] { pass(1); };
    const int64_t guild = server->player.userinfo->guildId; // set again below, since some answers leave it out
    read("Town");
    for (auto& way : Explorer::ways()) {
        if (way.find(only) == std::string::npos) continue;
        server->player.userinfo->guildId = guild;
        TellLobby(Name(way));
        const auto opens = [] {
            return findAny<LoadingProgressScript>() || Journey::shown("Loading_PageDoor") || !Explorer::hasButtons();
        };
        for (int i = 0; i == 0 || (i < 100 && opens()); i++) pass(30);
        readPages(way);
        explorer.leave();
    }
    player.visit(5);
    read("Visit");
}

// Makes all fighters so strong that damage has seven digits.
void strengthen() {
    for (auto& units : {Battle::Current()->Players(), Battle::Current()->Monsters()})
        for (auto& object : units)
            if (const auto* unit = unitOf(object.get())) {
                CharacterStatInfo& values = *unit->characterInfo;
                values.ATK = 5'000'000;
                values.HP = values.HPMaximum = 99'999'999;
            }
}

TEST_P(LongTexts, CanBeReadInBattles) {
    for (const WORLD_TYPE world : {WORLD_TYPE::DUNGEON, WORLD_TYPE::ARENA_OFFENSE, WORLD_TYPE::FRIEND_BATTLE}) {
        UnfairFight::enter(world);
        strengthen();
        for (int i = 0; i < 10; i++) {
            pass(30);
            read(enumText(world));
        }
        for (int i = 0; i < 400 && UnfairFight::goesOn(true); i++) pass(30);
        ASSERT_TRUE(ResultScript::Current) << enumText(world);
        for (int notices = 0; notices < 10; notices++) {
            pass(400);
            read(enumText(world) + " result");
            if (!Journey::closeNotice()) break;
        }
        if (Journey::pressable("Report")) {
            player.touch("Report");
            readPages(enumText(world) + " report");
            Journey::pressable("Close")->send("OnClick");
        }
        player.touch("Town");
        ASSERT_TRUE(Journey::until(Journey::isInLobby));
    }
}

INSTANTIATE_TEST_SUITE_P(, LongTexts, testing::ValuesIn(speeches), [](auto& speech) { return speech.param.language; });

} // namespace
} // namespace game
