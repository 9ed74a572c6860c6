#pragma once

#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/model/Tutorial.h"
#include "client/records/GuildInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/store/Content.h"
#include "tests/Tap.h"
#include "tests/client/model/TestUserData.h"

namespace game {

struct GuildScreen : testing::Test {
    static constexpr int64_t self = 7, own = 70, other = 80; // IDs of the player, his guild and another guild

    GuildScreen() {
        log::setConsole(false);
        content::add(folder);
        GameDataTable::Reset();
        GameDataTable::Instance().InitializeAll();
        data = TestUserData::make();
        data->userinfo->pzguid = self;
        data->userinfo->guildId = own;
        data->serverLockInfo = make<ServerLockInfo>();
        Tutorial::bNoTutorial = true;
        clone(*loadTemplate("theme/Root"));
        World::run(2);
    }
    ~GuildScreen() override {
        World::reset();
        GameDataTable::Reset();
        content::remove(folder);
        log::setConsole(true);
    }

    template <class T, class... A>
    T& open(const std::string& name, A&&... arguments) {
        T* opened = OpenScreen<T>(name);
        if (!opened) throw Error("There is no screen " + name);
        screen = opened->object();
        if constexpr (sizeof...(A) > 0) detail::filled(opened, std::forward<A>(arguments)...);
        else opened->Initialize();
        World::run(30);
        return *opened;
    }
    Object& part(std::string_view name) {
        Object* found = screen ? screen->find(name) : nullptr;
        if (!found) throw Error("The screen has no " + std::string(name));
        return *found;
    }
    std::string told() const { return boxes.shown.empty() ? "" : boxes.shown.back().text; }

    Ref<TestUserData> data;
    BoxScript boxes;
    Ref<Object> screen;

private:
    Shared<ContentFolder> folder = make<ContentFolder>("content");
};

inline Shared<GuildMemberInformation> guildMember(int64_t id, std::string name = "A") {
    auto member = make<GuildMemberInformation>();
    member->pzguid = id;
    member->name = std::move(name);
    return member;
}

} // namespace game
