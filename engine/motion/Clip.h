#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/core/Asset.h"
#include "engine/motion/MotionEvent.h"

namespace engine {

// A movement of an object and its children: position, rotation, scale and alpha over time. Clips are text files, or
// parts of a model file:
//
//     # The door closes.
//     length=0.6                        add "loop" for a clip that repeats
//     [Wings/Left]                      a child by path, or by name at any depth; [.] is the object itself
//       at     0: -6,0,0  0.6: 0,0,0
//       turn   smooth  0: 0,0,0  0.6: 0,0,90
//       scale  0: 1  0.6: 1.2
//       alpha  0: 0  0.2: 1             calls the operation setAlpha(float) of the child
//     0.6 OnClosed                      events: see MotionEvent
class Clip : public Asset {
public:
    static constexpr const char* kind = "clip";

    explicit Clip(std::string name) : Asset(std::move(name)) {}
    Clip(std::string name, std::string_view text); // throws FormatError

    enum class What : uint8_t { Place, Rotation /* quaternions */, Turn /* degrees about x, y, z */, Scale, Alpha };
    struct Track {
        std::string part;
        What what = What::Place;
        bool smooth = false;
        std::vector<float> times; // ascending
        std::vector<std::array<float, 4>> values;

        std::array<float, 4> at(float time) const;
    };

    float length = 1; // seconds
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<MotionEvent> events; // sorted by time

    void loadRest() override;

private:
    void readTrack(const TextLine& line, const std::string& part);
};

} // namespace engine
