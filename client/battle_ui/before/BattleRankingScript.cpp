#include "client/battle_ui/before/BattleRankingScript.h"

#include <algorithm>

#include "client/battle_ui/before/BattleRankingSlot.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void BattleRankingScript::Initialize(WORLD_TYPE inType, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty) {
    stopTasks();
    bInitialized = false; // so that switching the toggle below loads nothing
    TYPE = inType;
    ACT = inAct;
    STAGE = inStage;
    DIFFICULTY = inDifficulty;
    with(AllBtn_Toggle, [](Toggle& toggle) { toggle.set(true); });
    start(Load(DUNGEON_RANK_MODE::All));
}

void BattleRankingScript::OnRankAll(Toggle* toggle) { OnMode(toggle, DUNGEON_RANK_MODE::All); }
void BattleRankingScript::OnRankGuild(Toggle* toggle) { OnMode(toggle, DUNGEON_RANK_MODE::Guild); }
void BattleRankingScript::OnRankFriend(Toggle* toggle) { OnMode(toggle, DUNGEON_RANK_MODE::Friend); }

void BattleRankingScript::OnMode(Toggle* toggle, DUNGEON_RANK_MODE mode) {
    if (!toggle->isOn() || !bInitialized) return;
    stopTasks();
    start(Load(mode));
}

Task<> BattleRankingScript::Load(DUNGEON_RANK_MODE mode) {
    bInitialized = false;
    for (const auto& object : shown) with(object, [](Object& old) { old.destroy(); });
    shown.clear();
    setText(EmptyLabel, "");

    ListOf<DungeonRankInfo> rows;
    co_await user().world().GetDungeonRankInfo(mode, TYPE, ACT, STAGE, DIFFICULTY,
                                               tiedToTask([&](bool, auto ranking) { rows = std::move(ranking); }));
    if (rows) ShowRows(*rows, mode == DUNGEON_RANK_MODE::All);
    if (shown.empty()) {
        const bool hasNoGuild = mode == DUNGEON_RANK_MODE::Guild && user().userinfo->guildId == 0;
        setText(EmptyLabel, localized(!rows        ? "Text_BattleInfo_RankingFailed"
                                      : hasNoGuild ? "Text_NoGuildMember"
                                                   : "Text_League_NobodyRanked"));
    }
    with(ScrollView, [](engine::ScrollView& view) { view.ResetPosition(); });
    bInitialized = true;
}

void BattleRankingScript::ShowRows(std::vector<Shared<DungeonRankInfo>> rows, bool isSplit) {
    std::erase(rows, nullptr);
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->rank; });
    float offset = 0;
    const auto add = [&](const Object& source) -> Object& {
        Object& copy = cloneBeside(source);
        copy.transform().setLocalPosition(source.transform().localPosition() + Vector3{0, offset, 0});
        copy.show();
        shown.push_back(&copy);
        return copy;
    };
    int previous = 0;
    for (const auto& row : rows) {
        // A line separates the best players from the player's own row, which can be far behind.
        if (isSplit && SplitLine && row->rank > 10 && row->rank - previous > 1) {
            add(*SplitLine);
            offset += SplitOffsetY;
            isSplit = false;
        }
        previous = row->rank;
        if (!RankBase) continue;
        Object& slot = add(RankBase->object());
        slot.setName(format("{0:D2}_Slot", row->rank));
        slot.component<BattleRankingSlot>()->Initialize(row);
        offset += SlotOffsetY;
    }
}

REGISTER(BattleRankingScript, Component) {
    FIELDS(ScrollView, GridObj, RankBase, SplitLine, SlotOffsetY, SplitOffsetY, AllBtn_Toggle, EmptyLabel);
    OPERATIONS(OnRankAll, OnRankGuild, OnRankFriend);
}

} // namespace game
