// Warnings and side panels.
#include <algorithm>
#include <cmath>
#include <utility>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/Units.h"
#include "client/battle_ui/hud/UIBattleHUD.h"
#include "client/battle_ui/way/BattleZoneProgressScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Waves.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/RepeatedBattle.h"
#include "client/ui/NameLabel.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Material.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UIRoot.h"

namespace game {

// ---- Where an attack will strike ----

// Undoes the scale of the user interface, so that the size of the warning can be set in metres.
static void scaleToMetres(Object& warning) {
    Object* group = warning.parent();
    if (group && group->parent())
        group->transform().setLocalScale(Vector3::one() / group->parent()->transform().scale().x);
}

void UIBattleHUD::SetWarningMarker(Vector3 pos, float radius, float times) {
    if (!skillWarningMarker) return;
    skillWarningMarker->show();
    scaleToMetres(*skillWarningMarker);
    skillWarningMarker->transform().setPosition(pos + Vector3{0, 0.01f, 0});
    if (auto* ring = skillWarningMarker->component<ParticleSystem>()) {
        ring->startSize = 2 * radius;
        ring->play();
    }
    cancelCalls("HideWarningMarker");
    cancelCalls("CloseWarningMarker"); // a pending call for the previous warning would hide this one
    callLater("HideWarningMarker", times);
}

void UIBattleHUD::HideWarningMarker() {
    if (!skillWarningMarker) return;
    if (auto* ring = skillWarningMarker->component<ParticleSystem>()) ring->stop();
    cancelCalls("CloseWarningMarker");
    callLater("CloseWarningMarker", 0.5f);
}
void UIBattleHUD::CloseWarningMarker() { setShown(skillWarningMarker, false); }

void UIBattleHUD::SetWarningLine(Vector3 s, Vector3 e, float times) {
    if (!skillWarningLine) return;
    Object& line = *skillWarningLine;
    Transform& place = line.transform();
    const Vector3 way = e - s;
    scaleToMetres(line);
    const Vector3 outer = line.parent() ? line.parent()->transform().scale() : Vector3::one();
    line.show();
    place.setPosition(s + way * 0.5f + Vector3{0, 0.001f, 0});
    place.setLocalScale({skillWarningLine_OriginalScale.x, way.length() / outer.y, skillWarningLine_OriginalScale.z});
    place.setRotation(Quaternion::looking(way * -1) * Quaternion::euler({90, 0, 0}));
    if (auto* strip = line.component<ObjectRenderer>())
        if (Material* material = strip->ownMaterial()) {
            const Vector3 size = place.scale();
            material->setTextureScale("_MainTex", {material->textureScale("_MainTex").x, size.y / size.x});
        }
    // If the line is already visible, it only moves. Otherwise, it grows to its full width.
    if (isCallPending("HideWarningLine")) cancelCalls("HideWarningLine");
    else ScaleWarningLine(StartScaleXIn(line));
    cancelCalls("CloseWarningLine"); // a pending call for the previous warning would hide this one
    callLater("HideWarningLine", times);
}

void UIBattleHUD::HideWarningLine() {
    cancelCalls("HideWarningLine");
    if (!skillWarningLine) return;
    ScaleWarningLine(StartScaleXOut(skillWarningLine));
    callLater("CloseWarningLine", 0.5f);
}
void UIBattleHUD::ScaleWarningLine(Task<> scaling) {
    warningLineScaling.stop();
    warningLineScaling = start(std::move(scaling));
}
void UIBattleHUD::CloseWarningLine() { setShown(skillWarningLine, false); }

constexpr float scaleSpeed = 4; // widths per second by which a warning line grows or shrinks

static void setScaleX(Object& object, float x) {
    const Vector3 scale = object.transform().localScale();
    object.transform().setLocalScale({x, scale.y, scale.z});
}

Task<> UIBattleHUD::StartScaleXIn(Ref<Object> obj) {
    if (!obj) co_return;
    const float full = obj->transform().localScale().x;
    for (float share = 0; obj && share < 1; share += scaleSpeed * frameTime()) {
        setScaleX(*obj, full * share);
        co_await nextFrame();
    }
}

Task<> UIBattleHUD::StartScaleXOut(Ref<Object> obj) {
    if (!obj) co_return;
    const float full = obj->transform().localScale().x;
    for (float share = 0; obj && share < 1; share += scaleSpeed * frameTime()) {
        setScaleX(*obj, full * (1 - share));
        co_await nextFrame();
    }
    setShown(obj, false);
}

// ---- What the dragged hero will do where the finger is ----

void UIBattleHUD::ShowThinkBox(const char* key, Color color, const std::string& more) {
    if (!ThinkBox) return;
    ThinkBox->show();
    if (auto* word = ThinkBox->below<Label>(Hidden::Include)) {
        word->text = localized(key) + more;
        word->color = color;
    }
    UpdateThinkBox();
}

void UIBattleHUD::UpdateThinkBox() {
    if (!ThinkBox || !ThinkBox->isShown() || !uiCamera) return;
    // Places to try, in screen units from the finger. None is below the finger, where the hand hides the text.
    constexpr Vector2 places[] = {{0, 110}, {-130, 40}, {130, 40}};
    constexpr float half = 120, highest = 640, line = 40;
    const float unit = UIRoot::pixelsFor(object()), wide = static_cast<float>(Graphics::width());
    const auto inPicture = [&](Vector2 place) {
        const Vector2 point = Input::pointer() + place * unit;
        return Vector2{std::clamp(point.x, half * unit, wide - half * unit),
                       std::clamp(point.y, line * unit, highest * unit)};
    };
    const auto hidesSign = [&](Vector2 place) {
        const Vector2 point = inPicture(place);
        const Rect word{point.x - half * unit, point.y - line / 2 * unit, 2 * half * unit, line * unit};
        return std::ranges::any_of(characterBars, [&](auto& entry) {
            const Object* badge = entry.second.Badge.get();
            const auto* dial = badge && badge->isActive() ? badge->template below<Widget>() : nullptr;
            return dial && Touches::screenRect(*dial).meets(word);
        });
    };
    const Vector2* free = std::ranges::find_if_not(places, hidesSign);
    const Vector2 point = inPicture(free == std::end(places) ? places[0] : *free);
    ThinkBox->transform().setPosition(uiCamera->screenToWorld({point.x, point.y, 0}));
}

void UIBattleHUD::HideThinkBox() { setShown(ThinkBox, false); }

Vector3 UIBattleHUD::GetHPScreenPoint(const PlayerController& pc) const {
    const Camera* camera = Camera::main();
    if (!camera) return {};
    const float height = pc.RealHPBarHeight() * pc.transform().scale().y;
    const Vector3 point = camera->worldToScreen(pc.LandPosition() + Vector3::up() * height);
    const auto wide = static_cast<float>(Graphics::width()), high = static_cast<float>(Graphics::height());
    const float unit = UIRoot::pixelsFor(object());
    return {std::max(std::min(point.x, wide - 45 * unit), 45 * unit), std::clamp(point.y, 50 * unit, high - 70 * unit),
            0};
}

// ---- The boards that cover the scene ----

void UIBattleHUD::SetBlackBoard(bool fadeIn) {
    if (!BlackBoard) return;
    BlackBoard->show();
    if (auto* picture = BlackBoard->below<TextureWidget>(Hidden::Include)) {
        const Material* material = picture->material.get();
        log::info("[SetBlackBoard:{2}] {0}:{1}", material ? material->name() : "",
                  material && material->shader() ? material->shader()->name() : "", fadeIn);
        picture->redraw();
    }
    auto* tween = BlackBoard->below<Tween>(Hidden::Include);
    if (tween) {
        tween->gameTime = fadeIn;
        tween->transform().setLocalRotation(Quaternion::euler({0, 0, fadeIn ? 180.0f : 0.0f}));
        if (fadeIn) tween->PlayForward();
        else tween->PlayReverse();
    }
    if (!fadeIn) return;
    cancelCalls("HideBlackboard");
    callLater("HideBlackboard", 1);
}
void UIBattleHUD::HideBlackboard() { setShown(BlackBoard, false); }

void UIBattleHUD::PlayBlackBoard(bool bReverse) {
    if (!ResultBoardFront) return;
    ResultBoardFront->show();
    for (auto* tween : ResultBoardFront->all<Tween>()) {
        tween->setFactor(bReverse ? 1 : 0);
        if (bReverse) tween->PlayReverse();
        else tween->PlayForward();
    }
}

// ---- The golden cat ----

static void playAgain(Tween& tween) {
    tween.Reset();
    tween.PlayForward();
}

void UIBattleHUD::SetGoldencatCoin(int coin) {
    goldencat_Coins = coin;
    goldencat_UpdateT = 0;
    with(GoldencatCoinTween, playAgain);
}

// Lets the counter run up to the number of coins within a second, ever faster.
void UIBattleHUD::UpdateGoldencatCoin() {
    if (Battle::World() != WORLD_TYPE::GOLDENCAT || !GoldencatCoinLabel) return;
    const int missing = goldencat_Coins - goldencat_CurrentCoins;
    const auto step = static_cast<int>(std::nearbyint(goldencat_UpdateT * static_cast<float>(missing)));
    goldencat_CurrentCoins = std::min(goldencat_CurrentCoins + step, goldencat_Coins);
    GoldencatCoinLabel->text = std::to_string(goldencat_CurrentCoins);
    goldencat_UpdateT += frameTime();
}

void UIBattleHUD::SetGoldencatTimeWarn() {
    if (!GoldencatPlayTimeTween || GoldencatPlayTimeTween->isEnabled()) return;
    GoldencatPlayTimeTween->setEnabled(true);
    playAgain(*GoldencatPlayTimeTween);
}

void UIBattleHUD::OnAppearanceCat() {
    setShown(appreanceCatObject, true);
    callLater("TutorEventTimer_Cat", 1);
}
void UIBattleHUD::TutorEventTimer_Cat() {
    const Battle* battle = Battle::Current();
    const bool canCatchIt = battle && battle->IsPlaying() && !Battle::IsDecided() && !battle->KillTheCat;
    if (!isBattleRepeated() && canCatchIt) Tutorial::SendTutorialMessage("EVENT_GOLDENCAT_APPEAR");
}

// ---- Chests, names and zones ----

void UIBattleHUD::OpenBox(int totalCount) {
    if (!boxObject) return;
    boxObject->show();
    if (auto* label = boxObject->component<Label>()) label->text = std::to_string(totalCount);
}

void UIBattleHUD::ZonePanelArenaSetting() {
    if (!ArenaZone) return;
    ArenaZone->show();
    const auto* player = UserDataManager::Instance.get();
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    Label* label = nullptr;
    if (UtilFunctions::GetChildComponentByName(ArenaZone.get(), "MyName", label))
        setName(label, player && player->userinfo ? player->userinfo->username : "Player");
    if (!UtilFunctions::GetChildComponentByName(ArenaZone.get(), "TargetName", label)) return;
    if (entry && !entry->arenaOpponentName.empty()) {
        setName(label, entry->arenaOpponentName);
        return;
    }
    label->text = "TargetName Find fail";
    log::warning("UIBattleHUD : ZonePanelArenaSetting Func Wrning");
}

// Shows the icon of the current zone, and hides the icons of all other zones.
void UIBattleHUD::ExpressZone() {
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    if (zoneIcons.empty() || !entry) return;
    const auto& tables = GameDataTable::Instance();
    const int icons = static_cast<int>(zoneIcons.size());
    int total = Battle::Zone;
    while (total < icons &&
           !tables.GetWaveData(entry->TableWorld(), entry->Act, entry->Stage, total + 1, entry->difficult).empty())
        total++;
    for (int i = 0; i < icons; i++) setShown(zoneIcons[static_cast<size_t>(i)], i < total && i + 1 == Battle::Zone);
    log::info("Total zone: {0}", total);
}

void UIBattleHUD::ShowZoneProgress(int zone) {
    const EnterBattleInfo* entry = Battle::BATTLE_INFO();
    Object* strip = UtilFunctions::GetBattleZoneProgress();
    auto* progress = strip ? strip->component<BattleZoneProgressScript>() : nullptr;
    if (!entry || !progress) return;
    const int zones =
        GameDataTable::Instance().GetZoneCount(entry->TableWorld(), entry->Act, entry->Stage, entry->difficult);
    const auto next = GameDataTable::Instance().GetWaveData(entry->TableWorld(), entry->Act, entry->Stage, zone + 2,
                                                            entry->difficult);
    if (!next.empty()) progress->folder = next.front()->SceneName.substr(0, next.front()->SceneName.find('/'));
    progress->startZone = zone;
    progress->zoneBarIndex = zones == 3 ? 1 : 0;
    Object* face = strip->find("Face");
    for (const auto& hero : characters)
        if (const PlayerController* unit = unitOf(hero.get()); unit && unit->Leader && face)
            setTexture(face->component<TextureWidget>(), AssetBundleManager::GetIcon(unit->characterInfo->face_path));
    strip->show();
}

} // namespace game
