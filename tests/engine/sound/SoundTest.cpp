/*
 * Checks sounds at two levels. The first tests run without starting the device: they move time
 * with World::frame and look at isPlaying or at the sounds a SoundCapture has noted. The device
 * tests let OpenAL write its output into a WAV file, or collect mixed samples in a SoundRecording,
 * and measure peaks in them. A recording advances with World::run, while the file grows in real
 * time and has to be polled. The test sounds are generated sine tones, so loudness, gaps and
 * clicks can be computed beforehand.
 */
#include "engine/sound/Sound.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <functional>
#include <numbers>
#include <thread>

#include "engine/base/Error.h"
#include "engine/base/Format.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Decoder.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundSource.h"
#include "engine/store/Content.h"
#include "engine/store/Files.h"

using namespace engine;

namespace {

// Copies the value as it lies in memory, so the WAV header is right only on a little-endian
// machine, as RIFF stores its numbers that way.
template <class T>
std::string bytesOf(T value) {
    return {reinterpret_cast<const char*>(&value), sizeof(T)};
}

// Returns a WAV file with a sine tone that loops without a jump.
std::string tone(int periods, int channels = 1, double phase = 0) {
    // A period has 100 samples, as 0.0628318531 is 2 pi / 100. At 44100 samples per second this
    // gives 441 Hz, and 441 periods last exactly one second. Whole periods let the end run into
    // the beginning smoothly.
    std::string samples;
    for (int i = 0; i < periods * 100; i++)
        for (int c = 0; c < channels; c++)
            samples += bytesOf(static_cast<int16_t>(12000 * std::sin(i * 0.0628318531 + phase)));
    // Bytes of one sample for all channels together: 2 for mono, 4 for stereo.
    auto width = static_cast<uint16_t>(channels * 2);
    std::string format = bytesOf(uint16_t(1)) + bytesOf(static_cast<uint16_t>(channels)) + bytesOf(44100u) +
                         bytesOf(44100u * width) + bytesOf(width) + bytesOf(uint16_t(16));
    // The size after RIFF leaves out the first 8 bytes: 4 for WAVE, 24 for the format chunk and 8
    // for the head of the data chunk make 36, plus the samples.
    return "RIFF" + bytesOf(static_cast<uint32_t>(36 + samples.size())) + "WAVEfmt " + bytesOf(16u) + format + "data" +
           bytesOf(static_cast<uint32_t>(samples.size())) + samples;
}

class SoundTest : public testing::Test {
protected:
    ~SoundTest() override { World::reset(); }
    // Makes a new object for each call, so several sources can play side by side. They belong to
    // the world and go with its reset.
    SoundSource& source(const Ref<SoundClip>& clip) {
        SoundSource& source = World::make("Source").add<SoundSource>();
        source.clip = clip;
        return source;
    }
    SoundClip oneSecond{"second", tone(441)};
};

} // namespace

TEST_F(SoundTest, SilentSoundsLastAsLongAsAudibleOnes) {
    SoundCapture heard;
    SoundSource& once = source(oneSecond);
    SoundSource& looping = source(oneSecond);
    looping.looping = true;
    // Sounds are expected to run on even when game time stands still.
    setTimeScale(0);
    once.Play();
    looping.Play();
    World::frame(0.9);
    EXPECT_TRUE(once.isPlaying());
    World::frame(0.2);
    EXPECT_FALSE(once.isPlaying());
    EXPECT_TRUE(looping.isPlaying());
    World::frame(10);
    // By now 11.1 s have passed, so the loop is 0.1 s into its twelfth round. After 0.5 s more it
    // is at 0.6 s and still plays; another 0.5 s takes it past the end.
    looping.looping = false;
    World::frame(0.5);
    EXPECT_TRUE(looping.isPlaying()) << "the current loop is played to its end";
    World::frame(0.5);
    EXPECT_FALSE(looping.isPlaying());

    Sound::playAt({1, 2, 3}, oneSecond, 0.5f);
    // Playing no clip must leave no trace: the count below stays at three.
    Sound::play(nullptr);
    ASSERT_EQ(heard.played.size(), 3u);
    EXPECT_EQ(heard.count("second"), 3);
    EXPECT_EQ(heard.played[2].position, (Vector3{1, 2, 3}));
    // The time scale was changed for the whole engine, so it is put back for the tests that
    // follow.
    setTimeScale(1);
}

TEST_F(SoundTest, StopsWhenTheClipComponentOrObjectIsGone) {
    // Held by a pointer of its own so that a case can destroy it. That case has to be the last
    // one, because the loop dereferences the pointer for each new source.
    auto unloaded = std::make_unique<SoundClip>("unloaded", tone(441));
    struct {
        const char* what;
        std::function<void(SoundSource&)> act;
    } cases[] = {
        {"stopped", [](SoundSource& s) { s.Stop(); }},
        {"another clip", [&](SoundSource& s) { s.clip = oneSecond; }},
        {"no clip", [](SoundSource& s) { s.clip = nullptr; }},
        {"hidden", [](SoundSource& s) { s.object().hide(); }},
        {"removed", [](SoundSource& s) { s.remove(); }},
        {"clip unloaded", [&](SoundSource&) { unloaded.reset(); }},
    };
    for (auto& c : cases) {
        SoundSource& playing = source(*unloaded);
        playing.Play();
        ASSERT_TRUE(playing.isPlaying());
        c.act(playing);
        EXPECT_FALSE(playing.isPlaying()) << c.what;
        World::frame(0.02);
    }
    SoundSource& none = source(nullptr);
    none.Play();
    EXPECT_FALSE(none.isPlaying());
}

TEST_F(SoundTest, LoadsWavAndOggAndRejectsBrokenFiles) {
    ContentFolder content(Files::dataFolder());
    std::string ogg = Files::read("tests/engine/sound/tone.ogg"), sounds = Files::dataFolder() + "/sounds/";
    struct {
        const char* name;
        // The WAV is cut at 30 bytes, inside its 36 bytes of RIFF head and format chunk, and the
        // Ogg file after 100 bytes. All four are stored as .wav, whatever they contain.
        std::string bytes;
    } broken[] = {{"text", "no sound"}, {"empty", ""}, {"wav", tone(1).substr(0, 30)}, {"ogg", ogg.substr(0, 100)}};
    for (auto& file : broken) {
        Files::write(sounds + file.name + ".wav", file.bytes);
        EXPECT_FALSE(content.load<SoundClip>(file.name)) << file.name;
    }

    Files::write(sounds + "tone.ogg", ogg);
    Ref<SoundClip> clip = content.load<SoundClip>("tone");
    ASSERT_TRUE(clip);
    EXPECT_FLOAT_EQ(clip->length(), 0.5f);
    auto decoder = Decoder::open(*clip->file());
    // Both buffers are longer than the sound, so the returned count shows where it ends. They
    // start out zeroed, which lets the comparison after the rewind cover them whole.
    std::vector<int16_t> samples(20000), again(20000);
    EXPECT_EQ(decoder->read(samples.data(), samples.size()), 11025u);
    EXPECT_NEAR(*std::max_element(samples.begin(), samples.end()), 16384, 1500) << "half of the full volume";
    decoder->rewind();
    EXPECT_EQ(decoder->read(again.data(), again.size()), 11025u);
    EXPECT_EQ(samples, again);
}

namespace {

// Uses a sound device that records its output into a file.
class SoundDeviceTest : public SoundTest {
protected:
    static void SetUpTestSuite() {
        // The path is still set if the suite is set up again in the same process, for example when
        // tests are repeated.
        if (!recording.empty()) return; // OpenAL reads its settings only once
        recording = Files::dataFolder() + "/recording.wav";
        std::string settings = Files::dataFolder() + "/device.conf";
        Files::write(settings,
                     "[general]\nchannels = stereo\nsample-type = int16\nfrequency = 44100\n"
                     "hrtf = false\n[wave]\nfile = " +
                         recording + "\n");
        // The variables must be set before the first Sound::start, which the constructor of each
        // test calls.
        setenv("ALSOFT_CONF", settings.c_str(), 1);
        setenv("ALSOFT_DRIVERS", "wave", 1);
    }
    SoundDeviceTest() { start(); }
    ~SoundDeviceTest() override { Sound::stop(); }
    // Begins an empty recording. The device is stopped before its file is removed, so that what
    // heard() returns afterwards comes from the new start alone.
    static void start() {
        Sound::stop();
        Files::remove(recording);
        Sound::start();
    }
    // Returns the samples that have been recorded so far, left and right in turn.
    static std::vector<int16_t> heard() {
        std::string file = Files::exists(recording) ? Files::read(recording) : "";
        // Without a data chunk find() returns the largest size_t; the minimum then puts the
        // beginning at the end of the file, which gives no samples. For files below 8 bytes the
        // subtraction wraps, and the next line discards them.
        size_t begin = std::min(file.find("data"), file.size() - 8) + 8;
        if (file.size() < 8) return {};
        // Keeps only complete pairs of left and right, since the file may be read while it is
        // being written: 10 bytes give 10 / 4 * 2 = 4 samples, and the last 2 bytes are left out.
        std::vector<int16_t> samples((file.size() - begin) / 4 * 2);
        std::memcpy(samples.data(), file.data() + begin, samples.size() * 2);
        return samples;
    }
    // Returns the highest absolute sample of one side, 0 for left and 1 for right. The start is
    // rounded down to a whole pair, so from = 7 with side 1 begins at 6 + 1 = 7. An empty range
    // gives 0.
    static float peak(const std::vector<int16_t>& samples, size_t side, size_t from = 0, size_t to = SIZE_MAX) {
        int highest = 0;
        for (size_t i = from / 2 * 2 + side; i < std::min(to, samples.size()); i += 2)
            highest = std::max(highest, std::abs(samples[i]));
        return static_cast<float>(highest);
    }
    // Reads the whole recording again every 5 ms until the condition holds. After 4000 tries, at
    // least 20 s, it marks the test as failed but still returns the samples, so the caller must
    // cope with a short recording.
    template <class F>
    static std::vector<int16_t> hearUntil(F&& enough) {
        for (int i = 0; i < 4000; i++) {
            auto samples = heard();
            if (enough(samples)) return samples;
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        ADD_FAILURE() << "the device has stopped recording";
        return heard();
    }

    static inline std::string recording;
};

} // namespace

TEST_F(SoundDeviceTest, RecordsTheSumOfTheChosenSoundsEvenBeyondTheRange) {
    float single = 0;
    for (const int sounds : {1, 12}) {
        // The filter picks clips by name, so the sound called "other" must not add to the peak.
        SoundRecording recording([](auto& clip) { return clip == "second"; });
        for (int i = 0; i < sounds; i++) Sound::play(oneSecond);
        SoundClip other("other", tone(441));
        Sound::play(other);
        World::run(50, 0.02);
        // 50 frames of 0.02 s are one second, which is 88200 samples in stereo.
        ASSERT_GT(recording.samples.size(), 88000u);
        const float peak = *std::ranges::max_element(recording.samples);
        // The pass with one sound has to come first, as it sets the measure for twelve. Twelve
        // tones with an amplitude of 12000 add up to 144000, far more than a 16-bit sample can
        // hold.
        if (sounds == 1) single = peak;
        EXPECT_NEAR(peak, single * static_cast<float>(sounds), 0.05f);
    }
    EXPECT_GT(single, 0.1f);
}

TEST_F(SoundDeviceTest, HearsFromTheMainCameraUnlessThereIsAListener) {
    const auto cameraAt = [](float x) -> Camera& {
        Object& object = World::make("Camera");
        object.setTag("MainCamera");
        object.transform().setPosition({x, 0, 0});
        return object.add<Camera>();
    };
    Ref<Camera> ofScene, ofScreen;
    Ref<SoundListener> listener;
    // The cases build on each other, so their order matters: each changes the scene the one before
    // has left. When the listener is destroyed, the camera at 80 is still there and counts again.
    struct {
        const char* what;
        std::function<void()> begins;
        float listenerX;
    } cases[] = {
        {"no camera", [] {}, 0},
        {"a scene", [&] { ofScene = cameraAt(40); }, 40},
        {"a screen with a place of its own covers it", [&] { ofScreen = cameraAt(80), ofScene->cover(); }, 80},
        {"a listener",
         [&] { (listener = World::make("Ears").add<SoundListener>())->transform().setPosition({20, 0, 0}); }, 20},
        {"the listener is gone", [&] { listener->object().destroy(); }, 80},
    };
    for (auto& c : cases) {
        c.begins();
        for (const bool onTheRight : {false, true}) {
            SoundRecording recording;
            // The sound is 2 to the side and 5 in front, about 5.4 away, so the two sides should
            // differ through direction, not through distance.
            Sound::playAt({c.listenerX + (onTheRight ? 2.0f : -2.0f), 0, 5}, oneSecond, 1, 10, 20);
            World::run(10, 0.02);
            float heard[2] = {};
            for (size_t i = 0; i < recording.samples.size(); i++)
                heard[i % 2] = std::max(heard[i % 2], std::abs(recording.samples[i]));
            EXPECT_GT(heard[onTheRight], heard[!onTheRight] * 1.2f) << c.what;
            // The far ear must still hear something: the sound is shifted to one side, not cut off
            // on the other.
            EXPECT_GT(heard[!onTheRight], heard[onTheRight] / 8) << c.what;
        }
    }
}

TEST_F(SoundDeviceTest, RestsWhileTheWindowIsMinimised) {
    for (const bool loops : {true, false}) {
        SoundRecording recording;
        // Lets 0.2 s pass, in which a change takes effect, and returns the highest sample of the next 0.2 s.
        const auto loudest = [&] {
            World::run(10, 0.02);
            const size_t from = recording.samples.size();
            World::run(10, 0.02);
            return *std::max_element(recording.samples.begin() + static_cast<std::ptrdiff_t>(from),
                                     recording.samples.end());
        };
        SoundSource& music = source(oneSecond);
        music.looping = loops;
        music.Play();
        EXPECT_GT(loudest(), 0.1f);
        World::setPaused(true);
        EXPECT_EQ(loudest(), 0);
        Sound::play(oneSecond); // a sound that starts while the window is minimised must be silent, too
        // Two more seconds pass, twice the length of the clip.
        World::run(100, 0.02);
        EXPECT_EQ(loudest(), 0);
        World::setPaused(false);
        const float after = loudest();
        EXPECT_GT(after, 0.1f);
        EXPECT_LT(after, 0.5f) << "the music alone";
        EXPECT_TRUE(music.isPlaying());
        World::run(20, 0.02);
        // The music rests during the pause. It has played 0.4 s before it and 0.4 s in loudest()
        // after it; with these 0.4 s it reaches 1.2 s, past the end of its one-second clip unless
        // it loops.
        EXPECT_EQ(music.isPlaying(), loops) << "its clip is over";
        music.Stop();
    }
}

TEST_F(SoundDeviceTest, GoesOnWithTheLoopsWhenADeviceAppears) {
    Sound::stop();
    // The file must go first, because a folder cannot be created under a name that is taken.
    Files::remove(recording);
    std::filesystem::create_directory(recording); // a folder instead of the file, so the device cannot open it
    Sound::start();
    SoundSource& music = source(oneSecond);
    SoundSource& stopped = source(oneSecond);
    music.looping = stopped.looping = true;
    music.Play();
    stopped.Play();
    Sound::play(oneSecond);
    // Gives the failed start some real time before the obstacle is removed; no frame of the world
    // is run here.
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    stopped.Stop();
    std::filesystem::remove(recording);
    const auto samples = hearUntil([](auto& all) { return all.size() > 20000 && peak(all, 0) > 5000; });
    EXPECT_LT(peak(samples, 0), 15000) << "only one of the three";
}

TEST_F(SoundDeviceTest, TurnsDownWhatTheDeviceCannotPlay) {
    // Starts the recording afresh, so the share of cut samples is counted over this sound alone.
    start();
    for (int i = 0; i < 12; i++) Sound::play(oneSecond);
    const auto samples = hearUntil([](auto& all) { return all.size() > 40000 && peak(all, 0) > 20000; });
    // Counts samples at the very limit of 16 bits. Twelve loud tones exceed it many times over, so
    // without turning down a large part of each wave would lie there. The absolute value is an
    // int, so -32768 is no problem.
    const auto cut = std::ranges::count_if(samples, [](int16_t sample) { return std::abs(sample) >= 32766; });
    EXPECT_LT(static_cast<size_t>(cut), samples.size() / 10) << "the tops of the waves are not cut off";
}

TEST_F(SoundDeviceTest, VolumeDependsOnFieldsAndDistance) {
    SoundClip stereo("stereo", tone(441, 2));
    World::make("Camera").add<SoundListener>().transform().setPosition({100, 0, 0});
    // The listener is at x = 100, so the last coordinate is the distance. Between 10 and 20 the
    // volume falls in a straight line: at 15 it is (20 - 15) / (20 - 10) = 0.5. The flat source is
    // 99 off on one axis and must not be affected.
    struct {
        const char* what;
        SoundClip& clip;
        float volume;
        bool positioned;
        Vector3 place;
        float heard;
    } cases[] = {
        {"flat", oneSecond, 1, false, {0, 0, 99}, 1},
        {"flat at half volume", oneSecond, 0.5f, false, {}, 0.5f},
        {"near", oneSecond, 1, true, {100, 0, 10}, 1},
        {"half way to silence", oneSecond, 1, true, {100, 0, 15}, 0.5f},
        {"half way in stereo", stereo, 1, true, {100, 0, 15}, 0.5f},
        {"out of earshot", oneSecond, 1, true, {100, 0, 21}, 0},
    };
    float full = 0;
    for (auto& c : cases) {
        start();
        SoundSource& source = this->source(c.clip);
        source.volume = c.volume;
        source.positioned = c.positioned;
        source.minimumDistance = 10;
        source.maximumDistance = 20;
        source.transform().setPosition(c.place);
        source.Play();
        auto samples = hearUntil(
            [&](auto& all) { return all.size() > 5000 && (c.heard == 0 || peak(all, 0, 0, all.size() - 2000) > 100); });
        // The first case sets the full volume by which the others are divided, so it has to stay
        // at the top.
        if (full == 0) full = peak(samples, 0);
        EXPECT_GT(full, 5000);
        EXPECT_NEAR(peak(samples, 0) / full, c.heard, 0.05) << c.what;
        EXPECT_NEAR(peak(samples, 1) / full, c.heard, 0.05) << c.what;
    }
    start();
    Sound::playAt({105, 0, 0}, oneSecond, 1, 10, 20);
    auto samples = hearUntil([](auto& all) { return peak(all, 1) > 1000; });
    EXPECT_LT(peak(samples, 0), peak(samples, 1) / 4) << "it comes from the right";
}

TEST_F(SoundDeviceTest, BeginsALoopWithoutAClick) {
    SoundRecording recording;
    SoundClip rings("rings", tone(441, 1, std::numbers::pi / 2)); // its first sample is its loudest
    SoundSource& music = source(rings);
    music.looping = true;
    World::frame(0.02); // records silence first
    music.Play();
    World::run(10, 0.02);
    float step = 0;
    for (size_t i = 2; i < recording.samples.size(); i++)
        step = std::max(step, std::abs(recording.samples[i] - recording.samples[i - 2]));
    EXPECT_GT(step, 0.005f);
    // Within the tone, neighbouring samples differ by at most about 0.063 of its peak, whereas a
    // sudden start would jump by the whole peak. The lower bound above shows that a tone was
    // recorded at all.
    EXPECT_LT(step, 0.03f);
}

TEST_F(SoundDeviceTest, LoopsWithoutGapsAndAppliesNewVolumeAtOnce) {
    SoundClip brief("brief", tone(7)); // 16 ms
    SoundSource& source = this->source(brief);
    source.looping = true;
    source.Play();
    auto before = hearUntil(
        [](auto& all) { return all.size() > 30000 && peak(all, 0, all.size() - 20000, all.size() - 19000) > 100; });
    // 200 samples are 100 pairs, one full period of the tone, so each window must contain a peak.
    for (size_t at = before.size() - 19000; at + 200 < before.size(); at += 200)
        ASSERT_GT(peak(before, 0, at, at + 200), 5000) << "no gap between loops";

    source.volume = 0.25f;
    World::frame(0.02);
    auto after = hearUntil([](auto& all) { return peak(all, 0, all.size() - 1000) < 2500; });
    EXPECT_NEAR(peak(after, 0, after.size() - 1000), peak(before, 0) / 4, 300);
    // 44100 samples are half a second of stereo sound.
    EXPECT_LT(after.size() - before.size(), 44100u) << "before the buffered samples have ended";
    source.Stop();
    // The assertion is in hearUntil, which fails the test if silence never comes.
    hearUntil([](auto& all) { return peak(all, 0, all.size() - 1000) < 100; });
}
