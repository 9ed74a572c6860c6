#include "tools/figures/Stances.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <span>

#include "engine/base/Error.h"
#include "tools/figures/Moves.h"

using namespace engine;

namespace {

// How a figure stands ready to fight. Bones that the text leaves out stand as in the clip "Idle".
struct Stance {
    const char* name;
    float loop;   // seconds of a breath
    float sinks;  // how far the hips sink with each breath
    float bends;  // degrees by which the back bends with each breath
    const char* text;
};
const Stance stances[] = {
    {"guard", 2, 0.013f, 2, R"(
[Bip001]
  at   0: 0,0.445,0
  turn 0: 0,24,0
[Bip001 Spine1]
  turn 0: 8,-8,0
[Bip001 Head]
  turn 0: -7,-14,3
[Bip001 R UpperArm]
  turn 0: 30,0,24
[Bip001 R Forearm]
  turn 0: -52,10,0
[Bip001 R Hand]
  turn 0: 52,26,0
[Bip001 L UpperArm]
  turn 0: -40,0,-20
[Bip001 L Forearm]
  turn 0: -62,58,0
[Bip001 R Thigh]
  turn 0: 20,10,12
[Bip001 R Calf]
  turn 0: 12,0,-6
[Bip001 R Foot]
  turn 0: -24,0,0
[Bip001 L Thigh]
  turn 0: -36,-14,-12
[Bip001 L Calf]
  turn 0: 40,0,8
[Bip001 L Foot]
  turn 0: -8,0,0
)"},
    {"shoulder", 2, 0.010f, -3, R"(
[Bip001]
  at   0: 0,0.462,0
  turn 0: 0,-10,0
[Bip001 Spine1]
  turn 0: -4,4,0
[Bip001 Head]
  turn 0: 4,10,-6
[Bip001 R UpperArm]
  turn 0: -34,0,38
[Bip001 R Forearm]
  turn 0: -98,-16,0
[Bip001 R Hand]
  turn 0: 10,45,-180
[Bip001 L UpperArm]
  turn 0: 26,0,-46
[Bip001 L Forearm]
  turn 0: -78,72,0
[Bip001 R Thigh]
  turn 0: -4,16,14
[Bip001 R Calf]
  turn 0: 8,0,-8
[Bip001 L Thigh]
  turn 0: -4,-16,-16
[Bip001 L Calf]
  turn 0: 8,0,10
)"},
    {"staff", 2, 0.008f, -2, R"(
[Bip001]
  at   0: 0.015,0.47,0
  turn 0: 0,0,-3
[Bip001 Spine1]
  turn 0: -3,-4,5
[Bip001 Head]
  turn 0: 3,4,-6
[Bip001 R UpperArm]
  turn 0: -12,0,34
[Bip001 R Forearm]
  turn 0: -30,0,0
[Bip001 R Hand]
  turn 0: -27,47,-36
[Bip001 L UpperArm]
  turn 0: -14,0,-20
[Bip001 L Forearm]
  turn 0: -86,34,0
[Bip001 R Thigh]
  turn 0: 2,8,4
[Bip001 L Thigh]
  turn 0: -12,-10,-6
[Bip001 L Calf]
  turn 0: 14,0,4
)"},
    {"archer", 2, 0.012f, 3, R"(
[Bip001]
  at   0: 0,0.455,0
  turn 0: 0,34,0
[Bip001 Spine1]
  turn 0: 4,0,0
[Bip001 Head]
  turn 0: -3,-28,0
[Bip001 R UpperArm]
  turn 0: 14,0,44
[Bip001 R Forearm]
  turn 0: -104,-58,0
[Bip001 L UpperArm]
  turn 0: 8,0,-22
[Bip001 L Forearm]
  turn 0: -44,0,0
[Bip001 L Hand]
  turn 0: -50,-110,-10
[Bip001 R Thigh]
  turn 0: 8,30,14
[Bip001 R Calf]
  turn 0: 8,0,-8
[Bip001 L Thigh]
  turn 0: -16,-30,-14
[Bip001 L Calf]
  turn 0: 22,0,8
)"},
    {"crouch", 1.6f, 0.015f, 3, R"(
[Bip001]
  at   0: 0,0.375,0
  turn 0: 14,28,0
[Bip001 Spine1]
  turn 0: 22,-6,0
[Bip001 Head]
  turn 0: -30,-20,4
[Bip001 R UpperArm]
  turn 0: 46,0,42
[Bip001 R Forearm]
  turn 0: -66,0,0
[Bip001 R Hand]
  turn 0: 40,60,0
[Bip001 L UpperArm]
  turn 0: -54,0,-30
[Bip001 L Forearm]
  turn 0: -54,20,0
[Bip001 R Thigh]
  turn 0: 2,20,18
[Bip001 R Calf]
  turn 0: 62,0,-8
[Bip001 R Foot]
  turn 0: -38,0,0
[Bip001 L Thigh]
  turn 0: -80,-16,-16
[Bip001 L Calf]
  turn 0: 74,0,8
[Bip001 L Foot]
  turn 0: -6,0,0
)"},
    {"brute", 2.4f, 0.020f, 4, R"(
[Bip001]
  at   0: 0,0.43,0
  turn 0: 10,12,0
[Bip001 Spine1]
  turn 0: 18,0,0
[Bip001 Head]
  turn 0: -24,-8,0
[Bip001 R UpperArm]
  turn 0: -14,0,42
[Bip001 R Forearm]
  turn 0: -34,0,0
[Bip001 R Hand]
  turn 0: 66,20,0
[Bip001 L UpperArm]
  turn 0: -28,0,-40
[Bip001 L Forearm]
  turn 0: -46,30,0
[Bip001 R Thigh]
  turn 0: -20,22,20
[Bip001 R Calf]
  turn 0: 30,0,-12
[Bip001 L Thigh]
  turn 0: -34,-22,-20
[Bip001 L Calf]
  turn 0: 38,0,12
)"},
    {"fists", 1, 0.015f, 2, R"(
[Bip001]
  at   0: 0,0.44,0
  turn 0: 0,30,0
[Bip001 Spine1]
  turn 0: 10,-6,0
[Bip001 Head]
  turn 0: -8,-20,0
[Bip001 R UpperArm]
  turn 0: -18,0,26
[Bip001 R Forearm]
  turn 0: -112,-18,0
[Bip001 L UpperArm]
  turn 0: -52,0,-18
[Bip001 L Forearm]
  turn 0: -76,26,0
[Bip001 R Thigh]
  turn 0: 20,16,14
[Bip001 R Calf]
  turn 0: 16,0,-6
[Bip001 L Thigh]
  turn 0: -38,-14,-12
[Bip001 L Calf]
  turn 0: 42,0,8
)"},
};

// An attack with one kind of weapon. The first and the last value of each track are placeholders: the values of the
// figure's stance replace them.
struct Strike {
    const char* name;
    float blow; // seconds until the weapon hits
    const char* text;
};
const Strike strikes[] = {
    {"sword", 0.38f, R"(
length=0.9
[Bip001]
  at   smooth 0: 0,0.46,0   0.28: 0,0.475,-0.05   0.4: 0,0.40,0.10   0.58: 0,0.405,0.10   0.9: 0,0.46,0
  turn smooth 0: 0,0,0   0.28: -6,34,0   0.4: 12,-30,0   0.58: 12,-34,0   0.9: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0   0.28: -10,22,0   0.4: 16,-22,0   0.58: 16,-26,0   0.9: 0,0,0
[Bip001 Head]
  turn smooth 0: 0,0,0   0.28: 4,-44,0   0.4: -14,38,0   0.58: -14,42,0   0.9: 0,0,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,0   0.28: -158,0,24   0.4: -58,0,-6   0.58: -34,0,-16   0.9: 0,0,0
[Bip001 R Forearm]
  turn smooth 0: 0,0,0   0.28: -66,0,0   0.4: -14,0,0   0.58: -16,0,0   0.9: 0,0,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0   0.28: -10,0,0   0.4: 44,0,0   0.58: 58,0,0   0.9: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,0   0.28: -53,-12,-26    0.4: 44,0,-38   0.58: 46,0,-38   0.9: 0,0,0
[Bip001 L Forearm]
  turn smooth 0: 0,0,0   0.28: -50,30,0   0.4: -42,0,0   0.9: 0,0,0
[Bip001 R Thigh]
  turn smooth 0: 0,0,0   0.28: 16,-20,8   0.4: 34,16,6   0.58: 34,18,6   0.9: 0,0,0
[Bip001 R Calf]
  turn smooth 0: 0,0,0   0.28: 16,0,0   0.4: 22,0,0   0.58: 22,0,0   0.9: 0,0,0
[Bip001 L Thigh]
  turn smooth 0: 0,0,0   0.28: -18,-20,-6   0.4: -58,22,-6   0.58: -58,24,-6   0.9: 0,0,0
[Bip001 L Calf]
  turn smooth 0: 0,0,0   0.28: 16,0,0   0.4: 48,0,0   0.58: 48,0,0   0.9: 0,0,0
[Cape1]
  turn smooth 0: 3,0,0   0.28: 0,-10,0   0.45: 36,12,0   0.7: 14,0,0   0.9: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0   0.35: -8,0,0   0.5: 30,0,0   0.9: 2,0,0
)"},
    {"axe", 0.55f, R"(
length=1.2
[Bip001]
  at   smooth 0: 0,0.46,0   0.46: 0,0.50,-0.07   0.55: 0,0.36,0.16   0.8: 0,0.36,0.16   1.2: 0,0.46,0
  turn smooth 0: 0,0,0   0.46: -10,12,0   0.55: 18,-10,0   0.8: 16,-10,0   1.2: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0   0.46: -18,4,0   0.55: 30,-6,0   0.8: 27,-6,0   1.2: 0,0,0
[Bip001 Head]
  turn smooth 0: 0,0,0   0.46: 16,-8,0   0.55: -36,8,0   0.8: -32,8,0   1.2: 0,0,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,0   0.36: -148,0,14   0.46: -156,0,14   0.55: -62,0,-8   0.8: -58,0,-8   1.2: 0,0,0
[Bip001 R Forearm]
  turn smooth 0: 0,0,0   0.36: -64,0,0   0.46: -70,0,0   0.55: -12,0,0   0.8: -12,0,0   1.2: 0,0,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0   0.46: 65,52,-150   0.55: 39,26,21   0.8: 39,26,21   1.2: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,0   0.36: -150,0,-4   0.46: -158,0,-4   0.55: -58,0,16   0.8: -54,0,16   1.2: 0,0,0
[Bip001 L Forearm]
  turn smooth 0: 0,0,0   0.36: -60,0,0   0.46: -66,0,0   0.55: -18,0,0   0.8: -18,0,0   1.2: 0,0,0
[Bip001 R Thigh]
  turn smooth 0: 0,0,0   0.36: 10,0,10   0.55: 34,10,10   0.8: 34,10,10   1.2: 0,0,0
[Bip001 R Calf]
  turn smooth 0: 0,0,0   0.36: 6,0,0   0.55: 24,0,0   0.8: 24,0,0   1.2: 0,0,0
[Bip001 L Thigh]
  turn smooth 0: 0,0,0   0.36: -34,0,-8   0.55: -76,-8,-14   0.8: -76,-8,-14   1.2: 0,0,0
[Bip001 L Calf]
  turn smooth 0: 0,0,0   0.36: 44,0,0   0.55: 66,0,6   0.8: 66,0,6   1.2: 0,0,0
[Cape1]
  turn smooth 0: 3,0,0   0.46: 0,0,0   0.6: 40,0,0   0.85: 18,0,0   1.2: 3,0,0
)"},
    {"spear", 0.34f, R"(
length=0.8
[Bip001]
  at   smooth 0: 0,0.46,0   0.24: 0,0.43,-0.08   0.34: 0,0.37,0.20   0.5: 0,0.37,0.20   0.8: 0,0.46,0
  turn smooth 0: 0,0,0   0.24: 4,40,0   0.34: 10,-28,0   0.5: 10,-28,0   0.8: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0   0.24: 2,10,0   0.34: 8,-14,0   0.5: 8,-14,0   0.8: 0,0,0
[Bip001 Head]
  turn smooth 0: 0,0,0   0.24: -4,-46,0   0.34: -14,38,0   0.5: -14,38,0   0.8: 0,0,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,0   0.24: 44,0,20   0.34: -66,0,6   0.5: -66,0,6   0.8: 0,0,0
[Bip001 R Forearm]
  turn smooth 0: 0,0,0   0.24: -100,0,0   0.34: -12,0,0   0.5: -12,0,0   0.8: 0,0,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0   0.24: 30,-38,-39   0.34: 48,58,84   0.5: 48,58,84   0.8: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,0   0.24: -50,0,-24   0.34: 30,0,-36   0.5: 30,0,-36   0.8: 0,0,0
[Bip001 L Forearm]
  turn smooth 0: 0,0,0   0.24: -60,50,0   0.34: -50,20,0   0.5: -50,20,0   0.8: 0,0,0
[Bip001 R Thigh]
  turn smooth 0: 0,0,0   0.24: 26,-20,10   0.34: 54,24,8   0.5: 54,24,8   0.8: 0,0,0
[Bip001 R Calf]
  turn smooth 0: 0,0,0   0.24: 20,0,0   0.34: 10,0,0   0.5: 10,0,0   0.8: 0,0,0
[Bip001 L Thigh]
  turn smooth 0: 0,0,0   0.24: -34,-30,-10   0.34: -84,26,-6   0.5: -84,26,-6   0.8: 0,0,0
[Bip001 L Calf]
  turn smooth 0: 0,0,0   0.24: 44,0,0   0.34: 70,0,0   0.5: 70,0,0   0.8: 0,0,0
[Cape1]
  turn smooth 0: 3,0,0   0.24: 0,-8,0   0.4: 38,6,0   0.58: 20,0,0   0.8: 3,0,0
)"},
    {"staff", 0.55f, R"(
length=1.1
[Bip001]
  at   smooth 0: 0,0.46,0   0.4: 0,0.43,0   0.55: 0,0.50,0   0.8: 0,0.49,0   1.1: 0,0.46,0
  turn smooth 0: 0,0,0   0.4: 0,0,0   0.55: 0,0,0   0.8: 0,0,0   1.1: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0   0.4: 16,0,0   0.55: -14,0,0   0.8: -12,0,0   1.1: 0,0,0
[Bip001 Head]
  turn smooth 0: 0,0,0   0.4: 14,0,0   0.55: -14,0,0   0.8: -10,0,0   1.1: 0,0,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,0   0.4: -20,0,-8   0.55: -132,0,22   0.8: -138,0,24   1.1: 0,0,0
[Bip001 R Forearm]
  turn smooth 0: 0,0,0   0.4: -92,0,0   0.55: -18,0,0   0.8: -16,0,0   1.1: 0,0,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0   0.4: -8,6,0   0.55: 62,0,0   0.8: 62,0,0   1.1: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,0   0.4: -30,0,8   0.55: -118,0,-34   0.8: -122,0,-38   1.1: 0,0,0
[Bip001 L Forearm]
  turn smooth 0: 0,0,0   0.4: -86,0,0   0.55: -20,0,0   0.8: -16,0,0   1.1: 0,0,0
[Bip001 R Thigh]
  turn smooth 0: 0,0,0   0.4: -18,0,8   0.55: 4,0,8   1.1: 0,0,0
[Bip001 R Calf]
  turn smooth 0: 0,0,0   0.4: 36,0,-3   0.55: 2,0,-3   1.1: 0,0,0
[Bip001 L Thigh]
  turn smooth 0: 0,0,0   0.4: -26,0,-8   0.55: -4,0,-8   1.1: 0,0,0
[Bip001 L Calf]
  turn smooth 0: 0,0,0   0.4: 42,0,4   0.55: 2,0,4   1.1: 0,0,0
[Cape1]
  turn smooth 0: 3,0,0   0.4: -4,0,0   0.6: 32,0,0   0.85: 26,0,0   1.1: 3,0,0
)"},
    {"bow", 0.5f, R"(
length=1
[Bip001]
  at   smooth 0: 0,0.46,0   0.24: 0,0.44,0.03   0.5: 0,0.415,-0.05   0.56: 0,0.44,-0.08   0.75: 0,0.45,-0.04   1: 0,0.46,0
  turn smooth 0: 0,0,0   0.24: 0,70,0   0.5: 0,84,0   0.56: 0,84,0   0.75: 0,80,0   1: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0   0.24: 6,0,-5   0.5: 0,4,9   0.56: 0,-6,-7   0.72: 0,0,-2   1: 0,0,0
[Bip001 Head]
  turn smooth 0: 0,0,0   0.24: 0,-68,0   0.5: 0,-80,-6   0.56: 0,-76,4   0.75: 0,-74,0   1: 0,0,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,0   0.2: -64,0,10   0.46: -12,0,92   0.5: -12,0,94   0.56: 10,0,104   0.75: 8,0,92   1: 0,0,0
[Bip001 R Forearm]
  turn smooth 0: 0,0,0   0.2: -70,-60,0   0.46: -142,-70,0   0.5: -142,-70,0   0.56: -24,-40,0   0.75: -34,-40,0   1: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,0   0.24: 0,0,-98   0.5: 0,0,-90   0.56: 0,0,-84   0.64: 0,0,-94   0.75: 0,0,-84   1: 0,0,0
[Bip001 L Forearm]
  turn smooth 0: 0,0,0   0.24: -6,0,0   0.75: -6,0,0   1: 0,0,0
[Bip001 L Hand]
  turn smooth 0: 0,0,0   0.24: 2,-91,4   0.75: 2,-91,4   1: 0,0,0
[Bip001 R Thigh]
  turn smooth 0: 0,0,0   0.3: 6,0,22   0.75: 6,0,20   1: 0,0,0
[Bip001 L Thigh]
  turn smooth 0: 0,0,0   0.3: -8,0,-26   0.75: -8,0,-24   1: 0,0,0
[Bip001 L Calf]
  turn smooth 0: 0,0,0   0.3: 10,0,8   0.75: 10,0,8   1: 0,0,0
)"},
};

// How figures with some stances cheer after a victory. All others jump with the weapon in the air.
struct Cheer {
    const char* name; // name of the stance
    const char* text;
};
constexpr const char* roar = R"(
length=1.8 loop
[Bip001]
  at   smooth 0: 0,0.45,0   0.35: 0,0.41,0   0.6: 0,0.47,0   1.3: 0,0.46,0   1.8: 0,0.45,0
  turn smooth 0: 0,8,0      0.35: 14,0,0     0.6: -8,0,0     0.9: -6,6,0     1.2: -6,-6,0   1.8: 0,8,0
[Bip001 Spine1]
  turn smooth 0: 4,0,0      0.35: 22,0,0     0.6: -20,0,0    1.3: -16,0,0    1.8: 4,0,0
[Bip001 Head]
  turn smooth 0: -6,-8,0    0.35: 10,0,0     0.6: -22,0,0    0.8: -22,10,0   1.0: -22,-10,0  1.3: -18,0,0  1.8: -6,-8,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,72     0.35: -10,0,62   0.6: 0,0,104    1.3: 0,0,98     1.8: 0,0,72
[Bip001 R Forearm]
  turn smooth 0: 0,0,88     0.35: -10,0,96   0.6: 0,0,56     1.3: 0,0,72     1.8: 0,0,88
[Bip001 L UpperArm]
  turn smooth 0: 0,0,-58    0.35: -30,0,-20  0.6: 0,0,-104   1.3: 0,0,-98    1.8: 0,0,-58
[Bip001 L Forearm]
  turn smooth 0: 0,0,-92    0.35: -70,0,-20  0.6: 0,0,-56    1.3: 0,0,-72    1.8: 0,0,-92
[Bip001 R Thigh]
  turn smooth 0: -8,10,18   0.35: -30,10,18  0.6: 2,10,20    1.8: -8,10,18
[Bip001 R Calf]
  turn smooth 0: 16,0,-12   0.35: 48,0,-8    0.6: 2,0,-14    1.8: 16,0,-12
[Bip001 L Thigh]
  turn smooth 0: -8,-10,-18  0.35: -30,-10,-18  0.6: 2,-10,-20  1.8: -8,-10,-18
[Bip001 L Calf]
  turn smooth 0: 16,0,12    0.35: 48,0,8     0.6: 2,0,14     1.8: 16,0,12
[Cape1]
  turn smooth 0: 4,0,0      0.5: -2,0,0      0.8: 30,0,0     1.8: 4,0,0
)";
const Cheer cheers[] = {
    {"shoulder", roar},
    {"brute", roar},
    {"staff", R"(
length=2.4 loop
[Bip001]
  at   smooth 0: 0.015,0.47,0  0.6: 0.02,0.455,0  1.2: 0,0.475,0  1.8: -0.01,0.46,0  2.4: 0.015,0.47,0
  turn smooth 0: 0,8,-3     1.2: 0,-8,3      2.4: 0,8,-3
[Bip001 Spine1]
  turn smooth 0: -6,0,5     1.2: -10,0,-4    2.4: -6,0,5
[Bip001 Head]
  turn smooth 0: -4,-6,-7   1.2: -10,6,7     2.4: -4,-6,-7
[Bip001 R UpperArm]
  turn smooth 0: -128,0,26  1.2: -146,0,20   2.4: -128,0,26
[Bip001 R Forearm]
  turn smooth 0: -28,0,0    1.2: -12,0,0     2.4: -28,0,0
[Bip001 R Hand]
  turn smooth 0: 62,0,-10   1.2: 66,0,10     2.4: 62,0,-10
[Bip001 L UpperArm]
  turn smooth 0: -36,0,-26  1.2: -48,0,-38   2.4: -36,0,-26
[Bip001 L Forearm]
  turn smooth 0: -96,30,0   1.2: -80,20,0    2.4: -96,30,0
[Bip001 R Thigh]
  turn smooth 0: 2,8,5      1.2: -4,8,3      2.4: 2,8,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     1.2: 8,0,-3      2.4: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,-8,-4   1.2: 0,-8,-6     2.4: -8,-8,-4
[Bip001 L Calf]
  turn smooth 0: 12,0,3     1.2: 2,0,3       2.4: 12,0,3
[Cape1]
  turn smooth 0: 4,0,3      1.2: 8,0,-3      2.4: 4,0,3
[Hair1]
  turn smooth 0: 3,0,5      1.2: 6,0,-5      2.4: 3,0,5
)"},
    {"archer", R"(
length=2 loop
[Bip001]
  at   smooth 0: 0,0.465,0  0.3: 0,0.43,0    0.55: 0,0.475,0  1.4: 0,0.47,0  2: 0,0.465,0
  turn smooth 0: 0,20,0     0.55: 0,28,-3    2: 0,20,0
[Bip001 Spine1]
  turn smooth 0: -3,0,0     0.3: 12,0,0      0.55: -10,0,4   2: -3,0,0
[Bip001 Head]
  turn smooth 0: -4,-18,5   0.3: 6,-18,0     0.55: -10,-24,8  1.4: -8,-20,-4  2: -4,-18,5
[Bip001 L UpperArm]
  turn smooth 0: -140,0,-50  0.3: -80,0,-60  0.55: -164,0,-46  1.4: -158,0,-46  2: -140,0,-50
[Bip001 L Forearm]
  turn smooth 0: -24,0,0    0.3: -70,0,0     0.55: -4,0,0    2: -24,0,0
[Bip001 L Hand]
  turn 0: 74,0,0
[Bip001 R UpperArm]
  turn smooth 0: 16,0,44    0.3: 10,0,36     0.55: 18,0,50   2: 16,0,44
[Bip001 R Forearm]
  turn 0: -104,-58,0
[Bip001 R Thigh]
  turn smooth 0: 4,20,12    0.3: -24,20,12   0.55: 6,20,14   2: 4,20,12
[Bip001 R Calf]
  turn smooth 0: 4,0,-6     0.3: 44,0,-6     0.55: 0,0,-8    2: 4,0,-6
[Bip001 L Thigh]
  turn smooth 0: -6,-24,-10  0.3: -34,-24,-10  0.55: -4,-24,-12  2: -6,-24,-10
[Bip001 L Calf]
  turn smooth 0: 8,0,6      0.3: 50,0,6      0.55: 2,0,8     2: 8,0,6
[Hair1]
  turn smooth 0: 2,0,0      0.3: -2,0,0      0.7: 26,0,0     1.2: 4,0,0  2: 2,0,0
)"},
};

template <class T, size_t N>
const T& named(const T (&list)[N], const std::string& name) {
    auto found = std::ranges::find_if(list, [&](const T& each) { return each.name == name; });
    if (found == std::end(list)) throw MissingKeyError("a recipe knows no \"" + name + "\"");
    return *found;
}

const char* strikeOf(const Recipe& recipe) {
    if (recipe.has("bow") || recipe.has("slingshot")) return "bow";
    if (recipe.has("staff") || recipe.has("wand")) return "staff";
    if (recipe.has("axe") || recipe.has("hammer") || recipe.has("club") || recipe.has("ladle")) return "axe";
    if (recipe.has("sword") || recipe.has("greatsword")) return "sword";
    return "spear"; // daggers and fists thrust like spears
}

// Stretches an attack to 0.9 seconds, with the hit after 0.38 seconds, as the rules of battles demand.
void fitToRules(Clip& clip, float blow) {
    constexpr float lands = 0.38f, ends = 0.9f;
    for (Clip::Track& track : clip.tracks)
        for (float& time : track.times)
            time = time <= blow ? time * lands / blow : lands + (time - blow) * (ends - lands) / (clip.length - blow);
    clip.length = ends;
}

Clip::Track* find(Clip& clip, const Clip::Track& like) {
    auto track = std::ranges::find_if(clip.tracks, [&](const Clip::Track& each) {
        return each.part == like.part && each.what == like.what;
    });
    return track == clip.tracks.end() ? nullptr : &*track;
}

void standIn(Clip& idle, const Stance& stance, const Clip& pose) {
    for (Clip::Track& track : idle.tracks)
        for (float& time : track.times) time *= stance.loop / idle.length;
    idle.length = stance.loop;
    for (const Clip::Track& still : pose.tracks) {
        auto value = still.values[0], deep = value;
        if (still.what == Clip::What::Place) deep[1] -= stance.sinks;
        if (still.part == "Bip001 Spine1") deep[0] += stance.bends;
        if (still.part == "Bip001 R UpperArm") deep[2] += 3;
        if (still.part == "Bip001 L UpperArm") deep[2] -= 3;
        Clip::Track* track = find(idle, still);
        if (!track) track = &idle.tracks.emplace_back(still);
        track->smooth = true;
        track->times = {0, stance.loop / 2, stance.loop};
        track->values = {value, deep, value};
    }
}

// Returns the same turn with angles close to those of `other`, for example 370 instead of 10 degrees after 350.
// Otherwise the clip would turn all the way back.
std::array<float, 4> nearTo(std::array<float, 4> turn, const std::array<float, 4>& other) {
    for (size_t i = 0; i < 3; i++) turn[i] += 360 * std::round((other[i] - turn[i]) / 360);
    return turn;
}

void beginAndEnd(Clip& clip, const Clip& pose, bool begins, bool ends) {
    for (const Clip::Track& still : pose.tracks) {
        Clip::Track* track = find(clip, still);
        if (!track) { // the clip leaves this bone out
            track = &clip.tracks.emplace_back(still);
            track->smooth = true;
            track->times = {0, clip.length};
            track->values = {{}, {}};
            if (begins && ends) track->values = {still.values[0], still.values[0]};
        }
        if (track->times.back() < clip.length) {
            track->times.push_back(clip.length);
            track->values.push_back(track->values.back());
        }
        const auto& values = track->values;
        const auto rest = [&](const auto& next) {
            return still.what == Clip::What::Turn ? nearTo(still.values[0], next) : still.values[0];
        };
        if (begins) track->values.front() = rest(values[1]);
        if (ends) track->values.back() = rest(values[values.size() - 2]);
    }
}

} // namespace

// Copies the tracks of `other` for bones that `clip` leaves out.
static void complete(Clip& clip, const Clip& other) {
    for (const Clip::Track& track : other.tracks) {
        if (find(clip, track)) continue;
        Clip::Track& own = clip.tracks.emplace_back(track);
        for (float& time : own.times) time *= clip.length / other.length;
    }
}

static bool isLeg(const Clip::Track& track) {
    return track.part == "Bip001" || track.part.ends_with("Thigh") || track.part.ends_with("Calf") ||
           track.part.ends_with("Foot");
}

// Returns the gesture for a sitting figure, such as "SitTalk": the arms come from the gesture, the legs from the clip
// "Sit".
static std::unique_ptr<Clip> seated(const Clip& gesture, const Clip& seat) {
    auto clip = std::make_unique<Clip>("Sit" + gesture.name(), "length=1 loop");
    clip->length = gesture.length;
    clip->tracks = gesture.tracks;
    std::erase_if(clip->tracks, isLeg);
    complete(*clip, seat);
    return clip;
}

static const char* textOf(std::string_view name) {
    for (const Move& each : std::span(moves, moveCount))
        if (each.name == name) return each.text;
    for (const Move& each : std::span(gestures, gestureCount))
        if (each.name == name) return each.text;
    throw MissingKeyError("there is no move \"" + std::string(name) + "\"");
}

static std::vector<std::unique_ptr<Clip>> gesturesOf() {
    constexpr const char* alsoSeated[] = {"Talk", "Think", "Laugh", "Clap", "Wave", "Warm", "Shrug"};
    std::vector<std::unique_ptr<Clip>> all;
    const Clip legs("legs", atEase);
    for (int i = 0; i < gestureCount; i++) {
        all.push_back(std::make_unique<Clip>(gestures[i].name, gestures[i].text));
        complete(*all.back(), legs);
    }
    const Clip seat("Sit", textOf("Sit"));
    for (const char* name : alsoSeated) {
        Clip gesture(name, textOf(name));
        all.push_back(seated(gesture, seat));
    }
    return all;
}

std::vector<std::unique_ptr<Clip>> movesOf(const Recipe& recipe) {
    if (recipe.has("slime")) {
        std::vector<std::unique_ptr<Clip>> all;
        for (int i = 0; i < slimeMoveCount; i++)
            all.push_back(std::make_unique<Clip>(slimeMoves[i].name, slimeMoves[i].text));
        for (int i = 0; i < moveCount; i++) // slimes stand as in "Idle" during all clips that they have no moves for
            if (std::ranges::none_of(all, [&](auto& clip) { return clip->name() == moves[i].name; }))
                all.push_back(std::make_unique<Clip>(moves[i].name, slimeMoves[0].text));
        const auto hop =
            std::ranges::find(std::span(slimeMoves, slimeMoveCount), std::string_view("Victory01"), &Move::name);
        for (auto& gesture : gesturesOf()) {
            const bool isGlad = gesture->name() == "Cheer" || gesture->name() == "Laugh" || gesture->name() == "Clap";
            all.push_back(std::make_unique<Clip>(gesture->name(), isGlad ? hop->text : slimeMoves[0].text));
        }
        return all;
    }
    const std::string idle = moves[0].text;
    Clip pose("pose", recipe.stance.empty() ? idle : named(stances, recipe.stance).text);
    if (!recipe.stance.empty()) { // adds the bones that the stance leaves out
        Clip rest("rest", idle);
        for (Clip::Track& track : rest.tracks)
            if (!find(pose, track)) pose.tracks.push_back(track);
    }

    const std::string kind = strikeOf(recipe);
    std::vector<std::unique_ptr<Clip>> all;
    for (int i = 0; i < moveCount; i++) {
        const std::string name = moves[i].name;
        // The strike of the weapon replaces "Attack" for all weapons, "Attack02" for bows and staffs, and "Attack03"
        // for all weapons except swords.
        const bool changed = name == "Attack" || (name.starts_with("Attack") && kind != "sword" &&
                                                  (name == "Attack03" || kind == "bow" || kind == "staff"));
        const Strike* strike = changed ? &named(strikes, kind) : nullptr;
        const char* text = strike ? strike->text : moves[i].text;
        if (name == "Victory01")
            for (const Cheer& cheer : cheers)
                if (recipe.stance == cheer.name) text = cheer.text;
        auto clip = std::make_unique<Clip>(name, text);
        if (strike) fitToRules(*clip, strike->blow);
        if (name == "Idle") {
            if (!recipe.stance.empty())
                standIn(*clip, named(stances, recipe.stance), Clip("pose", named(stances, recipe.stance).text));
        } else {
            const bool whole = name.starts_with("Attack") || name == "Cast" || name == "Hit";
            const bool begins = whole || name == "Fall" || name == "Die01", ends = whole || name == "StandUp";
            if (begins || ends) beginAndEnd(*clip, pose, begins, ends);
        }
        all.push_back(std::move(clip));
    }
    std::ranges::move(gesturesOf(), std::back_inserter(all));
    for (auto& clip : all)
        for (Clip::Track& track : clip->tracks) // longer legs carry the hips higher
            if (track.part == "Bip001" && track.what == Clip::What::Place)
                for (auto& value : track.values) value[1] *= recipe.legs;
    return all;
}
