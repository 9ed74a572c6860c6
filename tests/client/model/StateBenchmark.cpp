// Measures how long it takes to read the login answer of a large account into records, compared with only parsing its
// text.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "engine/store/Json.h"

using namespace game;

struct State {
    OrderedMap<int64_t, Shared<CharacterInformation>> heroes;
    OrderedMap<int64_t, Shared<NewItemInformation>> items;
    OrderedMap<int64_t, Shared<RuneInformation>> runes;
    std::vector<Shared<MailInformation>> mails;
};
RECORD(State) { FIELDS(heroes, items, runes, mails); }

template <class T>
static void fill(OrderedMap<int64_t, Shared<T>>& map, int count) {
    for (int i = 0; i < count; i++) {
        auto record = make<T>();
        record->id = 1000000007LL * (i + 1);
        record->level = i % 30 + 1;
        map.set(record->id, record);
    }
}

int main() {
    State state;
    fill(state.heroes, 300);
    fill(state.items, 1000);
    fill(state.runes, 500);
    for (int i = 0; i < 200; i++) {
        auto mail = make<MailInformation>();
        mail->id = i;
        mail->title = "Text_Mail_Title";
        mail->msg = "A letter with some words in it, and a second sentence.";
        mail->ExpiredTS = DateTime(2030, 1, 2, 3, 4, 5);
        mail->rewards = std::vector{make<RewardInfo>()};
        state.mails.push_back(mail);
    }
    std::string text = toJson(state);

    auto time = [](auto&& work) {
        auto start = std::chrono::steady_clock::now();
        work();
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    State check;
    fromJson(text, check);
    if (toJson(check) != text) {
        std::printf("What was read is not what was written\n");
        return 1;
    }
    std::vector<double> ratios;
    double ours = 0;
    for (int i = 0; i < 41; i++) {
        ours = time([&] {
            State read;
            fromJson(text, read);
        });
        double plain = time([&] { auto parsed = nlohmann::json::parse(text); });
        ratios.push_back(ours / plain);
    }
    std::nth_element(ratios.begin(), ratios.begin() + 20, ratios.end());
    bool within = ratios[20] <= 3;
    std::printf("%zu KB read into records in %.1f ms: %.2f plain parses (at most 3)%s\n", text.size() / 1024,
                ours * 1000, ratios[20], within ? "" : "  TOO MUCH");
    return within ? 0 : 1;
}
