#pragma once

#include "client/data/GameDataTable.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace game {

// Runs requests in a game without a server, and waits for the answers.
class RequestRunner {
public:
    explicit RequestRunner(UserDataManagerStandalone& player) : player(player) {}

    // Runs frames until the request has ended, at most for a minute. Returns whether it has ended without an error.
    bool run(Task<> request) {
        auto running = player.start(std::move(request));
        for (int frame = 0; frame < 3600 && running.isRunning(); frame++) World::frame(1.0 / 60);
        return !running.isRunning() && !running.hasFailed();
    }

    // Returns the answer of a request, or an empty value if it gives none.
    template <class T>
    T ask(Task<T> request) {
        auto answer = make<T>();
        run(keep(std::move(request), answer));
        return *answer;
    }

    UserDataManagerStandalone& player;

private:
    template <class T>
    static Task<> keep(Task<T> request, Shared<T> answer) {
        *answer = co_await std::move(request);
    }
};

// A player in a game without a server, with the game's own tables:
//
//     Emulation device;
//     EXPECT_TRUE(device.run(device.player.account().Login("", true, "", {})));
class Emulation : public RequestRunner {
public:
    Emulation() : RequestRunner(UserDataManagerStandalone::AddTo(World::make("UserDataManager"))) {
        log::setConsole(false);
        content::add(gameContent());
        GameDataTable::Reset();
        GameDataTable::Instance().InitializeAll();
        player.userinfo = make<UserInfo>();
        gameRandom().seed(1);
        log.entries.clear();
    }
    ~Emulation() {
        World::reset();
        GameDataTable::Reset();
        content::remove(gameContent());
        log::setConsole(true);
    }
    Emulation(const Emulation&) = delete;

    // Returns the warnings and errors since the last call.
    std::string complaints() {
        std::vector<std::string> messages;
        for (auto& entry : log.entries)
            if (entry.kind != LogKind::Log) messages.push_back(entry.message);
        log.entries.clear();
        return joined(messages, "; ");
    }

private:
    // Shared by all tests of a program, so that assets are loaded once.
    static const Shared<ContentFolder>& gameContent() {
        static const auto folder = make<ContentFolder>("content");
        return folder;
    }
    LogCapture log;
};

} // namespace game
