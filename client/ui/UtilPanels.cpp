#include "client/ui/UtilPanels.h"

#include "client/assets/PrefabLoadManager.h"
#include "client/assets/UtilAssets.h"
#include "client/data/Shop.h"
#include "client/data/Skills.h"
#include "client/platform/WebViewScript.h"
#include "client/presentation/UtilScene.h"
#include "client/records/QuestInformation.h"
#include "client/ui/Screens.h"
#include "client/ui/TooltipBox.h"
#include "client/ui/UILoadManager.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Panel.h"

namespace game {

Object* UtilFunctions::GetPageDoor() {
    Object* prefab = loadTemplate("PageDoor/Camera_LoadingPage");
    if (!prefab) return nullptr;
    Object& door = clone(*prefab);
    door.setName("Loading_PageDoor");
    return &door;
}

// Returns the panel of an open summon result, or null. `result` is the name of its class: the class belongs to
// client/shop, whose headers this folder must not include.
static Object* panelOf(const char* result) {
    const ClassInfo* kind = ClassInfo::find(result);
    const Field* panel = kind ? kind->field("UiPanel") : nullptr;
    if (!panel || panel->type != &typeOf<Ref<Object>>()) return nullptr;
    for (const Object* object : activeObjects())
        for (Component& component : object->components())
            if (component.kind().info == kind) return static_cast<Ref<Object>*>(panel->in(&component))->get();
    return nullptr;
}

Object* UtilFunctions::GetModalParent() {
    for (const char* result : {"CriticalSummonScript", "ElevenSummonScript", "SummonCardScript"})
        if (Object* panel = panelOf(result)) return panel;
    return GetUIRoot();
}

Object* UtilFunctions::GetLoadingProgress(int addDepth) {
    Object* prefab = loadTemplate("LoadingProgress");
    if (!prefab) return nullptr;
    Object* parent = GetModalParent();
    Object& spinner = parent ? clone(*prefab, *parent) : clone(*prefab);
    if (parent && parent != GetUIRoot()) spinner.setLayerBelow(parent->layer());
    if (Panel* panel = spinner.component<Panel>()) panel->depth += addDepth;
    return &spinner;
}

Object* UtilFunctions::CreateTooltipBox(Vector3 position, const std::string& text, bool TBreverse, bool LRreverse,
                                        int TBLR, float timeout) {
    Object* hint = GetScreen(tooltipAssetName);
    if (TooltipBox* box = hint ? hint->component<TooltipBox>() : nullptr)
        box->Initialize(position, text, timeout, TBreverse, LRreverse, static_cast<TooltipBox::Side>(TBLR));
    return hint;
}

// ---- Panels that exist only once; the caller shows them ----

Object* UtilFunctions::GetBattleZoneProgress() { return GetScreen(battleZoneAssetName); }
Object* UtilFunctions::CreateNewbieAttendancePanel() { return GetScreen(newbieAttendanceAssetName); }
Object* UtilFunctions::CreateAttendancePanel() { return GetScreen(attendanceAssetName); }
Object* UtilFunctions::CreateNoticePanel() { return GetScreen(newNoticePanelAssetName); }
Object* UtilFunctions::CreateCheatManager() { return GetScreen(CheatManagerAssetName); }

static const char* helpPage(const HelpScript::HelpInfo& info) {
    switch (info.HelpType) {
        case HelpScript::HELP_TYPE::INVENTORY: return UtilFunctions::helpInventoryAssetName;
        case HelpScript::HELP_TYPE::WORLDBOSS: return UtilFunctions::helpWorldBossAssetName;
        case HelpScript::HELP_TYPE::GUILD_RAID:
            return info.difficulty == DUNGEON_DIFFICULTY::EASY ? UtilFunctions::helpGuildRaidEsayAssetName
                                                               : UtilFunctions::helpGuildRaidHardAssetName;
    }
    return nullptr;
}

Object* UtilFunctions::CreateHelp(const HelpScript::HelpInfo& info) {
    const char* page = helpPage(info);
    return page ? GetScreen(page) : nullptr;
}

Object* UtilFunctions::OpenWebView(const std::string& url, const std::string& subject) {
    Object* view = GetScreen(webviewAssetName);
    if (WebViewScript* window = view ? view->component<WebViewScript>() : nullptr) {
        window->URL = url; // read when the window starts, in the next frame
        window->Subject = subject;
    }
    return view;
}

Object* UtilFunctions::CallPanel(Object* panel, Name operation, const Argument& data) {
    bool known = false, taken = false;
    if (!panel) return nullptr;
    for (Component& component : panel->components()) taken |= component.call(operation, data, known);
    if (!taken) log::error("The panel \"{0}\" has no component that takes \"{1}\"", panel->name(), operation.text());
    return panel;
}

Object* UtilFunctions::CreateBattleEquipmentPanel() {
    return CallPanel(GetScreen(battleEquipmentAssetName), "Initialize");
}
Object* UtilFunctions::CreateLevelUpRewardPanel(bool bLevelUpOpen) {
    return CallPanel(GetScreen(levelupRewardPanelAssetName), "Initialize", Argument::of(bLevelUpOpen));
}
Object* UtilFunctions::CreateQuestCompletePopup(Shared<QuestInformation> completeQuest) {
    return CallPanel(GetScreen(questCompleteAssetName), "Initialize", Argument::of(completeQuest));
}
Object* UtilFunctions::CreateSkillInfoPanel(Row<CSkillDesc> desc, int Level) {
    const SkillInfo skill{std::move(desc), Level};
    return CallPanel(GetScreen(skillInfoAssetName), "Open", Argument::of(skill));
}

Object* UtilFunctions::CreateCommonRewardPopup(Object& parentObj) {
    Object* popup = GetScreen(rewardPopupAssetName);
    if (!popup) return nullptr;
    popup->show();
    const Transform& usual = GetPrefabLoadManager()->GetPrefab(rewardPopupAssetName)->transform();
    popup->setParent(parentObj);
    popup->setLayerBelow(parentObj.layer());
    popup->transform().setLocalScale(usual.localScale());
    popup->transform().setLocalPosition(usual.localPosition());
    popup->transform().setLocalRotation(usual.localRotation());
    return popup;
}

// ---- Panels that exist only once, opened as pop-ups ----

static std::vector<CProductData> copied(const Rows<CProductData>& products) {
    std::vector<CProductData> copies;
    for (auto& product : products) copies.push_back(*product);
    return copies;
}

Object* UtilFunctions::CreateLevelUpPanel(int inNewLevel, int inPrevKey, int inNewKey, RewardType rewardType,
                                          int inRewardAmount, int inPrevLevel) {
    return OpenPopup(levelupPanelAssetName,
                     LevelUpInfo{inNewLevel, inPrevKey, inNewKey, rewardType, inRewardAmount, inPrevLevel});
}
Object* UtilFunctions::CreateSeaon3PackagePurchasePopUpPanel(const CProductData& product) {
    return OpenPopup(season3PackageAssetName, product);
}
Object* UtilFunctions::CreateEventPackagePurchasePopUpPanel(const CProductData& product) {
    return OpenPopup(eventPackageAssetName, product);
}
Object* UtilFunctions::CreateEventPackageThreePurchasePopupPanel(const Rows<CProductData>& products) {
    return OpenPopup(eventPackageThreeAssetName, copied(products));
}
Object* UtilFunctions::CreateCostumePackagePurchasePopupPanel(const CProductData& product) {
    return OpenPopup(costumePackageAssetName, product);
}
Object* UtilFunctions::CreateSequentialPackagePurchasePopUpPanel(const CProductData& product) {
    return OpenPopup(sequentialPackageAssetName, product);
}
Object* UtilFunctions::CreateStarterPackagePurchasePopUpPanel(const CProductData& product) {
    return OpenPopup(starterPackageAssetName, product);
}
Object* UtilFunctions::CreateAttendancePackagePurchasePopUpPanel(const CProductData& product) {
    return OpenPopup(attendancePackagePurchaseAssetName, product);
}
Object* UtilFunctions::CreateAttendancePackagePopUpPanel(PRODUCT_TYPE productType) {
    return OpenPopup(attendancePackageAssetName, productType);
}
Object* UtilFunctions::CreateEquipmentPackagePurchasePopUpPanel(const Rows<CProductData>& products) {
    return OpenPopup(equipmentPackageAssetName, copied(products));
}

// ---- A new panel with each call, in the lobby or else on the result screen of a battle ----

static Object* makeOnHub(const std::string& name) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    Object* root = UtilFunctions::GetUIRoot();
    for (const char* hub : {"WorldMapScript", "ResultScript"})
        for (Component* component : root ? root->allBelow<Component>() : std::vector<Component*>())
            if (std::string_view(component->className()) == hub) {
                Object* prefab = panels ? panels->GetPrefab(name) : nullptr;
                return prefab ? &clone(*prefab, component->object()) : nullptr;
            }
    return nullptr;
}

Object* UtilFunctions::CreateCrystalShopPanel() { return makeOnHub(crystalShopAssetName); }

void UtilFunctions::CreateScenarioReplayPanel() {
    Object* replay = makeOnHub("ScenarioReplayPanel");
    if (!replay) return;
    replay->transform().setLocalPosition({});
    replay->transform().setLocalRotation({});
    replay->transform().setLocalScale({1, 1, 1});
    UILoadManager::Instance().Open(*replay);
    CallPanel(replay, "Initialize");
}

// ---- Memory ----

void UtilFunctions::ClearObject(const std::string& assetName) {
    PrefabLoadManager* panels = GetPrefabLoadManager();
    if (panels && panels->IsInstantiate(assetName) && !panels->IsActive(assetName)) panels->Release(assetName);
}

void UtilFunctions::ClearUtilAssets() {
    for (const char* name : {battleZoneAssetName,        crystalShopAssetName,
                             tooltipAssetName,           skillInfoAssetName,
                             questCompleteAssetName,     battleEquipmentAssetName,
                             newbieAttendanceAssetName,  attendanceAssetName,
                             rewardPopupAssetName,       levelupRewardPanelAssetName,
                             season3PackageAssetName,    eventPackageAssetName,
                             sequentialPackageAssetName, starterPackageAssetName,
                             equipmentPackageAssetName,  webviewAssetName,
                             helpInventoryAssetName,     helpGuildRaidEsayAssetName,
                             helpGuildRaidHardAssetName, helpWorldBossAssetName,
                             CheatManagerAssetName,      FestivalAssetName})
        ClearObject(name);
}

} // namespace game
