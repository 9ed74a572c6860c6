#include "client/battle/signs/BattleDisplay.h"

#include "client/battle/PlayerController.h"
#include "client/battle/Skill.h"
#include "engine/core/Object.h"

namespace game {

RECORD(BattleDisplay::StatusEffectInfo) { FIELDS(Type, Marker, Body); }
REGISTER(BattleDisplay, Component) {
    FIELDS(EffectInfos, allyMarkerPrefab, allyMarkerPrefab_beyond, enemyMarkerPrefab, enemyMarkerPrefab_beyond,
           bossMarkerPrefab, eliteEnemyMarkerPrefab);
    OPERATIONS(GameReady, GameStart, FadeGamePanel, OnNewCharacter, InitCharacters, OnAppearanceCat,
               SetGoldencatTimeWarn, PlayBlackBoard, SetBlackBoard, ShowZoneProgress, ShowResult, SetGoldencatCoin,
               OpenBox);
}

} // namespace game
