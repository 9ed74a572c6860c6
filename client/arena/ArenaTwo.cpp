/*
 * Starts a battle against a party that comes from the game's tables instead of from another
 * player. BattleProcess loads the tables on first use, draws a group number, and takes both the
 * party and its heroes by that number. It then passes them with the player's own party to the
 * stage loader.
 */
#include "client/arena/ArenaTwo.h"

#include "client/assets/AssetBundleManager.h"
#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/party/PartyScript.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

namespace game {

// Loads the tables with the opponents of the second arena. The game doesn't load them at its start.
static Task<> loadTables(GameDataTable& tables) {
    auto& content = AssetBundleManager::Instance();
    // Both tables have to be filled between loading and unloading the bundle.
    co_await content.LoadGameDataTableBundle();
    tables.Initialize_ArenaTwoHeroDataTable();
    tables.Initialize_ArenaTwoItemDataTable();
    co_await content.UnloadGameDataTableBundle();
}

Task<> UtilFunctions::BattleProcess(Shared<Party> enterParty) {
    GameDataTable& tables = GameDataTable::Instance();
    if (tables.GetArenaPartyLength() == 0) co_await loadTables(tables);
    // Groups are numbered from 1, and the same number selects the party and its heroes.
    const int group = gameRandom().range(1, tables.GetArenaPartyLength());
    const Shared<Party> opponent = tables.GetArenaPartyInfo(group);
    const auto opponentHeroes = make<ById<CharacterInformation>::element_type>(tables.GetArenaHeroInfo(group));
    // A missing or empty party ends the attempt: the player reads the message first, then the
    // party screen is given back.
    if (!opponent || opponent->Count() == 0) {
        co_await MessageBox::Tell("Text_OpponentDeckIsEmpty");
        PartyScreen::GiveBack();
        co_return;
    }
    if (!GetUIRoot()) co_return log::error("[UtilFunctions.BattleProcess]uiRoot is null");
    EnterStageScript* loader = PartyScript::MakeLoader();
    if (!loader) co_return log::error("UtilFunctions.worldmapScript or battleHud is null");
    loader->InitializeArenaTwo(enterParty, user().charInfo, opponent, opponentHeroes,
                               localized("Text_ArenaTwo_Opponent"));
}

} // namespace game
