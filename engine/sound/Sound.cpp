#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/core/Application.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Playback.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/Speakers.h"

namespace engine {

struct Recorder {
    static bool hears(const std::string& clip);
    static void record(); // adds the sound of this frame to the recording
};

namespace {

// A playing sound. Its end follows from the real-time clock, so it is the same without a sound device.
struct Playing {
    uint32_t voice;
    Ref<SoundClip> clip;
    Ref<SoundSource> source; // null: started by Sound::play() or Sound::playAt()
    Hearing hearing;
    double begun;
    double length;

    bool isCutShort() const { return !clip || (source && source->clip != clip); }
    bool isOver() const { return isCutShort() || (!hearing.looping && realTime() - begun >= length); }
};

std::unique_ptr<Speakers> speakers;
std::vector<Playing> playing;
std::vector<SoundListener*> listeners;
std::vector<SoundCapture*> captures;
SoundRecording* recording = nullptr; // if it is set, sounds are written to its memory instead of being played
std::optional<Ears> ears; // the listener's position that was last sent to the speakers
uint32_t lastVoice = 0;
double updated = 0; // real time of the last update

Hearing hearingOf(const SoundSource& source) {
    Vector3 place = source.positioned ? source.transform().position() : Vector3();
    return {source.volume, source.looping, source.positioned, place, source.minimumDistance, source.maximumDistance,
            true};
}

// Returns the component at whose position sounds are heard: a SoundListener, or the main camera. A screen with scenery
// of its own covers the main camera of the scene behind it, so covered cameras are skipped.
const Component* listener() {
    if (!listeners.empty()) return listeners.back();
    for (Object& object : objectsWithTag("MainCamera"))
        if (const Camera* camera = object.component<Camera>(); camera && camera->isEnabled() && !camera->isCovered())
            return camera;
    return Camera::main();
}

void listen() {
    Ears now;
    if (const Component* here = listener()) {
        const Transform& place = here->transform();
        now = {place.position(), place.forward(), place.up()};
    }
    if (ears == now) return;
    ears = now;
    speakers->listen(now);
}

uint32_t begin(const Ref<SoundClip>& clip, const Hearing& hearing, SoundSource* source) {
    if (!clip) return 0;
    playing.push_back({++lastVoice, clip, source, hearing, realTime(), clip->length()});
    PlayedSound played{clip->name(), hearing.volume, hearing.looping, hearing.positioned, hearing.position};
    for (SoundCapture* capture : captures) capture->played.push_back(played);
    if (speakers && Recorder::hears(clip->name())) {
        listen();
        speakers->play(lastVoice, clip->file(), hearing);
    }
    return lastVoice;
}

void end(uint32_t voice) {
    size_t ended = std::erase_if(playing, [&](const Playing& sound) { return sound.voice == voice; });
    if (ended > 0 && speakers) speakers->stop(voice);
}

// Called once a frame, after all objects have moved.
void update() {
    if (speakers) {
        speakers->setResting(Application::isPaused());
        listen();
    }
    const double passed = realTime() - std::exchange(updated, realTime());
    for (size_t i = playing.size(); i-- > 0;) {
        Playing& sound = playing[i];
        if (sound.hearing.waits && Application::isPaused()) sound.begun += passed;
        if (sound.isOver()) {
            if (sound.isCutShort() && speakers) speakers->stop(sound.voice); // other sounds end by themselves
            playing.erase(playing.begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }
        if (!sound.source) continue;
        // Moves `begun` to the start of the current loop: if looping is switched off later, the sound plays to the end
        // of its clip.
        if (sound.hearing.looping && sound.length > 0)
            sound.begun += std::floor((realTime() - sound.begun) / sound.length) * sound.length;
        Hearing now = hearingOf(*sound.source);
        if (now == sound.hearing) continue;
        sound.hearing = now;
        if (speakers) speakers->change(sound.voice, sound.clip->file(), now);
    }
    Recorder::record();
}

const bool takesPart = [] {
    World::addTurn(World::Turn::Layout, update); // this turn also runs while the application is paused
    World::addReset([] {
        while (!playing.empty()) end(playing.back().voice);
    });
    return true;
}();

} // namespace

void Sound::start() {
    if (!speakers) speakers = std::make_unique<Speakers>();
}
void Sound::stop() {
    speakers.reset();
    ears.reset();
}
void Sound::play(Ref<SoundClip> clip, float volume) { begin(clip, {.volume = volume}, nullptr); }
void Sound::playAt(Vector3 position, Ref<SoundClip> clip, float volume, float minimumDistance, float maximumDistance) {
    begin(clip, {volume, false, true, position, minimumDistance, maximumDistance}, nullptr);
}

// ---- What sources and listeners use ----

uint32_t Playback::play(SoundSource& source) { return begin(source.clip, hearingOf(source), &source); }
void Playback::stop(uint32_t voice) { end(voice); }
bool Playback::isPlaying(uint32_t voice) {
    auto at = std::ranges::find(playing, voice, &Playing::voice);
    return at != playing.end() && !at->isOver();
}
void Playback::listen(SoundListener& listener) { listeners.push_back(&listener); }
void Playback::forget(SoundListener& listener) { std::erase(listeners, &listener); }

// ---- For tests ----

SoundCapture::SoundCapture() { captures.push_back(this); }
SoundCapture::~SoundCapture() { std::erase(captures, this); }

SoundRecording::SoundRecording(std::function<bool(const std::string&)> isHeard) : isHeard(std::move(isHeard)) {
    Sound::stop();
    speakers = std::make_unique<Speakers>(Speakers::To::Memory);
    recording = this;
}
SoundRecording::~SoundRecording() {
    recording = nullptr;
    Sound::stop();
}
bool Recorder::hears(const std::string& clip) { return !recording || !recording->isHeard || recording->isHeard(clip); }
void Recorder::record() {
    if (!recording) return;
    recording->seconds += realFrameTime();
    const auto wanted = static_cast<size_t>(recording->seconds * SoundRecording::rate);
    const auto more = speakers->mix(wanted - recording->samples.size() / 2);
    recording->samples.insert(recording->samples.end(), more.begin(), more.end());
}

int SoundCapture::count(const std::string& clip) const {
    return static_cast<int>(std::ranges::count(played, clip, &PlayedSound::clip));
}

} // namespace engine
