#include "client/events/QuestList.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/Quests.h"
#include "client/data/RewardKind.h"
#include "client/events/QuestDetailSlot.h"
#include "client/events/QuestInfoSlot.h"
#include "client/events/QuestRewardPopup.h"
#include "client/items/CommonRewardPopup.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/InventoryMenu.h"
#include "client/model/Money.h"
#include "client/model/QuestNews.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/presentation/UtilScene.h"
#include "client/records/QuestInformation.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PageDoorScript.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- The list ----

// Returns the position of a quest's group in the list: rewards to collect, quests that can be done, quests whose
// feature is still locked, finished quests.
static int orderOf(const QuestInformation& quest) {
    if (quest.status == QUEST_STATUS::COMPLETED) return 0;
    if (quest.status == QUEST_STATUS::FINISH) return 3;
    const auto row = quest.proto();
    const LobbyWay* way = row ? LobbyWay::To(row->shortcut_type) : nullptr;
    return way && !way->WhyNot().empty() ? 2 : 1;
}

void QuestList::List(std::vector<Shared<QuestInformation>> quests, QUEST_CATEGORY category) {
    // Scenario quests of the same state are sorted by `proto_id`, all other quests from new to old.
    const bool byTable = category == QUEST_CATEGORY::SCENARIO;
    std::ranges::stable_sort(quests, {}, [byTable](auto& quest) {
        return std::tuple(orderOf(*quest), byTable ? int64_t{quest->proto_id} : -quest->id);
    });
    currentQuestInfos = std::move(quests);

    auto& player = user();
    questShowNew.clear();
    const auto listed = player.GetQuestNewFlag();
    for (auto& quest : currentQuestInfos) {
        // A quest whose reward was collected is not new, even if it was never listed.
        const bool isPaid = quest->status == QUEST_STATUS::FINISH;
        if (category == QUEST_CATEGORY::FESTIVAL && isPaid) continue;
        if (!isPaid && !listed.contains(quest->id)) questShowNew.insert(quest->id);
        player.AddQuestNewFlag(quest->id);
        quest->bNew = false;
    }
    if (!currentQuestInfos.empty()) player.SaveQuestNewFlag();

    const auto selected = std::ranges::find(currentQuestInfos, shortcutQuestID, &QuestInformation::id);
    setShown(nothing, currentQuestInfos.empty());
    if (currentQuestInfos.empty()) OnDetailInfoForQuest(nullptr);
    else OnDetailInfoForQuest(selected == currentQuestInfos.end() ? currentQuestInfos.front() : *selected);
    if (view)
        view->show<QuestInfoSlot>(currentQuestInfos, [this](QuestInfoSlot& row, const Shared<QuestInformation>& quest) {
            row.Initialize(quest);
            row.ShowNew(questShowNew.contains(quest->id));
            row.ShowSelectMarker(quest->id == shortcutQuestID);
        });
    ShowAllReceive_DisableBtn(
        std::ranges::count(currentQuestInfos, QUEST_STATUS::COMPLETED, &QuestInformation::status) == 0);
}

void QuestList::OnDetailInfo(QuestInfoSlot* row) {
    if (!row) return;
    OnDetailInfoForQuest(row->questInfo);
    if (view) view->refresh();
}
void QuestList::OnDetailInfoForQuest(const Shared<QuestInformation>& quest) {
    shortcutQuestID = quest ? quest->id : -1;
    setShown(detailSlot, quest != nullptr);
    if (detailSlot) detailSlot->Initialize(quest);
}

void QuestList::onFrame() {
    if (!isReceiving && day.HasChanged()) start(RenewDay());
}
Task<> QuestList::RenewDay() {
    {
        BusySign busy;
        co_await user().quests().GetQuestInfo();
    }
    Reload();
}

// ---- Leading the player to where a quest is done ----

void QuestList::OnShortcut(QuestInfoSlot* row) {
    if (row) GoTo(row->questInfo);
}
void QuestList::OnSelectedShortcut() {
    if (detailSlot) GoTo(detailSlot->quest);
}

void QuestList::GoTo(const Shared<QuestInformation>& quest) {
    const auto row = quest ? quest->proto() : nullptr;
    if (!row || quest->status != QUEST_STATUS::IN_PROGRESS) return;
    if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) {
        std::string why;
        if (!lobby->QuestShortCut(row->category, row->shortcut_type, why)) ShowLock(*quest, why);
        return;
    }
    const LobbyWay* way = LobbyWay::To(row->shortcut_type);
    if (const std::string why = way ? way->WhyNot() : ""; !why.empty()) return ShowLock(*quest, why);
    using enum ECurrentMenu;
    LobbyMenu::current = !way ? Town : way->shortcut.afterBattle != NONE ? way->shortcut.afterBattle : way->menu;
    if (way && way->OpensInventory()) InventoryMenu::IsDefeatResultGo = true;
    leaveBattleForLobby();
}

void QuestList::ShowLock(const QuestInformation& quest, const std::string& why) {
    const auto found = std::ranges::find(currentQuestInfos, quest.id, &QuestInformation::id);
    Object* row = view ? view->rowAt(static_cast<int>(found - currentQuestInfos.begin())) : nullptr;
    if (QuestInfoSlot* slot = row ? row->below<QuestInfoSlot>() : nullptr) slot->ShowLockTooltip(why);
    else MessageBox::Tell(why); // the quest's row is out of sight
}

void leaveBattleForLobby() {
    const Object* root = UtilFunctions::GetUIRoot();
    if (EnterStageScript* loader = root ? root->below<EnterStageScript>(Hidden::Include) : nullptr)
        return loader->ToWorld(false);
    UtilFunctions::GetLoadingProgress(); // shows the loading indicator until the scene ends
    PageDoorScript::LeaveForLobby();
}

// ---- Whether the player can take a reward ----

bool QuestList::CheckRewardAllExceed(const QuestInformation& quest, REWARD_TYPE type) {
    return std::ranges::count(quest.Rewards(), type, &RewardInfo::reward) > 0;
}

static bool isTooMuch(const std::vector<RewardInfo>& rewards) {
    const std::string why = whyNotCarry(user(), rewards);
    if (!why.empty()) MessageBox::Tell(why, "Text_OK", 10000);
    return !why.empty();
}

bool QuestList::CheckUserDataExceed(const QuestInformation& quest) { return isTooMuch(quest.Rewards()); }

// Returns how many places the rewards take in the inventory `room`.
static int placesIn(const std::vector<RewardInfo>& rewards, SLOT_TYPE room) {
    return static_cast<int>(
        std::ranges::count(rewards, room, [](auto& reward) { return RewardKind::of(reward.reward).room; }));
}

Task<> QuestList::CheckInventory(SLOT_TYPE type) {
    const bool isInLobby = UtilFunctions::GetWorldMapScript(); // only the lobby leads to the inventory
    if (!co_await wantsToMakeRoom(type, isInLobby)) co_return;
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    if (!lobby) co_return;
    LeaveForInventory();
    lobby->OpenInventoryOf(type);
}

// ---- Rewards ----

void QuestList::OnReceive(QuestInfoSlot* row) {
    if (row) Receive(row->questInfo);
}
void QuestList::OnSelectedReceive() {
    if (detailSlot) Receive(detailSlot->quest);
}

// Whether the player is visiting another town. If so, tells him to collect his rewards at home, because the host's
// items replace his own during the visit.
static bool isVisiting() {
    if (LobbyMenu::bVisitOtherUserMode) MessageBox::Tell("Text_QuestReward_AtHome");
    return LobbyMenu::bVisitOtherUserMode;
}

void QuestList::Receive(const Shared<QuestInformation>& quest) {
    if (!quest || quest->status != QUEST_STATUS::COMPLETED || isReceiving || isVisiting()) return;
    const auto& player = user();
    const auto rewards = quest->Rewards();
    for (auto [room, isFull] : {std::pair(SLOT_TYPE::HERO, player.HasHeroFull()),
                                {SLOT_TYPE::ITEM, player.HasItemFull()},
                                {SLOT_TYPE::GRINDER, player.HasGrinderFull()},
                                {SLOT_TYPE::RUNE, player.HasRuneFull()}})
        if (isFull && placesIn(rewards, room) > 0) {
            start(CheckInventory(room));
            return;
        }
    if (isTooMuch(rewards)) return;
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_Congratulation);
    start(ProcessReceive(quest->id));
}

static SLOT_TYPE fullStoreFor(const std::vector<RewardInfo>& rewards) {
    const auto& player = user();
    const auto lacks = [&](SLOT_TYPE store, int free) {
        const int places = placesIn(rewards, store);
        return places > 0 && free < places;
    };
    if (lacks(SLOT_TYPE::HERO, player.HeroSlotEmptyCount())) return SLOT_TYPE::HERO;
    return lacks(SLOT_TYPE::ITEM, player.ItemSlotEmptyCount()) ? SLOT_TYPE::ITEM : SLOT_TYPE::NONE;
}

namespace {
// The completed quests whose rewards the player can carry together. A quest whose reward does not fit is left out, and
// the next ones are still tried.
struct Payable {
    std::vector<Shared<QuestInformation>> quests;
    std::vector<std::string> reasons; // why quests are left out, each reason once
    int waiting = 0;
    SLOT_TYPE full = SLOT_TYPE::NONE;

    explicit Payable(const std::vector<Shared<QuestInformation>>& all) {
        std::vector<RewardInfo> rewards;
        for (auto& quest : all) {
            if (quest->status != QUEST_STATUS::COMPLETED) continue;
            auto more = rewards;
            std::ranges::copy(quest->Rewards(), std::back_inserter(more));
            const SLOT_TYPE store = fullStoreFor(more);
            const std::string why = store != SLOT_TYPE::NONE ? textOfFull(store) : whyNotCarry(user(), more);
            if (why.empty()) {
                rewards = std::move(more);
                quests.push_back(quest);
                continue;
            }
            waiting++;
            if (full == SLOT_TYPE::NONE) full = store;
            if (!std::ranges::count(reasons, localized(why))) reasons.push_back(localized(why));
        }
    }
};
} // namespace

void QuestList::OnAllReceive() {
    if (isReceiving || isVisiting()) return;
    const Payable payable(currentQuestInfos);
    const std::string why = joined(payable.reasons, "\n");
    if (!payable.quests.empty()) {
        UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_Congratulation);
        const bool hasWaiting = payable.waiting > 0;
        start(ProcessAllReceive(payable.quests,
                                hasWaiting ? localized("Text_Quest_Waiting", payable.waiting) + "\n" + why : ""));
    } else if (payable.full != SLOT_TYPE::NONE) {
        start(CheckInventory(payable.full));
    } else if (payable.waiting > 0) {
        MessageBox::Tell(why, "Text_OK", 10000);
    }
}

// Returns the quests of `category` whose rewards the player can collect, except for those in `before`.
static std::vector<Shared<QuestInformation>> doneSince(const std::set<int64_t>& before, QUEST_CATEGORY category) {
    std::vector<Shared<QuestInformation>> quests;
    for (auto& [id, quest] : *user().questInfos) {
        const auto row = before.contains(id) ? nullptr : quest->proto();
        if (row && row->category == category) quests.push_back(quest);
    }
    return Payable(quests).quests;
}

// Whether the reward was collected. GetQuestReward() does not show this: for festival quests, it always returns null.
static bool isPaid(int64_t id) {
    const auto quest = user().questInfos->valueOr(id, nullptr);
    return quest && quest->status == QUEST_STATUS::FINISH;
}

// Shows the rewards of all quests in one window.
void QuestList::ShowRewards(const std::vector<Shared<QuestInformation>>& quests, const std::string& note) {
    for (auto& quest : quests) forgetCompletedQuest(user(), quest->id);
    if (quests.size() == 1 && note.empty() && rewardWindow) {
        Object& popup = *UtilFunctions::MakeClone(&rewardWindow->object());
        popup.show();
        popup.component<QuestRewardPopup>()->Initialize(quests.front());
    } else if (!quests.empty()) {
        std::vector<RewardInfo> all;
        for (auto& quest : quests) std::ranges::copy(quest->Rewards(), std::back_inserter(all));
        if (Object* popup = UtilFunctions::CreateCommonRewardPopup(object()))
            popup->component<CommonRewardPopup>()->Initialize(summedUp(all), localized("Text_QuestComplete_Message"),
                                                              localized("Text_Quest_AllTaken", quests.size()), note);
    }
}

Task<> QuestList::ProcessReceive(int64_t id) {
    const auto quest = user().questInfos->valueOr(id, nullptr);
    if (!quest || isReceiving) co_return;
    const During receiving(isReceiving);
    const FailureNotice failure;
    const Ref<UserDataManager> player = UserDataManager::Instance;
    bool paid = false;
    {
        BusySign busy;
        co_await player->quests().GetQuestReward(id);
        paid = isPaid(id);
        co_await player->account().UpdateInfo();
    }
    if (paid) {
        co_await player->LevelUpResult();
        ShowRewards({quest});
    }
    {
        BusySign busy;
        co_await player->quests().GetQuestInfo();
    }
    Reload();
    if (!paid) co_await failure.Tell("Error_Refused");
}

// Collects the rewards of these quests, and of follow-up quests that are completed already.
Task<> QuestList::ProcessAllReceive(std::vector<Shared<QuestInformation>> quests, std::string note) {
    const auto first = quests.empty() ? nullptr : quests.front()->proto();
    if (isReceiving || !first) co_return;
    const During receiving(isReceiving);
    ShowAllReceive_DisableBtn(true);
    const FailureNotice failure;
    const Ref<UserDataManager> player = UserDataManager::Instance;
    std::set<int64_t> tried;
    for (auto& quest : currentQuestInfos)
        // The loop below must add only quests that are completed later.
        if (quest->status == QUEST_STATUS::COMPLETED) tried.insert(quest->id);
    std::vector<Shared<QuestInformation>> paid;
    while (!quests.empty()) {
        for (auto& quest : quests) {
            tried.insert(quest->id);
            co_await player->quests().GetQuestReward(quest->id);
            if (isPaid(quest->id)) paid.push_back(quest);
        }
        co_await player->account().UpdateInfo();
        co_await player->quests().GetQuestInfo();
        if (first->category == QUEST_CATEGORY::FESTIVAL) break; // the player collects the rewards of one day only
        quests = doneSince(tried, first->category);
    }
    co_await player->LevelUpResult();
    ShowRewards(paid, note);
    Reload();
    if (paid.empty()) co_await failure.Tell("Error_Refused");
}

REGISTER(QuestList, Component) {
    FIELDS(view, detailSlot, rewardWindow, nothing);
    OPERATIONS(OnDetailInfo, OnShortcut, OnReceive, OnAllReceive, OnSelectedShortcut, OnSelectedReceive);
}

} // namespace game
