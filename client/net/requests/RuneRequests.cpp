// Runes, and which heroes wear them. All refusals are shown in a box.
#include "client/model/Belongings.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"

namespace game {
namespace {

struct RuneInfoResult : DefaultResult {
    OrderedMap<std::string, Shared<RuneInformation>> RuneInfo; // by uid
};
struct RuneSellResult : DefaultResult {
    int gold = 0;
};
struct OpenRuneSlotResult : DefaultResult {
    Shared<CharacterInformation> hero;
};
struct UnequipRuneResult : DefaultResult {
    int soulcoin = 0;
};
struct FusionRuneResult : DefaultResult {
    int gold = 0;
    Shared<RuneInformation> updateRune;
};
struct RandomPromoteRuneResult : DefaultResult {
    int gold = 0;
    Shared<RuneInformation> rune;
};
struct FixedPromoteRuneResult : DefaultResult {
    int soulcoin = 0;
    Shared<RuneInformation> rune;
};

} // namespace

Request<> NetworkItemRequests::GetRunes() {
    auto answer = co_await Ask<RuneInfoResult>(NetworkForm("rune/getInfo"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    auto before = std::exchange(runeInfo, byUid(answer->RuneInfo));
    keepNewMarks(*before, *runeInfo);
}

Request<> NetworkItemRequests::SellRune(std::vector<int64_t> ids) {
    NetworkForm form("rune/sell");
    form.AddField("ids[]", ids);
    auto answer = co_await Ask<RuneSellResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    removeRunes(*this, ids);
    userinfo->gold = answer->gold;
}

Request<bool> NetworkItemRequests::OpenRuneSlot(int64_t heroID, int slotIdx, Callback<bool> onResponse) {
    NetworkForm form("rune/openHeroRuneSlot");
    form.AddField("characterId", heroID);
    auto answer = co_await Ask<OpenRuneSlotResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (answer->hero) charInfo->set(heroID, answer->hero);
    onResponse(true);
}

// Destroys the rune that the slot held before.
Request<> NetworkItemRequests::EquipRuneTo(int64_t heroID, int64_t runeID, int slotIdx) {
    NetworkForm form("rune/equip");
    form.AddField("itemId", runeID);
    form.AddField("characterId", heroID);
    form.AddField("slot", slotIdx);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    auto hero = findOwned(charInfo, heroID);
    if (hero && (slotIdx == 0 || slotIdx == 1)) {
        int64_t& slot = *hero->runeSlots()[slotIdx];
        if (slot != runeID) removeRune(*this, slot);
        if (auto rune = findOwned(runeInfo, runeID)) takeOff(*this, *rune);
        slot = runeID;
    }
    if (auto rune = findOwned(runeInfo, runeID)) putOn(*rune, heroID);
}

static void replaceWornRune(CharacterInformation& hero, int64_t oldRune, int64_t newRune) {
    for (int64_t* slot : hero.runeSlots())
        if (*slot == oldRune) {
            *slot = newRune;
            return;
        }
}

Request<> NetworkItemRequests::UnequipRune(int64_t runeID) {
    NetworkForm form("rune/unequip");
    form.AddField("itemId", runeID);
    auto answer = co_await Ask<UnequipRuneResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (auto rune = findOwned(runeInfo, runeID)) takeOff(*this, *rune);
    userinfo->soulcoin = answer->soulcoin;
}

Request<> NetworkItemRequests::EnhanceRune(int64_t target, std::vector<int64_t> materials) {
    NetworkForm form("rune/fusion");
    form.AddField("targetItem", target);
    form.AddField("materials[]", materials);
    auto answer = co_await Ask<FusionRuneResult>(form);
    if (!answer->r && answer->e == "ERR_ALREADY_MAX_LEVEL") {
        Refused(*answer);
        co_return co_await TellPlayer("Text_AlreadyMaxLevel", 10000, "Text_OK");
    }
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (auto& rune = answer->updateRune) {
        runeInfo->set(rune->id, rune);
        removeRunes(*this, materials);
    }
    userinfo->gold = answer->gold;
}

// ---- Promotion: two runes become one, a random one for gold or a fixed one for soul coins ----

static NetworkForm promotion(int64_t target, int64_t material, const char* method) {
    NetworkForm form("rune/promote");
    form.AddField("targetItemId", target);
    form.AddField("materialItemId", material);
    form.AddField("method", method);
    return form;
}

// Replaces the runes `target` and `material` by the new `rune`. If a hero wears `target`, he then wears `rune`.
static void promote(UserDataManager& player, int64_t target, int64_t material, const Shared<RuneInformation>& rune) {
    auto old = findOwned(player.runeInfo, target);
    player.runeInfo->remove(target); // not by removeRune, which would also empty the hero's slot
    removeRune(player, material);
    player.runeInfo->set(rune->id, rune);
    if (!old || old->equip_char_id == 0) return;
    if (auto hero = findOwned(player.charInfo, old->equip_char_id)) replaceWornRune(*hero, target, rune->id);
}

Request<Shared<RuneInformation>> NetworkItemRequests::RandomPromoteRune(int64_t target, int64_t material,
                                                                        Callback<Shared<RuneInformation>> onResponse) {
    auto answer = co_await Ask<RandomPromoteRuneResult>(promotion(target, material, "random"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    userinfo->gold = answer->gold;
    if (answer->rune) promote(*this, target, material, answer->rune);
    else ShowMissing("rune/promote", "rune");
    onResponse(answer->rune);
}

Request<Shared<RuneInformation>> NetworkItemRequests::FixedPromoteRune(int64_t target, int64_t material,
                                                                       Callback<Shared<RuneInformation>> onResponse) {
    auto answer = co_await Ask<FixedPromoteRuneResult>(promotion(target, material, "fixed"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    userinfo->soulcoin = answer->soulcoin;
    if (answer->rune) promote(*this, target, material, answer->rune);
    else ShowMissing("rune/promote", "rune");
    onResponse(answer->rune);
}

Request<> NetworkItemRequests::LockRune(int64_t target, bool is_lock) {
    NetworkForm form("rune/lock");
    form.AddField("target", target);
    form.AddField("lock", is_lock ? "1" : "0");
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    if (auto rune = findOwned(runeInfo, target)) rune->is_lock = is_lock;
}

RECORD_FROM(RuneInfoResult, DefaultResult) { FIELDS(RuneInfo); }
RECORD_FROM(RuneSellResult, DefaultResult) { FIELDS(gold); }
RECORD_FROM(OpenRuneSlotResult, DefaultResult) { FIELDS(hero); }
RECORD_FROM(UnequipRuneResult, DefaultResult) { FIELDS(soulcoin); }
RECORD_FROM(FusionRuneResult, DefaultResult) { FIELDS(gold, updateRune); }
RECORD_FROM(RandomPromoteRuneResult, DefaultResult) { FIELDS(gold, rune); }
RECORD_FROM(FixedPromoteRuneResult, DefaultResult) { FIELDS(soulcoin, rune); }

} // namespace game
