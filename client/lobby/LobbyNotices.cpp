// Panels that greet the player in the town, one after another: notices, attendance books and offers. Each is destroyed
// when the player has closed it.
#include <algorithm>
#include <optional>

#include "client/assets/AssetBundleManager.h"
#include "client/assets/UtilAssets.h"
#include "client/lobby/Greetings.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/FirstEvenings.h"
#include "client/model/OpenedNews.h"
#include "client/model/PlayerSession.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/GameVersion.h"
#include "client/shop/offers/PackageOffers.h"
#include "client/social/NoticeScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

static const SessionState forgets(WorldMapScript::AlreadyShowNotice, WorldMapScript::bOpendNotice);

static bool isUndisturbed() {
    return !Tutorial::IsLock(Tutorial::LOCK_CATEGORY::ETC) && !Tutorial::IsPlayingTutorial();
}

static bool hasLeftTown(const WorldMapScript& hub) { return hub.TownMap && !hub.TownMap->isShown(); }

static bool exists(const char* panel) {
    PrefabLoadManager* panels = UtilFunctions::GetPrefabLoadManager();
    return panels && panels->Exists(panel);
}

// Waits until the player has closed the panel, then destroys it.
static Task<> untilClosed(Ref<Object> panel) {
    co_await until([&] { return !panel || !panel->isActive(); });
    if (panel) panel->destroy();
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(false);
}

Task<> WorldMapScript::CheckArrival() {
    if (!Greetings::areOn) co_return;
    if (std::exchange(Greetings::areGoingOn, true)) co_return;
    Guard done([] { Greetings::areGoingOn = false; });
    if (currentQuestComplete && currentQuestComplete->isActive()) {
        const Ref<Object> notice = currentQuestComplete;
        co_await until([&] { return !notice || !notice->isActive() || hasLeftTown(*this); });
        if (currentMenu != ECurrentMenu::Town || IsActivedFestivalObj) co_return; // the notice led to another screen
    }
    if (isUndisturbed()) {
        co_await user().LevelUpResult(); // shows new levels that no result screen has shown
        if (const std::string news = OpenedNews::take(); !news.empty()) co_await MessageBox::Tell(news);
    }
    const auto& locks = user().serverLockInfo;
    if (isUndisturbed() && locks && locks->bURLLink) co_await CheckNotice(false);
    if (isUndisturbed()) co_await CheckAttendance(false);
    if (!isUndisturbed() || !FirstEvenings::AreOver(user(), FirstEvenings::offers)) co_return;
    co_await CheckRefreshLimitedGoodsInfo();
    if (hasLeftTown(*this)) co_return;
    // At most one offer each time the player comes to the town.
    if (co_await CheckLuckMallPackagePopUp() || co_await CheckEventPackagePopUp()) co_return;
    if (co_await CheckSeason3PackagePopUp() || co_await CheckSequentialPackagePopUp()) co_return;
    co_await CheckStarterPackagePopUp();
}

// ---- Notices ----

static bool wasShown(int64_t notice) {
    auto& shown = WorldMapScript::AlreadyShowNotice;
    return std::ranges::find(shown, notice) != shown.end();
}

void WorldMapScript::OpenNotice() { start(CheckNotice(true)); }

// Compares the game's version with a bound such as "6.20", or "6" for any minor version. Positive: the game is newer.
// 0: both are equal, or there is no bound.
static int compareVersion(const std::string& bound) {
    if (bound.empty()) return 0;
    const auto parts = split(bound, '.');
    const auto major = tryInt64(parts[0]);
    const auto minor = parts.size() > 1 ? tryInt64(parts[1]) : std::optional<int64_t>(GameVersion::Minor);
    if (!major || !minor) {
        log::warning("A notice is for version \"{0}\", which is no number", bound);
        return 0;
    }
    if (GameVersion::Major != *major) return GameVersion::Major > *major ? 1 : -1;
    return GameVersion::Minor == *minor ? 0 : GameVersion::Minor > *minor ? 1 : -1;
}

Task<> WorldMapScript::CheckNotice(bool bForceOpen) {
    std::optional<BusySign> busy;
    if (bForceOpen) busy.emplace(); // blocks touches, so that the player can't open the notices twice
    auto notices = co_await user().account().RequestNotice();
    busy.reset();
    if (!bForceOpen && hasLeftTown(*this)) co_return;
    bool isAnyShown = false;
    if (notices && exists(UtilFunctions::newNoticePanelAssetName))
        for (const Shared<NoticeInformation>& notice : std::vector(*notices)) {
            if (compareVersion(notice->apply_version_less) > 0 || compareVersion(notice->apply_version_more) < 0)
                continue;
            if (!bForceOpen && (NoticeScript::IsNotToday(notice->id) || wasShown(notice->id))) continue;
            Object* panel = UtilFunctions::CreateNoticePanel();
            if (!panel) break;
            panel->show();
            panel->send("Initialize", notice);
            AlreadyShowNotice.push_back(notice->id);
            isAnyShown = true;
            co_await untilClosed(panel);
        }
    const std::string address = user().NOTICE_URL();
    if (bForceOpen && !isAnyShown && (notices || address.empty()))
        co_await MessageBox::Tell(notices ? "Text_Notice_None" : "Error_Refused");
    if ((bOpendNotice && !bForceOpen) || address.empty()) co_return;
    bOpendNotice = true;
    const Ref<Object> page = UtilFunctions::OpenWebView(address, localized("Text_Option_Notice"));
    co_await until([&] { return !page || !page->isActive(); });
    co_await AssetBundleManager::Instance().UnloadUnusedAssets(false);
}

// ---- Attendance ----

void WorldMapScript::OpenAttendance() { start(CheckAttendance(true)); }

static Task<> showNewcomersBook() {
    Object* panel = UtilFunctions::CreateNewbieAttendancePanel();
    if (!panel) co_return;
    panel->show();
    panel->send("Initialize");
    co_await untilClosed(panel);
}
static Task<> showBook() {
    const Ref<Object> panel = UtilFunctions::CreateAttendancePanel();
    if (!panel) co_return;
    UILoadManager::Instance().Open(*panel, true);
    panel->send("Initialize");
    user().attendanceInfomation->new_event = false;
    co_await until([&] { return !panel || !panel->isActive(); });
    if (panel) UILoadManager::Instance().Close(*panel);
    co_await untilClosed(panel);
}

Task<> WorldMapScript::CheckAttendance(bool bForce) {
    auto& player = user();
    const auto& book = player.attendanceInfomation;
    if (book && book->NEED_REFRESH() && !book->new_event) {
        std::optional<BusySign> busy;
        if (bForce) busy.emplace();
        co_await player.quests().GetAttendenceInfo();
    }
    const bool hasBook = book && book->book_id != 0;
    const auto newbie = player.newbieAttendanceInformation;
    const bool isNewcomer = newbie && !newbie->END_NEWBIE_ATTENDANCE();
    if (bForce && !hasBook && !isNewcomer) co_return co_await MessageBox::Tell("Text_Attendance_None");
    if (!bForce && (!hasBook || !book->new_event || hasLeftTown(*this))) co_return;
    if (!exists(UtilFunctions::attendanceAssetName)) {
        if (bForce) ShowNotYet();
        co_return;
    }
    // A new player can have two attendance books. Then only the usual book opens, which has a button for the other
    // book.
    if (hasBook) co_await showBook();
    else co_await showNewcomersBook();
}

// ---- Offers ----

Task<> WorldMapScript::CheckRefreshLimitedGoodsInfo() {
    BusySign busy;
    co_await user().shop().GetLimitedGoodsInfo();
}

static Task<bool> show(PackageOffer kind) { // false: no such offer today
    const Ref<Object> offer = openOffer(kind);
    if (!offer) co_return false;
    co_await untilClosed(offer);
    co_return true;
}

Task<bool> WorldMapScript::CheckLuckMallPackagePopUp() {
    if (wasShownToday(PackageOffer::Attendance)) co_return false;
    const auto& player = user();
    std::vector<PRODUCT_TYPE> packages;
    for (auto& [type, package] : player.attendancePackageInformation)
        if (!player.attendanceProductsInformation.contains(type)) packages.push_back(type);
    for (PRODUCT_TYPE type : packages)
        if (const Ref<Object> offer = openAttendanceOffer(type)) {
            co_await untilClosed(offer);
            markShown(PackageOffer::Attendance); // only one attendance package is offered each day
            co_return true;
        }
    co_return false;
}
Task<bool> WorldMapScript::CheckEventPackagePopUp() {
    co_return co_await show(PackageOffer::Event) || co_await show(PackageOffer::EventThree);
}
Task<bool> WorldMapScript::CheckSeason3PackagePopUp() { return show(PackageOffer::Season3); }
Task<bool> WorldMapScript::CheckSequentialPackagePopUp() { return show(PackageOffer::Sequential); }
Task<bool> WorldMapScript::CheckStarterPackagePopUp() { return show(PackageOffer::Starter); }

} // namespace game
