#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

// The playback parameters of a sound.
struct Hearing {
    float volume = 1;
    bool looping = false;
    bool positioned = false;
    Vector3 position;
    float minimumDistance = 1, maximumDistance = 20;
    bool waits = false; // pauses and continues with the application; other sounds end when it is paused
    bool operator==(const Hearing&) const = default;
};

struct Ears {
    Vector3 position;
    Vector3 forward = Vector3::forward(), up = Vector3::up();
    bool operator==(const Ears&) const = default;
};

// The sound device. Its own thread opens the device, decodes sounds and fills buffers, so a slow device does not delay
// frames and a long frame does not interrupt sounds. Without a device, calls are accepted and nothing is heard. When a
// device appears or returns, looping sounds start again.
class Speakers {
public:
    enum class To { Device, Memory };
    explicit Speakers(To to = To::Device);
    ~Speakers();

    void play(uint32_t voice, std::shared_ptr<const std::string> file, const Hearing& hearing);
    // Changes the parameters of a playing sound. Pass the same file as to play().
    void change(uint32_t voice, std::shared_ptr<const std::string> file, const Hearing& hearing);
    void stop(uint32_t voice);
    void listen(const Ears& ears);
    void setResting(bool on);

    // With To::Memory nothing is played: mix returns the next `count` samples per channel, left and right in turn.
    static constexpr int rate = 44100;
    std::vector<float> mix(size_t count);

private:
    class Output;
    struct Order {
        enum class What { Listen, Play, Change, Stop } what;
        uint32_t voice = 0; // number of the sound; 0 for What::Listen
        std::shared_ptr<const std::string> file;
        Hearing hearing;
        Ears ears;
    };
    void give(Order order);
    void run(std::stop_token stop);
    void remember(const Order& order);
    std::unique_ptr<Output> open(); // null without a device

    std::atomic<bool> resting = false;
    std::mutex lock;
    std::condition_variable_any wake;
    std::vector<Order> orders;
    // Orders to repeat when a new device is opened. The key is the order's voice. Used only by `thread`.
    std::map<uint32_t, Order> lasting;
    std::unique_ptr<Output> memory;
    std::jthread thread;
};

} // namespace engine
