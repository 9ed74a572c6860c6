/*
 * Puts the heroes of a guild's members on the places of the hall. ShowMembers() only leaves the
 * guild in `guildToLoad`; Load() takes it from there, chooses and loads the models, and Place()
 * swaps the characters. If the hall is inactive, the guild waits until onEnabled(). `isLoading`
 * keeps a single Load() running, which picks up later guilds in its own loop.
 */
#include "client/guild/GuildHall.h"

#include <algorithm>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_view/SetupEnvironmentMaterial.h"
#include "client/guild/GuildInfoSlot.h"
#include "client/lobby/ModelTouchAnimSlot.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "engine/core/World.h"
#include "engine/draw/WarmUp.h"

namespace game {

void GuildHall::ShowMembers(const Shared<GuildInfo>& guild) {
    guildToLoad = guild;
    if (object().isActive() && !isLoading) start(Load());
}
void GuildHall::onEnabled() {
    LobbyPlace::onEnabled();
    if (guildToLoad && !isLoading) start(Load());
}

Task<> GuildHall::Load() {
    const During loading(isLoading);
    while (guildToLoad) {
        // Empties the field, so that a value found there later is a newer request.
        const auto guild = std::exchange(guildToLoad, nullptr);
        std::vector<Shared<CharacterInformationFriend>> leaders;
        if (guild->guild_members)
            for (auto& member : *guild->guild_members) {
                // Also skips members without a hero, so `leaders` holds no null pointers.
                if (faceOf(member->leaderInfo).empty()) continue;
                const bool isMaster = member->pzguid == guild->owner;
                // The master goes to the front, so the cut below can't drop him while there is a
                // place. With members A, M (the master), B, C and three places, M, A and B remain.
                leaders.insert(isMaster ? leaders.begin() : leaders.end(), member->leaderInfo);
            }
        leaders.resize(std::min(leaders.size(), places.size()));
        std::vector<std::string> models;
        for (auto& leader : leaders) models.push_back(EnterStageScript::TemplatesOf(*leader).back());
        // The same models in the same order are standing there already.
        if (models == shownModels) continue;
        std::vector<Ref<Object>> heroes;
        for (auto& model : models) co_await AssetBundleManager::Instance().ReadHeroAhead(model);
        if (!models.empty()) heroes = co_await AssetBundleManager::Instance().LoadHeros(models);
        std::erase(heroes, nullptr);
        if (!heroes.empty()) co_await warmUpAll(heroes);
        // A newer guild has arrived during the loading. `shownModels` isn't touched yet, so it
        // still describes the heroes in the hall.
        if (guildToLoad) continue;
        shownModels = models;
        co_await Place(heroes);
    }
}

// Adds only one hero in each frame, so that no frame takes too long.
Task<> GuildHall::Place(std::vector<Ref<Object>> heroes) {
    for (auto& character : characters) with(character, [](Object& old) { old.destroy(); });
    characters.clear();
    for (size_t i = 0; i < heroes.size() && i < places.size(); i++) {
        // Tested for each hero, since objects may disappear during the waits between frames.
        if (!heroes[i] || !places[i]) continue;
        Object& character = clone(*heroes[i], *places[i]);
        character.transform().setLocalPosition({});
        character.need<SetupEnvironmentMaterial>();
        character.need<ModelTouchAnimSlot>();
        character.show();
        characters.emplace_back(character);
        co_await nextFrame();
    }
}

REGISTER(GuildHall, LobbyPlace) { FIELDS(places); }

} // namespace game
