#include "engine/sound/Speakers.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <unordered_map>
#include <utility>

#include "engine/base/Log.h"
#include "engine/sound/Decoder.h"

namespace engine {
namespace {

constexpr auto updateInterval = std::chrono::milliseconds(50); // between two updates of the buffers
constexpr auto searchInterval = std::chrono::milliseconds(2000); // between two searches for a device
constexpr int bufferCount = 4;
constexpr int buffersPerSecond = 5; // with four buffers, 0.8 s are decoded ahead
constexpr float headroom = 0.81f; // volume of the mix, so that many sounds together are not too loud for the device

// One playing sound: decodes into buffers and queues them on the device.
class Voice {
public:
    Voice(std::shared_ptr<const std::string> from, const Hearing& hearing)
        : waits(hearing.waits),
          file(std::move(from)),
          decoder(Decoder::open(*file)),
          mixesSides(hearing.positioned && decoder->channels == 2) {
        alGetError();
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR) return; // the device has no free source: this sound is skipped
        alGenBuffers(bufferCount, buffers);
        set(hearing);
        for (ALuint buffer : buffers) queue(buffer);
        alSourcePlay(source);
    }
    Voice(const Voice&) = delete;
    ~Voice() {
        if (!source) return;
        alDeleteSources(1, &source);
        alDeleteBuffers(bufferCount, buffers);
    }

    void set(const Hearing& hearing) {
        looping = hearing.looping;
        if (!source) return;
        alSourcef(source, AL_GAIN, std::clamp(hearing.volume, 0.0f, 1.0f));
        alSourcei(source, AL_SOURCE_RELATIVE, !hearing.positioned);
        alSourcef(source, AL_ROLLOFF_FACTOR, hearing.positioned ? 1 : 0);
        static const bool placesStereo = alIsExtensionPresent("AL_SOFT_source_spatialize");
        if (placesStereo) alSourcei(source, AL_SOURCE_SPATIALIZE_SOFT, hearing.positioned ? AL_TRUE : AL_AUTO_SOFT);
        Vector3 place = hearing.positioned ? hearing.position : Vector3();
        alSource3f(source, AL_POSITION, place.x, place.y, -place.z); // the device uses a right-handed system
        alSourcef(source, AL_REFERENCE_DISTANCE, std::max(hearing.minimumDistance, 0.0f));
        alSourcef(source, AL_MAX_DISTANCE, std::max(hearing.maximumDistance, 0.0f));
    }

    const bool waits;
    void rest(bool on) const {
        if (source) (on ? alSourcePause : alSourcePlay)(source);
    }

    bool feed() { // returns false when the sound has ended
        if (!source) return false;
        ALint heard = 0, state = 0;
        alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
        for (; heard > 0; heard--) {
            ALuint buffer = 0;
            alSourceUnqueueBuffers(source, 1, &buffer);
            queue(buffer);
        }
        ALint waiting = 0;
        alGetSourcei(source, AL_BUFFERS_QUEUED, &waiting);
        alGetSourcei(source, AL_SOURCE_STATE, &state);
        if (waiting > 0 && state != AL_PLAYING) alSourcePlay(source); // starts again after the buffers had run empty
        return waiting > 0;
    }

private:
    // Fades in the start of a looping clip: its first samples continue its last ones, and would click after silence.
    static void fadeIn(std::vector<int16_t>& samples, size_t count) {
        const size_t length = std::min(count, samples.size() / 4);
        for (size_t i = 0; i < length; i++)
            samples[i] = static_cast<int16_t>(samples[i] * static_cast<float>(i) / static_cast<float>(length));
    }
    void queue(ALuint buffer) {
        std::vector<int16_t> samples(static_cast<size_t>(decoder->rate / buffersPerSecond * decoder->channels));
        size_t count = decoder->read(samples.data(), samples.size());
        while (count < samples.size() && looping) { // fill the rest of the buffer from the start of the clip
            decoder->rewind();
            size_t more = decoder->read(samples.data() + count, samples.size() - count);
            if (more == 0) break;
            count += more;
        }
        if (count == 0) return;
        if (std::exchange(begins, false) && looping) fadeIn(samples, count);
        if (mixesSides) {
            count /= 2;
            for (size_t i = 0; i < count; i++)
                samples[i] = static_cast<int16_t>((samples[i * 2] + samples[i * 2 + 1]) / 2);
        }
        alBufferData(buffer, decoder->channels == 2 && !mixesSides ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     samples.data(), static_cast<ALsizei>(count * sizeof(int16_t)), decoder->rate);
        alSourceQueueBuffers(source, 1, &buffer);
    }

    std::shared_ptr<const std::string> file;
    std::unique_ptr<Decoder> decoder;
    // Positioned stereo is mixed to mono: newer versions of OpenAL play both channels at one point, twice as loud.
    const bool mixesSides;
    bool looping = false;
    bool begins = true;
    ALuint source = 0;
    ALuint buffers[bufferCount] = {};
};

void ignore(const char*, int, const char*, int, const char*, ...) {}

// Without a sound device, OpenAL and ALSA would write nine lines to the terminal; our log reports the missing device in
// one. The environment variable is set before there are other threads, which may read the environment at any time.
[[maybe_unused]] const int silencesOpenAl = setenv("ALSOFT_LOGLEVEL", "0", 0);
void silenceAlsa() {
    void* alsa = dlopen("libasound.so.2", RTLD_LAZY);
    const auto setHandler =
        alsa ? reinterpret_cast<int (*)(decltype(&ignore))>(dlsym(alsa, "snd_lib_error_set_handler")) : nullptr;
    if (setHandler) setHandler(ignore);
}

} // namespace

// A device with the sounds that play on it.
class Speakers::Output {
public:
    explicit Output(To to) : device(to == To::Device ? alcOpenDevice(nullptr) : openMemory()) {
        if (!device) return;
        // If the sum of the sounds is still too loud for the device, the limiter turns it down for that moment. A
        // recording has no limiter, so that tests can measure what is too loud.
        std::vector<ALCint> wishes = {ALC_OUTPUT_LIMITER_SOFT, to == To::Device};
        if (to == To::Memory)
            wishes.insert(wishes.end(), {ALC_FREQUENCY, rate, ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
                                         ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT});
        wishes.push_back(0);
        context = alcCreateContext(device, wishes.data());
        if (!context) return;
        alcMakeContextCurrent(context);
        alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
        alListenerf(AL_GAIN, headroom);
    }
    Output(const Output&) = delete;
    ~Output() {
        voices.clear();
        alcMakeContextCurrent(nullptr);
        if (context) alcDestroyContext(context);
        if (device) alcCloseDevice(device);
    }
    explicit operator bool() const { return context; }
    bool isSilent() const { return voices.empty(); }
    bool isConnected() const { // false after a headset was pulled out or the sound server has ended
        static const bool isKnown = alcIsExtensionPresent(device, "ALC_EXT_disconnect");
        ALCint connected = 1;
        if (isKnown) alcGetIntegerv(device, ALC_CONNECTED, 1, &connected);
        return connected != 0;
    }

    void setResting(bool on) {
        if (std::exchange(resting, on) == on) return;
        if (on) std::erase_if(voices, [](auto& voice) { return !voice.second->waits; });
        for (auto& [number, voice] : voices) voice->rest(on);
    }
    void follow(Order& order) {
        if (order.what == Order::What::Listen) {
            const Ears& ears = order.ears;
            float directions[] = {ears.forward.x, ears.forward.y, -ears.forward.z, ears.up.x, ears.up.y, -ears.up.z};
            alListener3f(AL_POSITION, ears.position.x, ears.position.y, -ears.position.z);
            alListenerfv(AL_ORIENTATION, directions);
        } else if (order.what == Order::What::Play) {
            if (resting && !order.hearing.waits) return;
            auto& voice = voices[order.voice] = std::make_unique<Voice>(std::move(order.file), order.hearing);
            if (resting) voice->rest(true);
        } else if (auto at = voices.find(order.voice); at != voices.end()) {
            if (order.what == Order::What::Stop) voices.erase(at);
            else at->second->set(order.hearing);
        }
    }
    void feed() {
        if (!resting) std::erase_if(voices, [](auto& voice) { return !voice.second->feed(); });
    }

    std::vector<float> mix(size_t count) {
        std::vector<float> samples(count * 2);
        static const auto render = memoryCall<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
        if (context && render) render(device, samples.data(), static_cast<ALCsizei>(count));
        return samples;
    }

private:
    template <class F>
    static F memoryCall(const char* name) {
        return alcIsExtensionPresent(nullptr, "ALC_SOFT_loopback")
                   ? reinterpret_cast<F>(alcGetProcAddress(nullptr, name))
                   : nullptr;
    }
    static ALCdevice* openMemory() {
        const auto open = memoryCall<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
        return open ? open(nullptr) : nullptr;
    }

    ALCdevice* device;
    ALCcontext* context = nullptr;
    bool resting = false;
    std::unordered_map<uint32_t, std::unique_ptr<Voice>> voices;
};

Speakers::Speakers(To to) {
    silenceAlsa();
    if (to == To::Memory) memory = std::make_unique<Output>(to);
    else thread = std::jthread([this](std::stop_token stop) { run(stop); });
}
Speakers::~Speakers() = default;

std::vector<float> Speakers::mix(size_t count) {
    memory->setResting(resting);
    for (Order& order : std::exchange(orders, {})) memory->follow(order);
    memory->feed();
    return memory->mix(count);
}

void Speakers::play(uint32_t voice, std::shared_ptr<const std::string> file, const Hearing& hearing) {
    give({Order::What::Play, voice, std::move(file), hearing, {}});
}
void Speakers::change(uint32_t voice, std::shared_ptr<const std::string> file, const Hearing& hearing) {
    give({Order::What::Change, voice, std::move(file), hearing, {}});
}
void Speakers::stop(uint32_t voice) { give({Order::What::Stop, voice, {}, {}, {}}); }
void Speakers::setResting(bool on) { resting = on; }
void Speakers::listen(const Ears& ears) { give({Order::What::Listen, 0, {}, {}, ears}); }

void Speakers::give(Order order) {
    {
        std::lock_guard guard(lock);
        orders.push_back(std::move(order));
    }
    wake.notify_one();
}

// Remembers looping sounds and the position of the listener, so that open() can pass them to a new sound device.
void Speakers::remember(const Order& order) {
    using What = Order::What;
    if (order.what == What::Listen) lasting[0] = order;
    else if (order.what == What::Stop || !order.hearing.looping) lasting.erase(order.voice);
    else lasting[order.voice] = {What::Play, order.voice, order.file, order.hearing, {}};
}

std::unique_ptr<Speakers::Output> Speakers::open() {
    auto output = std::make_unique<Output>(To::Device);
    if (!*output) return nullptr;
    output->setResting(resting);
    for (auto [voice, order] : lasting) output->follow(order);
    return output;
}

void Speakers::run(std::stop_token stop) {
    using Clock = std::chrono::steady_clock;
    std::unique_ptr<Output> output;
    Clock::time_point nextTry;
    bool isMissed = false;
    while (!stop.stop_requested()) {
        if (output && !output->isConnected()) output = nullptr;
        if (!output && Clock::now() >= nextTry) {
            output = open();
            nextTry = Clock::now() + searchInterval;
            if (!output && !isMissed) log::warning("No sound device found, sounds are silent until there is one");
            if (output && isMissed) log::info("A sound device was found");
            isMissed = !output;
        }
        std::vector<Order> taken;
        {
            std::unique_lock guard(lock);
            const bool isBusy = output && !output->isSilent();
            wake.wait_for(guard, stop, isBusy ? updateInterval : searchInterval, [this] { return !orders.empty(); });
            taken.swap(orders);
        }
        if (output) output->setResting(resting);
        for (Order& order : taken) {
            remember(order);
            if (output) output->follow(order);
        }
        if (output) output->feed();
    }
}

} // namespace engine
