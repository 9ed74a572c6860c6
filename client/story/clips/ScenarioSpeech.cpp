#include "client/story/clips/ScenarioSpeech.h"

#include <algorithm>
#include <cmath>

#include "client/assets/LoadFaceIcons.h"
#include "client/assets/UtilAssets.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/ObjectShake.h"
#include "client/presentation/SoundManager.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/story/clips/ScenarioEmoticonControllor.h"
#include "client/story/scenario/ScenarioPlayer.h"
#include "client/story/scenario/ScenarioStageCaption.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/input/Input.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

// ---- Loading ----

// Returns the name of the hero's portrait in this mood, or of his usual portrait if there is none in this mood.
std::string ScenarioSpeech::NameOfFace(const ScenarioPortrait& portrait, FACE_MOOD mood) {
    const std::string inMood = portrait.inMood(mood);
    return UtilFunctions::GetTextureLoader()->GetFace(inMood) ? inMood : portrait.hero;
}

Task<> ScenarioSpeech::LoadAsset() {
    if (IsNarration()) co_return;
    constexpr float patience = 3; // seconds; then the line is shown without a portrait
    const std::string key = "FACE_" + clip->SubValue01;
    Face = player->Find<Texture>(key);
    if (Face) co_return;
    const ScenarioPortrait portrait(clip->SubValue01);
    const std::string name = NameOfFace(portrait, portrait.mood);
    if (ScenarioActor* speaker =
            ScenarioActor::Find(player->Find<Object>("CHARACTER_" + clip->Identity), portrait.hero))
        speaker->Rehearse(portrait.mood);
    LoadFaceIcons& faces = *UtilFunctions::GetTextureLoader();
    faces.RequestHeroFace(name);
    const double latest = realTime() + patience;
    while (!(Face = faces.GetFace(name)) && !faces.IsCompleteLoadings() && realTime() < latest) co_await nextFrame();
    if (Face) player->Keep(key, Face);
    else log::error("[Scenario]There is no face {0}", name);
}

// ---- The box ----

bool ScenarioSpeech::IsSubtitle() const { return IsNarration() && equalsIgnoringCase(clip->SubValue01, "subtitle"); }

bool ScenarioSpeech::HasSameSpeaker(const Shared<ScenarioClipBase>& other) const {
    const auto* line = dynamic_cast<const ScenarioSpeech*>(other.get());
    return line && !line->IsSubtitle() && line->clip->Identity == clip->Identity;
}

// Places the box by the row's SubValue04: "L", "R" or "M" for the position, then perhaps the strength and the seconds
// of a shake, as in "L_3_0.4".
void ScenarioSpeech::PlaceBox() {
    Object* box = player->SpeechLabel ? player->SpeechLabel->object().parent() : nullptr;
    if (!box) return;
    const auto parts = split(clip->SubValue04, '_');
    const std::string place = upper(parts.front());
    const Ref<Object> anchor = place == "L"   ? player->SpeechAnchorL
                               : place == "R" ? player->SpeechAnchorR
                               : place == "M" ? player->SpeechAnchorM
                                              : nullptr;
    auto* shake = box->component<ObjectShake>();
    if (shake) shake->Stop(); // or it would move the box back to the last line's position
    box->setParent(anchor ? anchor.get() : player->SpeechWindow.get());
    box->transform().setLocalPosition({});
    if (shake && parts.size() > 2) shake->Shake({1, 1, 1}, toFloat(parts[1]), toFloat(parts[2]));
}

void ScenarioSpeech::OpenBox() {
    if (HasSameSpeaker(player->GetPrevClip(*this))) return;
    if (player->nextClickSound) SoundManager::Instance().PlaySound(player->nextClickSound, {}, 1, true);
    for (Tween* tween : tweensBelow(*player->SpeechWindow)) {
        tween->Reset();
        tween->PlayForward();
    }
}

Task<> ScenarioSpeech::CloseBox() {
    if (HasSameSpeaker(player->GetNextClip(*this))) co_return;
    co_await player->Rewind(player->SpeechWindow);
}

// ---- Emoticons beside the speaker's head ----

Ref<Object> ScenarioSpeech::ShowEmoticon() {
    const Ref<Object> speaker = player->Find<Object>("CHARACTER_" + clip->Identity);
    if (!speaker || clip->SubValue02.empty()) return nullptr;
    const auto find = [&](const std::string& name) -> Object* {
        for (auto& emoticon : player->emoticons)
            if (emoticon && equalsIgnoringCase(emoticon->name(), name)) return emoticon.get();
        return nullptr;
    };
    // SubValue02 is the name of an emoticon, or the key of a text for a speech bubble.
    const std::string words = "Text_Scenario_" + clip->SubValue02;
    Object* kind = find(clip->SubValue02);
    const bool isSaid = !kind && Localization::has(words);
    if (isSaid) kind = find("Bubble");
    if (!kind) return nullptr;
    const Object* neck = UtilFunctions::FindChild(speaker.get(), "Bip001 Neck", false);
    if (!neck) {
        log::info("{0} has not Bip001 Neck bone", clip->Identity);
        return nullptr;
    }
    Object& emoticon = clone(*kind);
    if (auto* controller = emoticon.component<ScenarioEmoticonControllor>()) {
        controller->SetSpeaker(*speaker);
        if (isSaid) controller->Say(words);
    }
    emoticon.show();
    const bool isRight = upper(clip->SubValue04) == "R";
    Vector3 beside = isRight ? Vector3{-0.3f, 0.25f, 0} : Vector3{0.3f, 0.25f, 0};
    const float size = std::min(speaker->transform().localScale().x, 1.0f); // smaller for somebody in the distance
    constexpr float head = 0.45f;
    Vector3 from = neck->transform().position();
    const auto* body = speaker->below<SkinRenderer>();
    float top = body ? body->bounds().high.y : from.y;
    if (top < from.y) { // a slime's neck bone is far above its body; the emoticon then stands over the body's middle
        for (const MeshRenderer* worn : speaker->allBelow<MeshRenderer>()) top = std::max(top, worn->bounds().high.y);
        from.y = top - head * size;
        beside.x = 0;
        for (const Object& picture : emoticon.children()) {
            const float middle = picture.transform().localPosition().x;
            beside.x = isRight ? -middle : middle;
            break;
        }
    }
    emoticon.transform().setPosition(from + beside * size);
    emoticon.transform().setLocalScale(emoticon.transform().localScale() * size);
    if (!isRight) emoticon.transform().setRotation(Quaternion::euler(0, 180, 0));
    return emoticon;
}

// ---- The speaker ----

// Lets the speaker talk. His portrait shows the same mood as his face, which a gesture may have changed.
ScenarioActor* ScenarioSpeech::BeginActing() {
    if (IsNarration()) return nullptr;
    const ScenarioPortrait portrait(clip->SubValue01);
    ScenarioActor* speaker = ScenarioActor::Find(player->Find<Object>("CHARACTER_" + clip->Identity), portrait.hero);
    if (!speaker) return nullptr;
    speaker->BeginLine(portrait.mood);
    if (speaker->Mood() != portrait.mood)
        Face = UtilFunctions::GetTextureLoader()->GetFace(NameOfFace(portrait, speaker->Mood()));
    return speaker;
}

// ---- The line ----

Label& ScenarioSpeech::ShowLabel() {
    const bool isNarration = IsNarration();
    setShown(player->SpeechPortrait, !isNarration);
    setShown(player->SpeechLabel, !isNarration);
    setShown(player->NarraitionLabel, isNarration);
    if (isNarration) {
        setShown(player->NarraitionSubtitleLabel, false);
    } else {
        if (player->SpeechPortrait)
            for (auto* picture : player->SpeechPortrait->object().allBelow<TextureWidget>(Hidden::Include))
                picture->texture = Face;
        const std::string& face = clip->SubValue01;
        setText(player->SpeechHeroName, localized("Text_CharacterName_" + face.substr(0, face.find('_'))));
        setShown(player->captionScript, false); // a caption may still be fading where the box appears
    }
    return isNarration ? *player->NarraitionLabel : *player->SpeechLabel;
}

Task<> ScenarioSpeech::Type(Ref<Label> label) {
    constexpr float slowest = 0.05f, longest = 1.2f; // maximum seconds for a letter, and for a whole line
    const int length = static_cast<int>(label->layout().shown().size());
    const float step = std::min(slowest / ParseNumber(clip->SubValue05, 1), longest / static_cast<float>(length));
    float gathered = step;
    for (int shown = 0; shown < length;) {
        for (; gathered >= step && shown < length; gathered -= step) label->typed = ++shown;
        if (WaitsForTouch() && Input::pointerWentDown()) {
            // The touch completes the line. If only a few letters were missing, it also closes the line, or it would
            // seem to have no effect. If more were missing, the player may not have read them yet.
            constexpr int fewLetters = 3;
            label->typed = -1;
            isRead = length - shown <= fewLetters;
            player->lineTouchFrame = frameNumber();
            co_await nextFrame(); // so that HoldUntilTouched does not see this touch
            co_return;
        }
        gathered += frameTime();
        co_await nextFrame();
    }
    label->typed = -1;
}

Task<> ScenarioSpeech::HoldUntilTouched() {
    // Minimum seconds for which a complete line stays: `shortest` if the player touches the screen, `fast` if he holds
    // the pointer down.
    constexpr float shortest = 0.3f, fast = 0.5f;
    const Ref<Object> cursor = player->TouchCursor;
    setShown(cursor, true);
    const Guard hidden([cursor] { setShown(cursor, false); }); // hides the cursor even if the player skips the scene
    const double since = realTime();
    bool isTouched = isRead;
    while (true) {
        isTouched = isTouched || Input::pointerWentDown();
        const double seen = realTime() - since;
        if ((isTouched && seen >= shortest) || (player->IsFastMode() && seen >= fast)) break;
        co_await nextFrame();
    }
    player->lineTouchFrame = frameNumber();
}

Task<> ScenarioSpeech::ScenarioProcess() {
    if (IsSubtitle()) {
        co_await PlayNarraitionSubtitle();
        co_return;
    }
    setShown(player->SpeechWindow, true);
    PlaceBox();
    const Ref<Object> emoticon = ShowEmoticon();
    const Ref<ScenarioActor> speaker = BeginActing();
    Label& label = ShowLabel();
    label.text = localized("Text_Scenario_" + clip->SubValue03);
    label.typed = 0;
    OpenBox();
    player->isLineOpen = WaitsForTouch();
    co_await Type(label);
    if (speaker) speaker->EndTyping();
    if (WaitsForTouch()) co_await HoldUntilTouched();
    else if (clip->Time > 0) co_await seconds(clip->Time);
    player->isLineOpen = false;
    // An emoticon disappears with a line that the player closes. After a timed line, the emoticon fades out by itself.
    if (emoticon && WaitsForTouch()) emoticon->destroy();
    co_await CloseBox();
}

// ---- Subtitles ----

static std::string withNickname(const std::string& text) {
    const UserDataManager* player = UserDataManager::Instance.get();
    return replaced(text, "{UserNickName}", player && player->userinfo ? player->userinfo->username : "");
}

Task<> ScenarioSpeech::PlayNarraitionSubtitle() {
    setShown(player->SpeechWindow, false);
    const Ref<Label> label = player->NarraitionSubtitleLabel;
    if (!label) co_return;
    label->object().show();
    // Over a scene, the subtitle stands where the speech box would be. Over a black screen it stands in the middle.
    const bool isDark = player->Screen && player->Screen->color.a > 0.9f;
    if (auto* ties = label->object().component<Anchors>()) ties->setEnabled(!isDark);
    if (isDark) label->transform().setLocalPosition({});
    label->text = withNickname(localized("Text_Scenario_" + clip->SubValue03));
    const float length = player->narraitionFadeSpeed;
    label->color.a = 0;
    const Ref<Font> font = label->font;
    const float size = label->size;
    const Guard restored([label, font, size] { // runs even if the player skips the scene
        if (!label) return;
        label->font = font;
        label->size = size;
    });
    for (auto& other : player->scenarioNarraitionFonts)
        if (other && !clip->SubValue04.empty() && equalsIgnoringCase(other->name(), clip->SubValue04)) {
            label->font = other;
            break;
        }
    if (!clip->SubValue05.empty()) label->size = static_cast<float>(toInt(clip->SubValue05));

    for (float t = 0; t <= length; t += frameTime()) {
        label->color.a = length > 0 ? clamp01(t / length) : 1;
        co_await nextFrame();
    }
    label->color.a = 1;
    player->EndHurry(); // a touch that has sped up the fade does not shorten the time to read
    co_await WaitTimeAndTouchCheck(clip->Time);
    for (float t = 0; t <= length; t += frameTime()) {
        label->color.a = length > 0 ? 1 - clamp01(t / length) : 0;
        co_await nextFrame();
    }
    label->object().hide();
    co_await nextFrame();
}

static const ScenarioClipKind<ScenarioSpeech> speech(CScenarioClipData::SCENE_FUNC::Speech);
static const ScenarioClipKind<ScenarioSpeech> narration(CScenarioClipData::SCENE_FUNC::Narraition);

} // namespace game
