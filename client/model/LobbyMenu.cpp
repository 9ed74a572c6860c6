#include "client/model/LobbyMenu.h"

namespace game {

void LobbyMenu::SetWorldMapForDungeon(WORLD_TYPE world) {
    using enum WORLD_TYPE;
    switch (world) {
        case DUNGEON: current = ECurrentMenu::Adventure; break;
        case PROP: current = ECurrentMenu::PropDungeon; break;
        case GUERILLA: current = ECurrentMenu::Guerilla; break;
        case GOLDENCAT: current = ECurrentMenu::GoldenCat; break;
        case ARENA_OFFENSE: current = ECurrentMenu::Arena; break;
        case SOUL: current = ECurrentMenu::Soul; break;
        case EXAM: current = ECurrentMenu::TowerOfExam; break;
        case ADVENT: current = ECurrentMenu::HeroAdvent; break;
        case GUILDRAID:
        case GUILDPRACTICE:
        case GUILDPRACTICE_CONTINUE: current = ECurrentMenu::GuildRaid; break;
        case CULVERT: current = ECurrentMenu::Culvert; break;
        case GUILDARENA: current = ECurrentMenu::GuildWarBattle; break;
        case WORLDBOSS: current = ECurrentMenu::WorldBoss; break;
        default: break;
    }
}

} // namespace game
