/*
 * Shows the forms a hero can awaken to and what the next one costs, and carries out the awakening.
 * Initialize sets targetInfo and derives everything on the panel from it; it runs again with the
 * new hero after a success. The cards hold copies of the target with another form's number, and
 * the comparison and the hero popup read their heroes back from these cards. StartAwakeProcess
 * checks the conditions, asks the player, prepares the scene, sends the request and only then
 * starts the effect.
 */
#include "client/heroes/growth/HeroAwakeScript.h"

#include <algorithm>
#include <string>

#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/RewardKind.h"
#include "client/data/Skills.h"
#include "client/heroes/HeroSlot.h"
#include "client/heroes/WorldInventoryScript.h"
#include "client/heroes/growth/AwakenEffectScript.h"
#include "client/heroes/growth/HeroAwakeCompareScript.h"
#include "client/heroes/growth/HeroMoment.h"
#include "client/items/GemSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Belongings.h"
#include "client/model/BragChat.h"
#include "client/model/HeroGrowth.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/HeroRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/ShowPrice.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/core/World.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

int HeroAwakeScript::Price() const { return awakePrice(*targetInfo); }

Shared<CharacterInformation> HeroAwakeScript::GetAwakeCharInfo(const CharacterInformation& target, int vnum) {
    // Works on a copy, so the player's own hero stays as he is. Level, stars and whatever else is
    // not reset below carry over, which makes the forms comparable.
    auto hero = make<CharacterInformation>(target);
    hero->vnum = vnum;
    // The copy must not pass for a hero whom somebody owns, so it loses its id and owner.
    hero->id = hero->owner = 0;
    hero->bNewItem = false;
    hero->runeSlot0 = hero->runeSlot1 = 0;
    hero->cnum = 0;
    hero->show_style = {};
    return hero;
}

// ---- What is shown ----

void HeroAwakeScript::Initialize(const Shared<CharacterInformation>& target) {
    if (!target) return;
    targetInfo = target;
    auto forms = GameDataTable::Instance().GetSelectHeroAwakeInfos(target->vnum);
    const bool isTranscended = !forms.empty() && isTranscendedForm(forms.back()->vnum);
    // Counts the forms without a transcended one at the end. Four forms of which the last is
    // transcended leave 3: the base and two awakenings. Three such forms leave 2, so the layout
    // for one awakening is used.
    const bool hasTwo = forms.size() - isTranscended == 3;
    const bool canAwake = target->proto()->AwakeDest != 0;
    const bool isBase = !forms.empty() && forms[0]->vnum == target->vnum;
    const bool isFirst = forms.size() > 1 && forms[1]->vnum == target->vnum;
    setShown(firstAwake, !hasTwo);
    setShown(secondAwake, hasTwo);
    setShown(first_awakeInfoButton, !hasTwo && canAwake);
    // With two awakenings, the button depends on the current form: the base compares the first
    // step, the first awakened form the second.
    setShown(second_awakeInfoButton, hasTwo && isBase);
    setShown(second_awakeInfoButton2, hasTwo && isFirst);
    ShowForms(hasTwo ? secondAwakeSlot : firstAwakeSlot, forms);
    ShowStages(isBase, isFirst);
    setShown(cantAwakeLabel, !canAwake);
    setShown(gemGrid, canAwake);
    ShowNeeds(*target->proto());
}

void HeroAwakeScript::ShowForms(const std::vector<Ref<HeroSlot>>& cards, const Rows<CHeroData>& forms) {
    for (size_t i = 0; i < cards.size(); i++)
        with(cards[i], [&](HeroSlot& card) {
            // A card without a form of its own shows the target itself.
            const auto hero = i < forms.size() ? GetAwakeCharInfo(*targetInfo, forms[i]->vnum) : targetInfo;
            card.Initialize(Shared<BaseInformation>(hero));
        });
}

// Marks how far the hero has come. In his second awakened form both flags are false, so neither of
// the two disabling overlays is shown.
void HeroAwakeScript::ShowStages(bool isBase, bool isFirst) {
    setShown(firstFrame, isBase);
    setShown(secondFrame, !isBase);
    setShown(secondDisable, isBase);
    setShown(baseDisable, isFirst);
    for (auto& label : {firstAwakenLabel, firstAwakenNameLabel})
        setColor(label, isBase ? onAwakenColor : offAwakenColor);
    for (auto& label : {secondAwakenLabel, secondAwakenNameLabel})
        setColor(label, isBase ? offAwakenColor : onAwakenColor);
}

void HeroAwakeScript::ShowNeeds(const CHeroData& form) {
    auto needs = form.awakeDatas;
    // Unused entries have the type NONE and would otherwise appear as empty gem slots. If nothing
    // is left, the price is shown as 0.
    std::erase_if(needs, [](auto& need) { return need.GemType == REWARD_TYPE::NONE; });
    fillGrid(gemGrid, baseGemSlot, needs,
             [](GemSlot& slot, auto& need) { slot.Initialize(need.GemType, need.Grade, need.Amount); });
    showPrice(price, {{REWARD_TYPE::GOLD, needs.empty() ? 0 : Price()}});
}

void HeroAwakeScript::OnDestHeroClick(HeroSlot* slot) {
    const auto shown = slot->GetCharacterInformation();
    const auto caps = shown ? GameDataTable::Instance().GetSkillSlotInfo(shown->vnum) : nullptr;
    if (!caps || !invScript) return;
    auto hero = make<CharacterInformation>(*shown);
    hero->skill_max_level_0 = caps->active_max_0;
    hero->skill_max_level_1 = caps->active_max_1;
    hero->skill_max_level_2 = caps->active_max_2;
    // The shown form may have lower limits than the hero's current skills: level 5 under a limit
    // of 3 is shown as 3. The limits have to be set first, and all this happens on a copy, so the
    // card keeps its hero.
    hero->skill_level_0 = std::min(hero->skill_level_0, hero->skill_max_level_0);
    hero->skill_level_1 = std::min(hero->skill_level_1, hero->skill_max_level_1);
    hero->skill_level_2 = std::min(hero->skill_level_2, hero->skill_max_level_2);
    invScript->OpenHeroInfoPopup(hero);
}

void HeroAwakeScript::Compare(const std::vector<Ref<HeroSlot>>& cards, size_t from) {
    // Compares neighbouring cards, and does nothing if the second one does not exist.
    if (from + 1 < cards.size()) OnCompareAwakeInfo(cards[from].get(), cards[from + 1].get());
}
void HeroAwakeScript::OnCompareAwakeInfo(HeroSlot* baseSlot, HeroSlot* resultSlot) {
    if (!heroAwakeCompareScript || !baseSlot || !resultSlot) return;
    heroAwakeCompareScript->object().show();
    heroAwakeCompareScript->Initialize(baseSlot->GetCharacterInformation(), resultSlot->GetCharacterInformation());
}

// ---- The awakening ----

// Returns a message that names the first gem of which the player has too few.
static std::string missingGem(const CHeroData& form) {
    const auto& gems = user().userGemInfo;
    // If the gem list has not been loaded, the player counts as having none.
    for (auto& need : form.awakeDatas)
        if (need.GemType != REWARD_TYPE::NONE && (!gems || gems->GetAmount(need.GemType, need.Grade) < need.Amount))
            return localized("Text_Awake_MissingGem",
                             RewardKind::of(need.GemType).Name({need.GemType, std::to_string(need.Grade)}));
    // Reached when each gem suffices but CAN_AWAKE still said no.
    return "Text_AwakeNotEnoughMaterial";
}

void HeroAwakeScript::OnAwake() {
    if (!isAwaking) start(StartAwakeProcess());
}

Task<> HeroAwakeScript::StartAwakeProcess() {
    // Keeps isAwaking set until the task ends, whichever way it ends, so that OnAwake starts no
    // second one meanwhile.
    const During awakening(isAwaking);
    auto& player = user();
    std::string why;
    // The order matters: the later checks use the target, so a missing one has to be caught first.
    // Only the first obstacle is reported.
    if (!targetInfo || targetInfo->proto()->AwakeDest == 0) why = "Text_CantAwake";
    else if (!targetInfo->CAN_AWAKE()) why = missingGem(*targetInfo->proto());
    else if (player.userinfo->gold < Price()) why = "Text_Awake_NotEnoughMoney";
    if (!why.empty()) {
        co_await MessageBox::Tell(why, "Text_OK");
        co_return;
    }
    if (!co_await MessageBox::Confirm("Text_FusionMaterialDelete", "Text_OK", "Text_Cancel")) co_return;

    // The scene of the awakening is made before the request, so that its models load while the server answers.
    Ref<Object> effect;
    Ref<AwakenEffectScript> script;
    // Without the lobby or the prefab the awakening goes on with no scene, which is why effect and
    // script are tested before each use below.
    if (UtilFunctions::GetWorldMapScript() && AwakenEffectPrefab) {
        effect = clone(*AwakenEffectPrefab);
        script = effect->component<AwakenEffectScript>();
        const GameDataTable& tables = GameDataTable::Instance();
        // Comes before the object is shown, because the script's onStarted needs both forms.
        if (script) script->Initialize(targetInfo->proto(), tables.GetHeroInfo(targetInfo->proto()->AwakeDest));
        effect->show();
    }
    // Initialize replaces targetInfo later, but the gains are computed against the hero as he was.
    const auto old = targetInfo;
    const int64_t oldId = old->id;
    const FailureNotice failure;
    int64_t id = 0;
    {
        BusySign busy;
        id = co_await player.heroes().AwakeHero(oldId);
        // Waits for the models under the same busy sign, so that the effect can begin without
        // delay. If the scene disappears, script becomes null and the wait ends.
        co_await until([script] { return !script || script->IsReady(); });
    }
    // Success is judged by whether the player now owns a hero with the returned id. If not, the
    // prepared scene is removed before the message appears.
    const auto hero = ownHero(id);
    if (!hero) {
        with(effect, [](Object& left) { left.destroy(); });
        co_return co_await failure.Tell("Error_Refused");
    }
    if (auto* moment = effect ? effect->component<HeroMoment>() : nullptr) moment->ShowGains(*old, *hero);
    if (script) script->OnStart();
    UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_Awaken);
    Initialize(hero);
    // Passes both ids, since the awakened hero may have another id than the old one.
    if (invScript) invScript->HeroChanged(id, oldId);
    // Only heroes with three or more stars are announced in the chat.
    if (hero->star_rate > 2) BragChat::SendHeroAwaken(hero);
    // The task lasts until the scene is gone or inactive, which blocks another awakening for as
    // long as the effect plays.
    co_await until([effect] { return !effect || !effect->isActive(); });
}

REGISTER(HeroAwakeScript, Component) {
    FIELDS(firstAwake, secondAwake, firstAwakeSlot, secondAwakeSlot, firstFrame, secondFrame, baseDisable,
           secondDisable, firstAwakenLabel, secondAwakenLabel, firstAwakenNameLabel, secondAwakenNameLabel,
           first_awakeInfoButton, second_awakeInfoButton, second_awakeInfoButton2, gemGrid, baseGemSlot, price,
           cantAwakeLabel, onAwakenColor, offAwakenColor, invScript, heroAwakeCompareScript, AwakenEffectPrefab);
    OPERATIONS(OnDestHeroClick, OnCompareFirst, OnCompareSecond, OnCompareSecond2, OnAwake, OnTopAgain);
}

} // namespace game
