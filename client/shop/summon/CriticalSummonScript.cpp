/*
 * Stages the entrance of a newly summoned hero, from the card to his greeting and the buttons for
 * what to do next. Initialize fills in the texts, stars and colours, while onStarted loads the
 * model. onFrame brings the two together: it shows the stage once model and card animation are
 * both ready, then calls ShowVictory and ShowButtons as the time of show passes lastMoment and
 * lastStar. OnSkip shortens these waits, and Close ends the screen unless a farewell or another
 * draw is still running.
 */
#include "client/shop/summon/CriticalSummonScript.h"

#include "client/assets/AssetBundleManager.h"
#include "client/battle/PlayerController.h"
#include "client/battle_view/EffectController.h"
#include "client/data/GameDataTable.h"
#include "client/data/Heroes.h"
#include "client/data/MemberText.h"
#include "client/model/BragChat.h"
#include "client/model/Tutorial.h"
#include "client/places/PlaceGround.h"
#include "client/presentation/Actor.h"
#include "client/presentation/EnvironmentScript.h"
#include "client/presentation/MaterialColor.h"
#include "client/presentation/ObjectStarter.h"
#include "client/presentation/SoundScript.h"
#include "client/presentation/UtilScene.h"
#include "client/records/CharacterInformation.h"
#include "client/shop/summon/SummonCard_ContinueDrawing.h"
#include "client/ui/HeroMarks.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Lamp.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"

namespace game {

// The entrance is filled before it is shown, so the player does not see the template's own texts.
// The caller gets the object even if it carries no CriticalSummonScript.
Ref<Object> CriticalSummonScript::Show(Object& prefab, const Shared<CharacterInformation>& hero, SUMMON_TYPE type,
                                       const Ref<Texture>& cardTexture) {
    const Ref<Object> entrance = clone(prefab);
    if (auto* script = entrance->component<CriticalSummonScript>()) script->Initialize(hero, cardTexture, type);
    entrance->show();
    return entrance;
}

// Of several heroes, only the first gets this entrance. Without heroes, nothing happens.
void CriticalSummonScript::Initialize(const SummonedHeroes& summoned) {
    if (!summoned.heroes.empty()) Initialize(summoned.heroes[0], nullptr, summoned.type);
}

void CriticalSummonScript::Initialize(const Shared<CharacterInformation>& hero, const Ref<Texture>& cardTexture,
                                      SUMMON_TYPE type) {
    Info = hero;
    summonType = cameBy = type;
    bReady = bAnimReady = isSeen = false;
    isInTutorial = Tutorial::IsPlayingTutorial();
    ShowRank();
    MeshRenderer* mesh = CardMesh ? CardMesh->component<MeshRenderer>() : nullptr;
    // Without a card texture the mesh keeps the material that it has.
    if (Material* material = cardTexture && mesh ? mesh->ownMaterial() : nullptr)
        material->setMainTexture(cardTexture.get());
    if (!ContinueDrawingScript) ContinueDrawingScript = object().below<SummonCard_ContinueDrawing>(Hidden::Include);
    // The buttons stay hidden until ShowButtons, whatever the template says.
    setShown(ContinueDrawingScript, false);
    setShown(SellButton, false);
    setShown(SoulExtractButton, false);
}

// Hidden parts are coloured too, because the stage is not shown yet at this point. The glow keeps
// its own alpha, so its strength does not change with the colour.
static void tint(Object& light, Color color) {
    for (MaterialColor* glow : light.allBelow<MaterialColor>(Hidden::Include))
        glow->color = {color.r, color.g, color.b, glow->color.a};
    for (Lamp* lamp : light.allBelow<Lamp>(Hidden::Include)) lamp->color = color;
    for (PlacePart* stones : light.allBelow<PlacePart>(Hidden::Include)) stones->signs = color;
}

void CriticalSummonScript::ShowRank() {
    const auto kind = GameDataTable::Instance().GetHeroInfo(Info->vnum);
    setText(NameLabel, localized(kind ? kind->NAME() : ""));
    // Stars holds groups of six, one for each step of Awaken. With Awaken 1 and a star_rate of 5,
    // first is 6, and the stars 6 to 10 are shown.
    const size_t first = static_cast<size_t>(kind ? kind->Awaken : 0) * 6, count = static_cast<size_t>(Info->star_rate);
    for (size_t i = 0; i < Stars.size(); i++) setShown(Stars[i], i >= first && i < first + count);
    with(StarGrid, [](Grid& grid) { grid.RepositionLater(); });
    // Up to 3 stars give the first colour, 4 the second, 5 the third. If the list is shorter, its
    // last colour serves for all higher ranks.
    if (const auto rank = static_cast<size_t>(std::max(Info->star_rate - 3, 0)); !rankColors.empty())
        for (auto& light : signs)
            if (light) tint(*light, rankColors[std::min(rank, rankColors.size() - 1)]);
    // Counts from 4 stars instead of 3: up to 4 stars play the first fanfare, 5 the second, 6 the
    // third, again limited to the last one in the list.
    if (const auto rank = static_cast<size_t>(std::max(Info->star_rate - 4, 0)); fanfare && !fanfares.empty())
        fanfare->Clip = fanfares[std::min(rank, fanfares.size() - 1)];
    if (!kind) return;
    setSprite(element, elementSprite(kind->Prop));
    setText(trade, memberText<"TextCommonCharacter_Job_">(kind->Job));
    const std::string words = GameDataTable::Instance().GetHeroTalkBoxMsg(Info->vnum);
    setText(greeting, words);
    // A hero without a greeting gets no empty speech bubble.
    if (words.empty() && speech) speech->destroy();
}

// ---- The hero comes ----

void CriticalSummonScript::onStarted() {
    const auto kind = Info ? GameDataTable::Instance().GetHeroInfo(Info->vnum) : nullptr;
    start(ShowModel(kind ? kind->MODEL() : "H001100_Knight_Red"));
}

Task<> CriticalSummonScript::ShowModel(std::string name) {
    // Set on every way out, also if the model cannot be loaded. Otherwise onFrame would never show
    // the stage, and the player would be stuck on this screen.
    Guard ready([this] { bReady = true; });
    const Ref<Object> prefab = co_await AssetBundleManager::Instance().LoadHero(name, true);
    if (!prefab || !HeroSpot) {
        log::warning("The model {0} of a new hero was not loaded", name);
        co_return;
    }
    const Transform& spot = HeroSpot->transform();
    model = clone(*prefab, *HeroSpot);
    model->transform().setPosition(spot.position());
    model->transform().setRotation(prefab->transform().localRotation() * spot.rotation());
    model->setLayerBelow(layerNumber("3DUI"));
    constexpr float pace = 2.5f; // metres per second
    // With a guest, the guest does the running. Otherwise the animation is played directly, if the
    // model has one called "Run".
    if (guest) guest->Run(pace);
    else if (Animator* animator = model->below<Animator>(Hidden::Include); animator && animator->hasState("Run"))
        animator->play("Run");
    Object* surroundings = StageObject ? UtilFunctions::FindChild(StageObject.get(), "Environment") : nullptr;
    EnvironmentScript* environment = surroundings ? surroundings->component<EnvironmentScript>() : nullptr;
    if (auto* effects = model->component<EffectController>(); effects && environment)
        effects->SetEnvironment(environment);
    if (const auto* body = model->component<CapsuleCollider>()) { // puts the hero's feet on the spot
        const Vector3 place = spot.localPosition();
        // The lower end of the capsule is centre.y - height / 2. With a centre at 0.9 and a height
        // of 2 it lies at -0.1, so the spot is raised by 0.1, and the model on it rises too.
        HeroSpot->transform().setLocalPosition({place.x, place.y - (body->centre.y - body->height / 2), place.z});
    }
}

void CriticalSummonScript::onFrame() {
    setShown(GotchaCamera, true);
    // Happens once: bRequestActiveStageObject blocks a second pass. Only now is show released from
    // its hold, so its time does not run while the model is loading.
    if (StageObject && bReady && bAnimReady && !bRequestActiveStageObject) {
        StageObject->show();
        bRequestActiveStageObject = true;
        if (show) show->hold = false;
    } else if (StageObject && StageObject->isShown()) {
        // The victory is tested before the buttons, so the order holds even if a skip passes both
        // moments in one frame. Without show, both come as soon as the stage is visible.
        if (!bVictoried && (!show || show->time() >= lastMoment)) ShowVictory();
        if (!isSeen && (!show || show->time() >= std::max(lastMoment, lastStar))) ShowButtons();
    }
}

static bool canBeRepeated(SUMMON_TYPE type) {
    using enum SUMMON_TYPE;
    // The range test relies on the five soul stone scrolls standing next to each other in the
    // enumeration.
    return type == NORMAL_SCROLL || type == RARE_SCROLL || type == CRYSTAL_SCROLL ||
           (type >= SOULSTONE_SCROLL_1 && type <= SOULSTONE_SCROLL_5);
}

// Whether there are no buttons for selling or summoning again: then a touch anywhere closes the screen.
bool CriticalSummonScript::IsOnlyGreeting() const { return isInTutorial || !canBeRepeated(summonType); }

// Each touch goes one step further. Before the stage is there, it only ends the wait for the card
// animation. After that, one touch jumps to lastMoment and, once the hero has greeted, the next to
// lastStar. When all is seen, a touch closes the screen, but only if there are no buttons and the
// touch is not hasty.
void CriticalSummonScript::OnSkip() {
    bAnimReady = true;
    if (!isSeen && show && bRequestActiveStageObject) show->skipTo(bVictoried ? lastStar : lastMoment);
    else if (isSeen && IsOnlyGreeting() && !Touches::isHasty()) Close();
}

// Called when the hero stops to greet the player. Works without a model, too, so that the player can always close the
// screen.
void CriticalSummonScript::ShowVictory() {
    bVictoried = true;
    if (Animator* animator = model ? model->below<Animator>() : nullptr) {
        if (auto* unit = model->component<PlayerController>()) unit->remove();
        if (guest) guest->Run(0); // the hero stops running
        else animator->play("Victory01");
        model->send("OnTalk");
    }
    // bVictoried lets this method run once, so a hero with 5 or more stars is announced a single
    // time.
    if (Info && Info->star_rate >= 5) BragChat::SendGotHero(Info, cameBy);
}

// Called when the hero, his name and his stars are shown. The buttons do not appear earlier, since an impatient touch
// could press one of them.
void CriticalSummonScript::ShowButtons() {
    isSeen = true;
    const bool canRepeat = !IsOnlyGreeting();
    setShown(ContinueDrawingScript, canRepeat);
    if (canRepeat)
        with(ContinueDrawingScript, [&](SummonCard_ContinueDrawing& again) {
            again.Initialize(summonType, nullptr, this);
            again.ButtonActive(true);
        });
    setShown(SellButton, canRepeat);
    setShown(SoulExtractButton, canRepeat);
}

// ---- The hero leaves ----

void CriticalSummonScript::SayFarewell(Farewell way) {
    // A second press is ignored while the first farewell is still being settled.
    if (Info && !isWorking) start(FarewellProcess(way));
}
Task<> CriticalSummonScript::FarewellProcess(Farewell way) {
    const During working(isWorking);
    if (co_await sayFarewell(way, Info) == Outcome::Kept) co_return;
    // Cleared by hand, because Close refuses to work while it is set, and During would reset it
    // only at the end of this coroutine.
    isWorking = false;
    Close();
}

void CriticalSummonScript::Close() {
    // The object must stay alive as long as a farewell or a repeated draw is waiting for its
    // answer.
    if (!isWorking && !(ContinueDrawingScript && ContinueDrawingScript->IsDrawing())) object().destroy();
}
// Sent here and not in Close, so the tutorial hears of it however the screen comes to its end.
void CriticalSummonScript::onDestroyed() { Tutorial::SendTutorialMessage("EVENT_SUMMON_HERO_BACK"); }

REGISTER(CriticalSummonScript, Component) {
    FIELDS(HeroSpot, NameLabel, StarGrid, Stars, StageObject, GotchaCamera, CardMesh, SellButton, SoulExtractButton,
           UiPanel, ContinueDrawingScript, element, trade, greeting, speech, signs, rankColors, fanfare, fanfares, show,
           lastMoment, lastStar, guest);
    // Initialize exists twice, so the version that can be called by name has to be picked by its
    // parameter.
    OVERLOAD(Initialize, void, const SummonedHeroes&);
    OPERATIONS(OnAnimationReady, OnSkip, OnSell, OnSoulExtract, Close);
}

} // namespace game
