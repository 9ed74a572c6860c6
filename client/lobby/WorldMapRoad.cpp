/*
 * Takes the lobby from a chosen stage towards the battle, and lets other code ask for the same
 * steps. The methods open and close the stage and party screens. For a story battle,
 * SwitchToScenario() keeps the party in a member and darkens the screen, and EnterScenario() then
 * hands the party to the loader. The static constants exist for their initializers, which give
 * EnterStageScript and LobbyRoad their answers when the program starts. Answers that call a method
 * on lobby() need a lobby to exist, which isOpen tells.
 */
#include "client/battle/entry/LobbyRoad.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "client/party/PartyScript.h"
#include "client/ui/Screens.h"

namespace game {

constexpr const char* stagePanel = "EnterGamePanel";
constexpr const char* loaderPanel = "StartEnterPanel";

void WorldMapScript::OpenBattleInfo(WORLD_TYPE world, int Act, int Stage, DUNGEON_DIFFICULTY difficulty,
                                    const std::string& DungenNewDiffculty) {
    OpenScreen<BattleEnterInfoScript>(stagePanel, world, Act, Stage, difficulty, false, DungenNewDiffculty);
    CompleteQuestEnd(); // the notice of a finished quest would cover the stage
    start(PreparePanel(PartyScreen::panel)); // loads the party screen, which comes next
}
void WorldMapScript::CloseBattleInfo() { CloseScreen(stagePanel); }

void WorldMapScript::OpenBattleParty(const PartyScreen::Request& request) {
    OpenScreen<PartyScript>(PartyScreen::panel, request);
}
void WorldMapScript::CloseBattleParty() { CloseScreen(PartyScreen::panel); }

EnterStageScript* WorldMapScript::BuildEnterStageScript() {
    Object* panel = GetScreen(loaderPanel);
    // Gives a clone of the loader panel, or null if there is no panel. EnterScenario() uses the
    // panel's own component instead.
    return panel ? UtilFunctions::CloneEnterStage(*panel) : nullptr;
}

void WorldMapScript::SwitchToScenario(Shared<EnterStageScript::CScenarioPartyInfo> party) {
    const float length = SetFadePanel(true, true, 10);
    currentScenarioPartyInfo = std::move(party);
    // The length is 0 if there is no cover or the screen is already dark, so nothing is waited for
    // then. The method is named as text, so renaming it means a change here too.
    callLater("EnterScenario", length);
}

void WorldMapScript::EnterScenario() {
    // Takes the party out of the member, so a second call finds null and does nothing.
    const auto party = std::exchange(currentScenarioPartyInfo, nullptr);
    Object* panel = GetScreen(loaderPanel);
    auto* loader = panel ? panel->component<EnterStageScript>() : nullptr;
    if (party && loader) loader->Initialize(*party);
}

// When a battle begins, the lobby removes its heroes.
static const bool removesHeroes = EnterStageScript::removeLobbyHeroes.always([] {
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return false;
    for (auto& hero : lobby->prev_heroes)
        if (hero) hero->destroy();
    // The list would otherwise keep references to heroes that were just destroyed.
    lobby->prev_heroes.clear();
    lobby->loadedParty.clear();
    return true;
});

// ---- Functions of the lobby that other folders call through LobbyRoad ----

static WorldMapScript* lobby() { return UtilFunctions::GetWorldMapScript(); }

// Notes which inventory is full, so that TownSkipToInventoryProcess() opens it.
static void markFull(SLOT_TYPE full) {
    // All three flags are written, so nothing is left from an earlier call: RUNE gives false,
    // false, true. The answers below do this before they send the player to the inventory.
    lobby()->bHasHeroFullChecher = full == SLOT_TYPE::HERO;
    lobby()->bHasItemFullChecker = full == SLOT_TYPE::ITEM;
    lobby()->bHasRuneFullChecker = full == SLOT_TYPE::RUNE;
}

static const bool answers[] = {
    LobbyRoad::isOpen.always([] { return lobby() != nullptr; }),
    LobbyRoad::OpenBattleInfo.always([](WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
        lobby()->OpenBattleInfo(world, act, stage, difficulty);
    }),
    LobbyRoad::CloseBattleInfo.always([] { lobby()->CloseBattleInfo(); }),
    LobbyRoad::OpenBattleParty.always([](const PartyScreen::Request& request) { lobby()->OpenBattleParty(request); }),
    LobbyRoad::CloseBattleParty.always([] { lobby()->CloseBattleParty(); }),
    LobbyRoad::BuildEnterStageScript.always(&WorldMapScript::BuildEnterStageScript),
    LobbyRoad::SwitchToScenario.always([](Shared<BattleEntry> entry) { lobby()->SwitchToScenario(std::move(entry)); }),
    LobbyRoad::OnNoInput.always([](bool on) {
        // MadePanel() gives null for a map that hasn't been made, so such a map is skipped.
        for (const char* name : {"World", "WorldUI"})
            if (Object* map = WorldMapScript::MadePanel(name)) map->broadcast("OnNoInput", on);
    }),
    LobbyRoad::DirectToInventory_Dungeon.always([](SLOT_TYPE full) {
        markFull(full);
        lobby()->DirectToInventory_Dungeon();
    }),
    LobbyRoad::DirectToInventory_SubDungen.always([](SLOT_TYPE full) {
        markFull(full);
        lobby()->DirectToInventory_SubDungen();
    }),
    LobbyRoad::OpenArenaOppenentDeck.always([] { TellLobby("OpenArenaOppenentDeck"); }),
    LobbyRoad::OpenGuildArenaOppenentDeck.always([] { TellLobby("OpenGuildArenaOppenentDeck"); }),
};

} // namespace game
