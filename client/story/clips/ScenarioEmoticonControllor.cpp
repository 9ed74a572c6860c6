#include "client/story/clips/ScenarioEmoticonControllor.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/WorldText.h"
#include "engine/widgets/Localization.h"

namespace game {

void ScenarioEmoticonControllor::onStarted() {
    // On one side of the head, ScenarioSpeech turns the emoticon by 180 degrees, which mirrors the positions of its
    // parts. The parts themselves are turned back, so that they face the camera and stay in front of hats and hair.
    const float depth = transform().position().z;
    for (Object& part : object().children()) {
        Vector3 place = part.transform().position();
        place.z = depth - std::abs(place.z - depth);
        part.transform().setPosition(place);
        part.transform().setRotation({});
    }
    start(Live());
}

void ScenarioEmoticonControllor::SetSpeaker(Object& speaker) {
    for (auto& other : componentsOf<ScenarioEmoticonControllor>())
        if (other.speaker == &speaker) other.object().destroy(); // or the old emoticon would fade out behind this one
    this->speaker = speaker;
    hasSpeaker = true;
}

void ScenarioEmoticonControllor::Say(const std::string& key) {
    WorldText* words = object().below<WorldText>(Hidden::Include);
    auto* bubble = object().below<MeshRenderer>(Hidden::Include);
    if (!words || !bubble) return;
    words->text = localized(key);
    TextLayout layout;
    layout.set(words->text, {.font = Ref<Font>(Font::title()), .size = words->size, .overflow = TextOverflow::Free});
    Vector3 size = bubble->transform().localScale();
    size.x = layout.size().x + words->size * 2.2f;
    bubble->transform().setLocalScale(size);
}

void ScenarioEmoticonControllor::SetAlpha(float alpha) {
    for (auto* part : object().allBelow<ObjectRenderer>())
        if (Material* material = part->ownMaterial()) material->setColor(material->color().withAlpha(alpha));
    for (WorldText* words : object().allBelow<WorldText>()) words->color.a = alpha;
}

Task<> ScenarioEmoticonControllor::Live() {
    const float half = Time / 2;
    const Vector3 beside = speaker ? transform().position() - speaker->transform().position() : Vector3();
    for (float t = 0; t <= Time && (!hasSpeaker || (speaker && speaker->isActive())); t += frameTime()) {
        if (speaker) transform().setPosition(speaker->transform().position() + beside); // the speaker may walk
        if (t >= half) SetAlpha(1 - clamp01((t - half) / half));
        co_await nextFrame();
    }
    object().destroy();
}

REGISTER(ScenarioEmoticonControllor, Component) { FIELDS(Time); }

} // namespace game
