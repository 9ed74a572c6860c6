#include "tools/picture/Sounds.h"

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <optional>

#include "engine/sound/Sound.h"
#include "engine/store/Files.h"

using namespace engine;

namespace picture {

static std::optional<SoundRecording> recording;
static std::optional<SoundCapture> capture;
static size_t skipped = 0; // samples that were recorded before beginSound()

void listen(const Wish& wish) {
    if (wish.sound.empty()) return;
    capture.emplace();
    recording.emplace([heard = wish.heard](const std::string& clip) {
        return heard.empty() ||
               std::ranges::any_of(heard, [&](auto& word) { return clip.find(word) != std::string::npos; });
    });
}

void beginSound() {
    if (recording) skipped = recording->samples.size();
    if (capture) capture->played.clear();
}

void writeSound(const std::string& file) { // writes a WAV file with 32-bit floats, which don't clip
    if (!recording) return;
    auto number = [](auto value) { return std::string(reinterpret_cast<const char*>(&value), sizeof(value)); };
    const auto size = static_cast<uint32_t>((recording->samples.size() - skipped) * 4);
    constexpr uint32_t rate = SoundRecording::rate;
    std::string bytes = "RIFF" + number(size + 36) + "WAVEfmt " + number(16u) + number(uint16_t(3)) +
                        number(uint16_t(2)) + number(rate) + number(rate * 8) + number(uint16_t(8)) +
                        number(uint16_t(32)) + "data" + number(size);
    bytes.append(reinterpret_cast<const char*>(recording->samples.data() + skipped), size);
    Files::write(file, bytes);
    recording.reset();
}

void printSounds() {
    if (!capture) return;
    std::map<std::string, int> counts;
    for (auto& sound : capture->played) counts[sound.clip]++;
    std::vector<std::pair<std::string, int>> most(counts.begin(), counts.end());
    std::ranges::stable_sort(most, std::greater(), &std::pair<std::string, int>::second);
    std::printf("%zu sounds from %zu files\n", capture->played.size(), most.size());
    for (size_t i = 0; i < std::min<size_t>(most.size(), 10); i++)
        std::printf("%4d %4.1f %%  %s\n", most[i].second,
                    100.0 * most[i].second / static_cast<double>(capture->played.size()), most[i].first.c_str());
    capture.reset();
}

} // namespace picture
