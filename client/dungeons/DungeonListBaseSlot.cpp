/*
 * Fills a row in a list of dungeon stages and opens the stage's battle info through Enter.
 * Initialize takes the name from the wave table and lets GetBestMob pick the strongest monster of
 * the last zone, whose face, job, element and stars then represent the stage. ShowProgress marks a
 * closed stage by setting dungeonData.act to 0, and Enter relies on that mark to explain the lock
 * instead. DungeonRows copies such rows from a template and lays them out.
 */
#include "client/dungeons/DungeonListBaseSlot.h"

#include <algorithm>
#include <iterator>

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/BattleKind.h"
#include "client/model/DungeonRules.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

using enum WORLD_TYPE;

void DungeonListBaseSlot::Initialize(const WorldDungeonRewardData& stage) {
    // Stored first, because ShowDifficulty, ShowProgress and later Enter read the stage from here.
    dungeonData = stage;
    std::string name = GameDataTable::Instance().GetStageName(stage.world, stage.act, stage.stage, stage.difficulty);
    if (name.empty()) name = "Text_Guerilla_Unknown_StageName";
    for (auto& label : {dungeonTitle, titleShadow}) setText(label, localized(name));

    const auto monster = GetBestMob(stage);
    // Without a monster only the title is set; the steps below are skipped, ShowProgress among
    // them.
    if (!monster) {
        log::error("Dungeon Wave Mob Not Find!!");
        return;
    }
    const bool isHellStory = stage.world == DUNGEON && stage.difficulty == DUNGEON_DIFFICULTY::HELL;
    if (stage.world == PROP || stage.world == ADVENT || isHellStory) setText(floor, std::to_string(stage.stage));
    ShowDifficulty(monster->Type);

    face_path = monster->face_path;
    if (const auto* faces = UtilFunctions::GetTextureLoader()) setTexture(face, faces->GetFace(face_path));
    // The marker methods below only show marks, so those of an earlier stage have to be hidden
    // first.
    Resetmarkers();
    ResetTypeMarker(monster->Job);
    ResetPropertyMarker(monster->Type);
    // The 12 lifts a rate of 1 or more into the last row of SetStarMarker: a rate of 5 becomes 17
    // and gives a width of 80.
    SetStarMarker(monster->STAR_RATE + 12);
    // Has to come after ShowDifficulty, which still needs the real act, since this may set it to
    // 0.
    ShowProgress();
}

void DungeonListBaseSlot::ShowDifficulty(PROPERTY_TYPE element) {
    static constexpr const char* elements[] = {"Fire", "Water", "Forest", "Light", "Dark"}; // for acts 1 to 5
    const int act = dungeonData.act;
    setText(difficulty, UtilFunctions::CheckDungeonLevel(dungeonData.stage));

    const std::string condition = "Text_GuerillaCondition_PROP_";
    if (dungeonData.world == ADVENT) {
        if (element == PROPERTY_TYPE::None) element = PROPERTY_TYPE::Fire;
        setText(difficultyTitle, localized(condition + enumText(element)));
    } else if (dungeonData.world == DUNGEON) {
        if (!difficultyTitle) return;
        setShown(difficultyTitle, false);
        setShown(difficulty, false);
    } else if (act >= 1 && act <= static_cast<int>(std::size(elements))) {
        // Act 3 reads the third name, "Forest". An act outside 1 to 5 leaves the title as it was.
        setText(difficultyTitle, localized(condition + elements[act - 1]));
    }
}

void DungeonListBaseSlot::ShowProgress() {
    const auto progress =
        user().GetStageInfo(dungeonData.world, dungeonData.act, dungeonData.stage, dungeonData.difficulty);
    setShown(disable, !progress);
    setShown(lockBtn, !progress);
    setShown(clear, progress && progress->clear);
    // Clears only the act, because whyClosed still needs the world, the difficulty and
    // openflag_stage_desc. The real act is lost until the next Initialize.
    if (!progress) dungeonData.act = 0;
}

// Returns why the stage is closed: usually, which other stage opens it.
static std::string whyClosed(const WorldDungeonRewardData& stage) {
    // openflag_stage_desc is read as the id of the stage that opens this one, and text that is no
    // number counts as 0. If the entry found has act 0, it names no stage and a general notice is
    // used.
    const auto first = GameDataTable::Instance().GetWorldDungeonInfo(toIntOr(stage.openflag_stage_desc, 0));
    const auto difficulty = [&] { return memberText<"Text_Difficulty_">(first.difficulty); };
    if (first.act == 0) return localized("Text_ScheduledUpdates");
    if (first.world == DUNGEON) return localized("Text_LockStage_Difficulty", first.act, first.stage, difficulty());
    if (first.difficulty == stage.difficulty) return localized(kindOf(stage.world).notReached);
    return localized("Text_Dungeon_OpensAfter", UtilFunctions::DungeonLevelName(first.stage), difficulty());
}

// Returns true only after the battle info was opened. A closed stage shows its reason in a tooltip
// at the slot, while a missing lobby gives false without a message.
bool DungeonListBaseSlot::Enter() const {
    if (dungeonData.act == 0) {
        UtilFunctions::CreateTooltipBox(transform().position(), whyClosed(dungeonData));
        return false;
    }
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) return false;
    lobby->OpenBattleInfo(dungeonData.world, dungeonData.act, dungeonData.stage, dungeonData.difficulty);
    return true;
}

// ---- The strongest monster ----

Shared<CharacterStatInfo> DungeonListBaseSlot::GetBestMob(const WorldDungeonRewardData& stage) {
    const auto& tables = GameDataTable::Instance();
    const int lastZone = tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty);
    if (lastZone == 0) return nullptr;
    const auto waves = tables.GetWaveData(stage.world, stage.act, stage.stage, lastZone, stage.difficulty);
    if (waves.empty())
        log::warning("[SWaveInfo Null : {0}_{1}_{2}_{3}_{4}", enumText(stage.world), stage.act, stage.stage, lastZone,
                     enumText(stage.difficulty));

    Shared<SMonsterInfo> best;
    for (auto& wave : waves) {
        std::vector<Shared<SMonsterInfo>> monsters;
        try {
            monsters = tables.GetMonsterInfos(wave->waveNo);
        } catch (const MissingKeyError&) {
            // A monster group that is missing from the tables costs only its own wave; the other
            // waves still count.
            continue;
        }
        for (auto& monster : monsters) {
            // Pairs compare the type first and the level only between equal types, so a higher
            // type at level 10 beats a lower one at level 50. On a tie the monster found first
            // stays.
            const auto strength = [](const SMonsterInfo& of) { return std::pair(of.monsterType, of.Level); };
            if (!best || strength(*monster) > strength(*best)) best = monster;
        }
    }
    if (!best) return nullptr;
    auto stats = tables.GetCharacterInfo(0, best->No, best->Level, false);
    // Null is still returned after the message, and Initialize treats it like a stage without
    // monsters.
    if (!stats)
        MessageBox::Show(
            {.text = "Not found hero's vnum = " + std::to_string(best->No), .bNoLocalization = true, .onlyOk = true});
    return stats;
}

// ---- Marks of the strongest monster ----

void DungeonListBaseSlot::Resetmarkers() {
    for (auto& mark : {typeMelee, typeHealer, typeRange, typeSupport, typeTanker, attrFire, attrWater, attrForest,
                       attrLight, attrDark})
        setShown(mark, false);
    for (auto& stars : {star, awakenStar, awakenTwoLevelStar}) setShown(stars, false);
}

void DungeonListBaseSlot::ResetTypeMarker(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Healer: return setShown(typeHealer, true);
        case JOB_TYPE::Ranged: return setShown(typeRange, true);
        case JOB_TYPE::Support: return setShown(typeSupport, true);
        case JOB_TYPE::Melee: return setShown(typeMelee, true);
        case JOB_TYPE::Tanker: return setShown(typeTanker, true);
        default: return;
    }
}

void DungeonListBaseSlot::ResetPropertyMarker(PROPERTY_TYPE element) {
    switch (element) {
        case PROPERTY_TYPE::Water: return setShown(attrWater, true);
        case PROPERTY_TYPE::Fire: return setShown(attrFire, true);
        case PROPERTY_TYPE::Forest: return setShown(attrForest, true);
        case PROPERTY_TYPE::Light: return setShown(attrLight, true);
        case PROPERTY_TYPE::Dark: return setShown(attrDark, true);
        case PROPERTY_TYPE::None: return;
    }
}

void DungeonListBaseSlot::SetStarMarker(int stars) {
    // Each row covers six stars of 16 units: 8 falls into row 1 with a width of 32, and 17 into
    // row 2 with a width of 80.
    const int row = stars <= 6 ? 0 : stars <= 12 ? 1 : 2;
    const Ref<Sprite>& shown = row == 0 ? star : row == 1 ? awakenStar : awakenTwoLevelStar;
    if (!shown) return;
    shown->width = 16 * (stars - 6 * row);
    shown->object().show();
}

// ---- Lists ----

void DungeonRows::Clear() { clearSlots(slots); }

void DungeonRows::Add(const Ref<Object>& row, const WorldDungeonRewardData& stage) {
    Object& copy = *UtilFunctions::MakeClone(row.get());
    copy.show();
    // The template has to carry a DungeonListBaseSlot, since the result is used at once.
    auto* slot = copy.component<DungeonListBaseSlot>();
    slot->Initialize(stage);
    slots.emplace_back(slot);
}

std::string DungeonRows::Name() const {
    // The first slot speaks for the whole list. Without rows, or if that slot or its title is
    // gone, the name is empty.
    const Label* name = slots.empty() || !slots[0] ? nullptr : slots[0]->dungeonTitle.get();
    return name ? name->text : "";
}

void DungeonRows::Arrange(const Ref<Grid>& grid, const Ref<ScrollView>& view) {
    if (!grid || !view) return;
    // A view 1000 wide with cells of 300 gets 3 per line. The lower bound keeps one column in a
    // view narrower than a cell.
    grid->perLine = std::max(1, static_cast<int>(view->panel().rect().width / grid->cellWidth));
    grid->RepositionLater();
    view->ResetPosition();
}

REGISTER(DungeonListBaseSlot, Component) {
    FIELDS(dungeonTitle, titleShadow, difficultyTitle, difficulty, floor, disable, clear, lockBtn, star, awakenStar,
           awakenTwoLevelStar, typeMelee, typeHealer, typeRange, typeSupport, typeTanker, attrFire, attrWater,
           attrForest, attrLight, attrDark, face, face_path);
}

} // namespace game
