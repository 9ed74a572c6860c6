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
// A panel whose component lies in a folder above this one gets its data as the argument of its operation "Initialize":
// CreateQuestCompletePopup(quest) calls QuestCompleteScript::Initialize(Shared<QuestInformation>). If there is no such
// panel, null is returned and an error logged.
namespace game::UtilFunctions {

Object* GetPageDoor(); // makes a loading screen, which belongs to the caller
// The parent of boxes and busy signs: the UI root, or the result of a summon, which lies above it.
Object* GetModalParent();
Object* GetLoadingProgress(int addDepth = 0); // a new busy sign over the current screen; send it "SetDestroy"
// Shows a hint at a position; there is one at a time. TBLR: 0 chooses the side that fits, 1 to 4 are top, bottom, left
// and right.
Object* CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse = false, bool LRreverse = false,
                         int TBLR = 0, float timeout = 5);

// Calls an operation of a panel that may still be hidden, so that messages would not reach it. Returns the panel.
Object* CallPanel(Object* panel, Name operation, const Argument& data = {});

// ---- There is one of each; the caller shows it ----

Object* GetBattleZoneProgress();
Object* CreateNewbieAttendancePanel();
Object* CreateAttendancePanel();
Object* CreateNoticePanel();
Object* CreateCheatManager();
// Returns a page on which the caller has to call HelpScript::Initialize; null if there is no such page.
Object* CreateHelp(const HelpScript::HelpInfo& info);
Object* OpenWebView(const std::string& url, const std::string& subject);
Object* CreateBattleEquipmentPanel();
Object* CreateLevelUpRewardPanel(bool bLevelUpOpen);
Object* CreateQuestCompletePopup(Shared<QuestInformation> completeQuest);
Object* CreateCommonRewardPopup(Object& parentObj); // is shown at once

struct SkillInfo { // argument of SkillInfoScript::Open
    Row<CSkillDesc> desc;
    int Level = 1;
};
Object* CreateSkillInfoPanel(Row<CSkillDesc> desc, int Level);

// ---- There is one of each; it opens as a pop-up. Lists arrive as std::vector<CProductData> ----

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

// ---- A new one with each call, on the lobby or else on the result of a battle ----

Object* CreateCrystalShopPanel(); // null if there is neither a lobby nor a result
void CreateScenarioReplayPanel();

// ---- Memory ----

void ClearObject(const std::string& assetName); // releases the panel if it is hidden
void ClearUtilAssets(); // releases most panels of this header if they are hidden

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

// Shows the busy sign as long as it lives:  BusySign busy;  co_await player.items().GetItems();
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
