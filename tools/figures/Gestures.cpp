// Clips of figures that do not fight. If a clip does not mention the legs, they move as in atEase, whatever stance the
// figure has in a fight.
#include "tools/figures/Moves.h"

const char* const atEase = R"(
length=2 loop
[Bip001]
  at smooth 0: 0,0.47,0   1: 0,0.46,0   2: 0,0.47,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)";

const Move gestures[] = {
    // ---- Clips that play between two gestures ----
    {"Hip", R"(
length=3.6 loop
[Bip001]
  at   smooth 0: 0.02,0.465,0   1.8: 0.02,0.455,0   3.6: 0.02,0.465,0
  turn 0: 0,-6,-4
[Bip001 Spine1]
  turn smooth 0: 0,4,6   1.8: 2,6,5   3.6: 0,4,6
[Bip001 Head]
  turn smooth 0: -2,2,-5   1.3: 0,5,-2   2.6: -3,0,-6   3.6: -2,2,-5
[Bip001 R UpperArm]
  turn smooth 0: 2,0,-2   1.9: 5,0,2   3.6: 2,0,-2
[Bip001 R Forearm]
  turn smooth 0: -22,10,0   1.9: -28,10,0   3.6: -22,10,0
[Bip001 L UpperArm]
  turn smooth 0: 26,0,-46   1.8: 26,0,-49   3.6: 26,0,-46
[Bip001 L Forearm]
  turn 0: -78,72,0
[Bip001 R Thigh]
  turn 0: 2,4,8
[Bip001 R Calf]
  turn 0: 0,0,-4
[Bip001 L Thigh]
  turn 0: -14,-14,-8
[Bip001 L Calf]
  turn 0: 16,0,8
)"},
    {"Warm", R"(
length=4 loop
[Bip001]
  at smooth 0: 0,0.45,0   2: 0,0.44,0   4: 0,0.45,0
[Bip001 Spine1]
  turn smooth 0: 10,0,0   2: 13,0,0   4: 10,0,0
[Bip001 Head]
  turn smooth 0: -4,4,0   2: -1,-3,3   4: -4,4,0
[Bip001 R UpperArm]
  turn smooth 0: -52,0,6   1.8: -56,0,6   2.2: -46,0,-2   3.6: -46,0,-2   4: -52,0,6
[Bip001 R Forearm]
  turn smooth 0: -26,-8,0   1.8: -30,-8,0   2.2: -62,-44,0   2.5: -54,-44,0   2.8: -62,-44,0   3.1: -54,-44,0   3.4: -62,-44,0   4: -26,-8,0
[Bip001 L UpperArm]
  turn smooth 0: -52,0,-6   1.8: -56,0,-6   2.2: -46,0,2   3.6: -46,0,2   4: -52,0,-6
[Bip001 L Forearm]
  turn smooth 0: -26,8,0   1.8: -30,8,0   2.2: -54,44,0   2.5: -62,44,0   2.8: -54,44,0   3.1: -62,44,0   3.4: -54,44,0   4: -26,8,0
[Bip001 R Thigh]
  turn 0: -12,0,6
[Bip001 R Calf]
  turn 0: 20,0,-4
[Bip001 L Thigh]
  turn 0: -12,0,-6
[Bip001 L Calf]
  turn 0: 20,0,4
)"},
    // Kneels, tired. Sitting on the ground would show what is under a skirt.
    {"Slump", R"(
length=3 loop
[Bip001]
  at   smooth 0: 0,0.27,0   1.5: 0,0.265,0   3: 0,0.27,0
  turn 0: 2,0,0
[Bip001 Spine1]
  turn smooth 0: 14,0,0   1.5: 19,0,0   3: 14,0,0
[Bip001 Head]
  turn smooth 0: -4,0,4   1.5: 2,0,5   3: -4,0,4
[Bip001 R UpperArm]
  turn smooth 0: -14,0,10   1.5: -18,0,10   3: -14,0,10
[Bip001 R Forearm]
  turn 0: -24,-10,0
[Bip001 L UpperArm]
  turn smooth 0: -14,0,-10   1.5: -18,0,-10   3: -14,0,-10
[Bip001 L Forearm]
  turn 0: -24,10,0
[Bip001 R Thigh]
  turn 0: -20,0,6
[Bip001 R Calf]
  turn 0: 108,0,0
[Bip001 L Thigh]
  turn 0: -20,0,-6
[Bip001 L Calf]
  turn 0: 108,0,0
[Bip001 R Foot]
  turn 0: 60,0,0
[Bip001 L Foot]
  turn 0: 60,0,0
)"},
    // Bends down to a figure on the ground.
    {"Help", R"(
length=2.6 loop
[Bip001]
  at   smooth 0: 0,0.42,0   1.3: 0,0.41,0   2.6: 0,0.42,0
  turn 0: 10,0,0
[Bip001 Spine1]
  turn smooth 0: 22,4,0   1.3: 25,4,0   2.6: 22,4,0
[Bip001 Head]
  turn smooth 0: -14,0,6   1.3: -10,0,8   2.6: -14,0,6
[Bip001 R UpperArm]
  turn smooth 0: -66,0,4   1.3: -74,0,4   2.6: -66,0,4
[Bip001 R Forearm]
  turn smooth 0: -14,0,0   1.3: -8,0,0   2.6: -14,0,0
[Bip001 L UpperArm]
  turn 0: -8,0,-12
[Bip001 L Forearm]
  turn 0: -70,52,0
[Bip001 R Thigh]
  turn 0: -34,0,6
[Bip001 R Calf]
  turn 0: 34,0,-4
[Bip001 L Thigh]
  turn 0: -20,0,-8
[Bip001 L Calf]
  turn 0: 34,0,4
)"},
    // ---- Gestures ----
    {"Laugh", R"(
length=1.2 loop
[Bip001 Spine1]
  turn smooth 0: -8,0,0   0.15: -3,0,0   0.3: -8,0,0   0.45: -3,0,0   0.6: -8,0,0   0.75: -3,0,0   0.9: -8,0,0   1.05: -3,0,0   1.2: -8,0,0
[Bip001 Head]
  turn smooth 0: -14,0,5   0.15: -8,0,5   0.3: -14,0,5   0.45: -8,0,5   0.6: -14,0,5   0.75: -8,0,5   0.9: -14,0,5   1.05: -8,0,5   1.2: -14,0,5
[Bip001 R UpperArm]
  turn 0: -20,0,2
[Bip001 R Forearm]
  turn smooth 0: -88,-58,0   0.3: -94,-58,0   0.6: -88,-58,0   0.9: -94,-58,0   1.2: -88,-58,0
[Bip001 L UpperArm]
  turn smooth 0: -10,0,-24   0.6: -16,0,-28   1.2: -10,0,-24
[Bip001 L Forearm]
  turn 0: -60,-10,0
)"},
    {"Wave", R"(
length=1 loop
[Bip001 Spine1]
  turn smooth 0: -2,0,-4   0.5: -2,0,-6   1: -2,0,-4
[Bip001 Head]
  turn smooth 0: -6,0,8   0.5: -4,0,5   1: -6,0,8
[Bip001 R UpperArm]
  turn smooth 0: -60,0,100   0.5: -60,0,104   1: -60,0,100
[Bip001 R Forearm]
  turn smooth 0: -30,0,-20   0.25: -30,0,20   0.5: -30,0,-20   0.75: -30,0,20   1: -30,0,-20
[Bip001 L UpperArm]
  turn 0: 4,0,-8
[Bip001 L Forearm]
  turn 0: -30,0,0
)"},
    {"Look", R"(
length=3.2 loop
[Bip001 Spine1]
  turn smooth 0: 4,-14,0   1.2: 4,-14,0   2: 4,16,0   2.8: 4,16,0   3.2: 4,-14,0
[Bip001 Head]
  turn smooth 0: -8,-26,4   1.2: -10,-30,4   2: -8,28,-4   2.8: -10,30,-4   3.2: -8,-26,4
[Bip001 R UpperArm]
  turn smooth 0: -30,0,18   1.6: -20,0,26   3.2: -30,0,18
[Bip001 R Forearm]
  turn 0: -92,-14,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-10   1.6: 0,0,-14   3.2: 4,0,-10
[Bip001 L Forearm]
  turn 0: -26,0,0
)"},
    {"Clap", R"(
length=0.5 loop
[Bip001 Spine1]
  turn smooth 0: -2,0,0   0.25: 2,0,0   0.5: -2,0,0
[Bip001 Head]
  turn smooth 0: -8,0,4   0.25: -4,0,4   0.5: -8,0,4
[Bip001 R UpperArm]
  turn smooth 0: -44,0,22   0.25: -50,0,4   0.5: -44,0,22
[Bip001 R Forearm]
  turn smooth 0: -70,-20,0   0.25: -66,-44,0   0.5: -70,-20,0
[Bip001 L UpperArm]
  turn smooth 0: -44,0,-22   0.25: -50,0,-4   0.5: -44,0,-22
[Bip001 L Forearm]
  turn smooth 0: -70,20,0   0.25: -66,44,0   0.5: -70,20,0
)"},
    {"Cheer", R"(
length=1 loop
[Bip001]
  at smooth 0: 0,0.41,0   0.25: 0,0.6,0   0.5: 0,0.41,0   0.75: 0,0.5,0   1: 0,0.41,0
[Bip001 Spine1]
  turn smooth 0: 8,0,4   0.25: -10,0,0   0.5: 8,0,-4   0.75: -8,0,0   1: 8,0,4
[Bip001 Head]
  turn smooth 0: -6,0,6   0.25: -16,0,0   0.5: -6,0,-6   0.75: -14,0,0   1: -6,0,6
[Bip001 R UpperArm]
  turn smooth 0: -120,0,36   0.25: -156,0,34   0.5: -120,0,36   0.75: -156,0,34   1: -120,0,36
[Bip001 R Forearm]
  turn smooth 0: -46,0,0   0.25: -8,0,0   0.5: -46,0,0   0.75: -8,0,0   1: -46,0,0
[Bip001 L UpperArm]
  turn smooth 0: -120,0,-36   0.25: -156,0,-34   0.5: -120,0,-36   0.75: -156,0,-34   1: -120,0,-36
[Bip001 L Forearm]
  turn smooth 0: -46,0,0   0.25: -8,0,0   0.5: -46,0,0   0.75: -8,0,0   1: -46,0,0
[Bip001 R Thigh]
  turn smooth 0: -30,0,8   0.25: 10,0,8   0.5: -30,0,8   0.75: 0,0,8   1: -30,0,8
[Bip001 R Calf]
  turn smooth 0: 56,0,0   0.25: 30,0,0   0.5: 56,0,0   0.75: 10,0,0   1: 56,0,0
[Bip001 L Thigh]
  turn smooth 0: -30,0,-8   0.25: -10,0,-8   0.5: -30,0,-8   0.75: 0,0,-8   1: -30,0,-8
[Bip001 L Calf]
  turn smooth 0: 56,0,0   0.25: 50,0,0   0.5: 56,0,0   0.75: 10,0,0   1: 56,0,0
[Cape1]
  turn smooth 0: 8,0,0   0.25: -2,0,0   0.5: 30,0,0   0.75: 8,0,0   1: 8,0,0
[Hair1]
  turn smooth 0: 18,0,0   0.25: -4,0,0   0.5: 22,0,0   0.75: 2,0,0   1: 18,0,0
)"},
    {"Hug", R"(
length=2.4 loop
[Bip001]
  at   smooth 0: 0,0.46,0   1.2: 0,0.45,0   2.4: 0,0.46,0
  turn smooth 0: 4,0,-3   1.2: 4,0,3   2.4: 4,0,-3
[Bip001 Spine1]
  turn smooth 0: 8,0,-3   1.2: 8,0,3   2.4: 8,0,-3
[Bip001 Head]
  turn smooth 0: 2,0,14   1.2: 4,0,10   2.4: 2,0,14
[Bip001 R UpperArm]
  turn 0: -70,0,24
[Bip001 R Forearm]
  turn smooth 0: -34,-56,0   1.2: -40,-60,0   2.4: -34,-56,0
[Bip001 L UpperArm]
  turn 0: -60,0,-24
[Bip001 L Forearm]
  turn smooth 0: -34,56,0   1.2: -40,60,0   2.4: -34,56,0
)"},
    // Wipes the forehead.
    {"Relief", R"(
length=2.6 loop
[Bip001 Spine1]
  turn smooth 0: -4,0,0   0.9: -8,0,0   1.6: 6,0,0   2.6: -4,0,0
[Bip001 Head]
  turn smooth 0: -6,8,4   0.9: -14,-6,0   1.6: 8,0,0   2.6: -6,8,4
[Bip001 R UpperArm]
  turn smooth 0: -96,0,30   0.9: -96,0,44   1.4: -30,0,30   2.2: -10,0,14   2.6: -96,0,30
[Bip001 R Forearm]
  turn smooth 0: -98,-24,0   0.9: -86,8,0   1.4: -40,20,0   2.2: -20,10,0   2.6: -98,-24,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-6   1.6: 0,0,-2   2.6: 4,0,-6
[Bip001 L Forearm]
  turn 0: -26,0,0
)"},
    {"Shrug", R"(
length=1.8 loop
[Bip001 Spine1]
  turn smooth 0: 2,0,0   0.5: -4,0,0   1.2: -4,0,0   1.8: 2,0,0
[Bip001 Head]
  turn smooth 0: 2,0,0   0.5: -2,0,12   1.2: -2,0,12   1.8: 2,0,0
[Bip001 R UpperArm]
  turn smooth 0: -4,0,6   0.5: -14,0,24   1.2: -14,0,24   1.8: -4,0,6
[Bip001 R Forearm]
  turn smooth 0: -50,20,0   0.5: -84,52,0   1.2: -84,52,0   1.8: -50,20,0
[Bip001 L UpperArm]
  turn smooth 0: -4,0,-6   0.5: -14,0,-24   1.2: -14,0,-24   1.8: -4,0,-6
[Bip001 L Forearm]
  turn smooth 0: -50,-20,0   0.5: -84,-52,0   1.2: -84,-52,0   1.8: -50,-20,0
)"},
};
const int gestureCount = sizeof(gestures) / sizeof(gestures[0]);
