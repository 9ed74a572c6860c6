#pragma once

#include <string>

#include "client/data/Row.h"
#include "client/ui/HelpScript.h"
#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace engine {
class Object;
}

namespace game {
struct CProductData;
struct CSkillDesc;
struct QuestInformation;
} // namespace game

// Panels that many screens use.
//
// The functions find a panel by its name and pass their arguments to its component: CreateQuestCompletePopup(quest)
// calls QuestCompleteScript::Initialize(quest). If a panel does not exist, they log an error and return null.
namespace game::UtilFunctions {

Object* GetPageDoor(); // makes a loading screen, which belongs to the caller
// Returns the parent for boxes and busy signs: the panel of a summon result if one is open, otherwise the UI root.
Object* GetModalParent();
Object* GetLoadingProgress(int addDepth = 0); // shows a busy sign; send it "SetDestroy" to remove it
// Shows a hint at a position, and replaces the hint that is still open. TBLR: 0 chooses the side that fits, 1 to 4 are
// top, bottom, left and right.
Object* CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse = false, bool LRreverse = false,
                         int TBLR = 0, float timeout = 5);

// Calls an operation of a panel, even if the panel is still hidden and gets no messages. Returns the panel.
Object* CallPanel(Object* panel, Name operation, const Argument& data = {});

// ---- Panels that exist only once; the caller shows them ----

Object* GetBattleZoneProgress();
Object* CreateNewbieAttendancePanel();
Object* CreateAttendancePanel();
Object* CreateNoticePanel();
Object* CreateCheatManager();
// Returns the help window for `info`, or null if there is none. The caller must call HelpScript::Initialize on it.
Object* CreateHelp(const HelpScript::HelpInfo& info);
Object* OpenWebView(const std::string& url, const std::string& subject);
Object* CreateBattleEquipmentPanel();
Object* CreateLevelUpRewardPanel(bool bLevelUpOpen);
Object* CreateQuestCompletePopup(Shared<QuestInformation> completeQuest);
Object* CreateCommonRewardPopup(Object& parentObj); // also shows the pop-up

struct SkillInfo { // argument of SkillInfoScript::Open
    Row<CSkillDesc> desc;
    int Level = 1;
};
Object* CreateSkillInfoPanel(Row<CSkillDesc> desc, int Level);

// ---- Panels that exist only once, opened as pop-ups ----

enum class RewardType { Reward_Gold, Reward_Cash };
struct LevelUpInfo { // argument of LevelUpScript::Initialize
    int inNewLevel, inPrevKey, inNewKey;
    RewardType rewardType;
    int inRewardAmount;
    int inPrevLevel; // 0: the level below inNewLevel
};
Object* CreateLevelUpPanel(int inNewLevel, int inPrevKey, int inNewKey, RewardType rewardType, int inRewardAmount,
                           int inPrevLevel = 0);

Object* CreateSeaon3PackagePurchasePopUpPanel(const CProductData& product);
Object* CreateEventPackagePurchasePopUpPanel(const CProductData& product);
Object* CreateEventPackageThreePurchasePopupPanel(const Rows<CProductData>& products);
Object* CreateCostumePackagePurchasePopupPanel(const CProductData& product);
Object* CreateSequentialPackagePurchasePopUpPanel(const CProductData& product);
Object* CreateStarterPackagePurchasePopUpPanel(const CProductData& product);
Object* CreateAttendancePackagePurchasePopUpPanel(const CProductData& product);
Object* CreateAttendancePackagePopUpPanel(PRODUCT_TYPE productType);
Object* CreateEquipmentPackagePurchasePopUpPanel(const Rows<CProductData>& products);

// ---- A new panel with each call, in the lobby or else on the result screen of a battle ----

Object* CreateCrystalShopPanel(); // null if there is neither a lobby nor a result screen
void CreateScenarioReplayPanel();

// ---- Memory ----

void ClearObject(const std::string& assetName); // frees the panel of this name if it is hidden
void ClearUtilAssets(); // frees hidden panels

constexpr const char* battleZoneAssetName = "BattleZoneProgress";
constexpr const char* crystalShopAssetName = "CrystalShopPanel";
constexpr const char* tooltipAssetName = "TooltipBoxPanel";
constexpr const char* skillInfoAssetName = "SkillInfoPanel";
constexpr const char* questCompleteAssetName = "QuestCompletePanel";
constexpr const char* battleEquipmentAssetName = "BattleEquipment";
constexpr const char* newbieAttendanceAssetName = "NewbieAttendancePanel";
constexpr const char* attendanceAssetName = "AttendancePanel";
constexpr const char* rewardPopupAssetName = "RewardPopup";
constexpr const char* levelupRewardPanelAssetName = "LevelUpRewardPanel";
constexpr const char* newNoticePanelAssetName = "NewNoticePanel";
constexpr const char* levelupPanelAssetName = "LevelUpPanel";
constexpr const char* season3PackageAssetName = "Season3PackagePurchasePopUpPanel";
constexpr const char* eventPackageAssetName = "EventPackagePurchasePopUpPanel";
constexpr const char* sequentialPackageAssetName = "SequentialPackagePurchasePopUpPanel";
constexpr const char* starterPackageAssetName = "StarterPackagePurchasePopUpPanel";
constexpr const char* equipmentPackageAssetName = "EquipmentPackagePurchasePopUpPanel";
constexpr const char* eventPackageThreeAssetName = "EventPackageThreePurchasePopUpPanel";
constexpr const char* costumePackageAssetName = "CostumePackagePurchasePopUpPanel";
constexpr const char* attendancePackagePurchaseAssetName = "AttendancePackagePurchasePopUpPanel";
constexpr const char* attendancePackageAssetName = "AttendancePackagePanel";
constexpr const char* webviewAssetName = "WebViewCamera";
constexpr const char* helpInventoryAssetName = "Help_INVENTORY";
constexpr const char* helpGuildRaidEsayAssetName = "Help_GUILD_RAID_EASY";
constexpr const char* helpGuildRaidHardAssetName = "Help_GUILD_RAID_HARD";
constexpr const char* helpWorldBossAssetName = "Help_WORLDBOSS";
constexpr const char* CheatManagerAssetName = "CheatManager";
constexpr const char* FestivalAssetName = "FestivalPanel";

} // namespace game::UtilFunctions

namespace game {

// Shows a busy sign until this object is destroyed:  BusySign busy;  co_await player.items().GetItems();
class BusySign {
public:
    BusySign() : sign(UtilFunctions::GetLoadingProgress()) {}
    ~BusySign() {
        if (sign) sign->send("SetDestroy");
    }
    BusySign(const BusySign&) = delete;
    BusySign& operator=(const BusySign&) = delete;

private:
    Ref<Object> sign;
};

} // namespace game
