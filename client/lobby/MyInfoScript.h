#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/model/CrystalShop.h"
#include "client/model/Tutorial.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Sprite;
class TextureWidget;
} // namespace engine

namespace game {

class MyInfoPopup;
struct Purse;
class WorldMapScript;

// The bar at the top of the lobby: the player's name and level, his money, and the keys and tickets that refill by
// themselves. Other screens have copies with fewer parts. Each section below names its source file.
class MyInfoScript : public Component {
public:
    MEMBER_ENUM(UserResourceType, DUNGEON_COST, GOLD, CASH, ARENA_COST, DUNGEON_COST_MAX, ARENA_COST_MAX,
                ADVENT_COST_MAX);

    // ---- Contents (MyInfoScript.cpp) ----

    Ref<TextureWidget> portrait;
    Ref<Label> nameLabel, levelLabel, expLabel;
    Ref<Sprite> expProgress;
    std::vector<Ref<Label>> dungeonCostLabel, refreshTimeLabel, arenaCostLabel, refreshTimeAreanLabel, adventCostLabel,
        refreshTimeAdventLabel, goldenCatCostLabel, soulCoinLabel;
    Ref<Label> goldLabel, crystalLabel, honorLabel, friendshipScoreLabel, guildPointLabel, guildWarCostLabel;

    Ref<Object> myInfoContainer, PortraitContainer, infoObjectContainer, etcContainer, costContainer;
    // Each of these groups can replace myInfoContainer, which shows gold and crystals.
    Ref<Object> arenaCostContainer, goldencatCostContainer, soulCostContainer, guildPointContainer,
        guildWarCostContainer;
    // At most one of these groups is shown.
    Ref<Object> honorContainer, friendshipScoreContainer, mainArenaCostContainer, mainAdventCostContainer,
        mainGoldCatCostContainer;
    Ref<Object> mailButton, MailLockOject;
    std::vector<Ref<Object>> LockObjects;

    void RefreshInfo(); // runs by itself twice a second
    static std::string InsertComma(int64_t amount); // 1,234,567
    void Restart();

    void ToggleArenaCost(bool bActive);
    void ToggleGoldenCatCost(bool bActive);
    void ToggleSoulCoin(bool bActive);
    void ToggleGuildPointCost(bool bActive);
    void ToggleGuildWarCost(bool bActive);
    void TogglePortrait(bool bActive);
    void ToggleAll(bool bActive);
    void SetArenaExpression();
    void SetHonorExpression();
    void SetFriendshipExpression();
    void SetAdventExpression();
    void SetResultExpression(WORLD_TYPE world);
    void SetBasePortrait();

    // Which groups are shown. A screen that changes the bar saves this with GetView(), and restores it when it closes.
    struct View {
        std::vector<std::pair<Ref<Object>, bool>> groups;
        bool allOffMode = false;
    };
    View GetView() const;
    void SetView(const View& view);

    void onStarted() override;
    void OnTopAgain();

    // ---- Buttons (MyInfoActions.cpp) ----

    Ref<WorldMapScript> worldScript; // null outside the lobby
    Ref<MyInfoPopup> myInfoPopup;
    Ref<Object> MailPrefab, ChatPrefab, OptionPrefab; // panels to copy when this bar is used outside the lobby

    void OnRechargeKey(Button* button);
    void RechargeGold(Button* button);
    void OnRechargeHornor(Button* button);
    void RechargeCrystal(Button* button);
    void RechargeArenaCost(Button* button);
    void RechargeArenaCost_ArenaStage(Button* button);
    void RechargeAdventCost(Button* button);
    void RechargeAdventCost_AdventStage(Button* button);
    void RechargeFriendShipCost(Button* button);
    void RechargeGoldenCatCost(Button* button);
    void RechargeSoulCoinCost(Button* button);
    void OpenCashShop(OpenPageType page);
    void OpenSummons() { OpenCashShop(OpenPageType::SUMMON); }
    Task<> StartResourceBuy(UserResourceType type);
    void OpenOption();
    void OpenChat();
    void OpenMail();
    void OnMyInfoPopup();

private:
    using Labels = std::vector<Ref<Label>>;
    Task<> RefreshProcess();
    void ShowPurse(const Labels& counters, const Labels& times, const Purse& purse);
    void ShowIdentity();
    void ShowPortrait(const std::string& face);
    void LabelCountMaxColor();
    void CheckTutorialLockIcons();
    void UpdateMailNewInfo();
    void ShowOnlyCounter(const Ref<Object>& shown);
    void ShowInPlaceOfMoney(const Ref<Object>& container, bool bActive);
    void Recharge(Button* button, OpenPageType page, Tutorial::LOCK_CATEGORY lock, bool LRreverse = false,
                  int side = 0);
    Object* OwnPanel(Ref<Object>& panel, const Ref<Object>& source, const char* name);

    std::string loaded_portrait_tex;
    bool allOffMode = false;
    Ref<Object> newMailObject;
    Ref<Object> mailPanelInst, optionPanelInst, chatPanelInst, crystalShopPanel;
};

} // namespace game
