/*
 * Holds the clips of the figures as text, one entry for each clip. A text gives the length, then
 * `loop` if the clip repeats, then a section for each bone that moves, with tracks for its place
 * (`at`) or its turn (`turn`) and keys written as time: x,y,z. Clips for a fight stand before
 * Stand, those for figures at ease from Stand on. keepWeaponsAboveGround() goes through a list of
 * clips in order and returns at the one named firstAtEase, so a fighting clip placed after Stand
 * would miss its correction. In the clips before, it can replace the right hand's turns written
 * here.
 */
#include "tools/figures/Moves.h"

// Poses are shared between clips, so change them together. Fall ends with the turns Down starts
// with (body -62), and Down ends in the pose StandUp starts with (body -88). Attacks, Cast and Hit
// start and end with Idle's first arm turns, such as -70,26,0 for the right forearm. In a `loop`
// clip, a track with several keys repeats its first key at the full length; otherwise the pose
// would jump at each repeat. A mirrored left limb keeps x and negates y and z: 18 becomes -18 in
// Sneeze. In Run, the left leg plays the right leg's keys 0.3 later, half the length.
const Move moves[] = {
    {"Idle", R"(
length=2 loop
[Bip001]
  at   smooth 0: 0,0.47,0   1: 0,0.458,0   2: 0,0.47,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     1: 4,-6,0      2: 2,-6,0
[Bip001 Spine2]
  turn smooth 0: 0,0,0      1: -3,0,0      2: 0,0,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.6: -1,8,2    1.4: 0,5,-1   2: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14    1.1: 10,0,17   2: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0   1.1: -74,26,0  2: -70,26,0
[Bip001 R Hand]
  turn 0: 0,0,-16
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     1.1: 4,0,-12   2: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    1.1: -38,0,0   2: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      1: 3,0,5       2: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     1: 8,0,-3      2: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    1: -11,0,-6    2: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      1: 14,0,4      2: 8,0,4
[Cape1]
  turn smooth 0: 3,0,0      1.2: 6,0,2     2: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0      0.5: -2,0,2    1.4: 6,0,-2   2: 2,0,0
[Tail1]
  turn smooth 0: 0,-14,0    1: 0,14,0      2: 0,-14,0
[Tail2]
  turn smooth 0: 0,0,0      0.4: 0,-16,0   1.4: 0,16,0   2: 0,0,0
[Hair1]
  turn smooth 0: 1,0,0      1.2: 4,0,1     2: 1,0,0
[Hair2]
  turn smooth 0: 2,0,0      1.4: 6,0,-1    2: 2,0,0
[Wing R]
  turn smooth 0: 0,0,0      0.5: 0,-24,0   1: 0,0,0      1.5: 0,-24,0  2: 0,0,0
[Wing L]
  turn smooth 0: 0,0,0      0.5: 0,24,0    1: 0,0,0      1.5: 0,24,0   2: 0,0,0
)"},
    {"Run", R"(
length=0.6 loop
[Bip001]
  at   smooth 0: 0,0.445,0  0.15: 0,0.505,0  0.3: 0,0.445,0  0.45: 0,0.505,0  0.6: 0,0.445,0
  turn smooth 0: 8,10,0     0.3: 8,-10,0     0.6: 8,10,0
[Bip001 Spine1]
  turn smooth 0: 6,-12,0    0.3: 6,12,0      0.6: 6,-12,0
[Bip001 Head]
  turn smooth 0: -12,3,0    0.15: -8,0,0     0.3: -12,-3,0   0.45: -8,0,0     0.6: -12,3,0
[Bip001 R Thigh]
  turn smooth 0: 38,0,2     0.15: 4,0,2      0.3: -52,0,2    0.45: -20,0,2    0.6: 38,0,2
[Bip001 R Calf]
  turn smooth 0: 34,0,0     0.15: 86,0,0     0.3: 40,0,0     0.45: 12,0,0     0.6: 34,0,0
[Bip001 R Foot]
  turn smooth 0: 26,0,0     0.3: -8,0,0      0.6: 26,0,0
[Bip001 L Thigh]
  turn smooth 0: -52,0,-2   0.15: -20,0,-2   0.3: 38,0,-2    0.45: 4,0,-2     0.6: -52,0,-2
[Bip001 L Calf]
  turn smooth 0: 40,0,0     0.15: 12,0,0     0.3: 34,0,0     0.45: 86,0,0     0.6: 40,0,0
[Bip001 L Foot]
  turn smooth 0: -8,0,0     0.3: 26,0,0      0.6: -8,0,0
[Bip001 R UpperArm]
  turn smooth 0: -26,0,14   0.3: 42,0,14     0.6: -26,0,14
[Bip001 R Forearm]
  turn smooth 0: -84,0,0    0.3: -62,0,0     0.6: -84,0,0
[Bip001 L UpperArm]
  turn smooth 0: 42,0,-20   0.3: -30,0,-20   0.6: 42,0,-20
[Bip001 L Forearm]
  turn smooth 0: -60,0,0    0.3: -86,0,0     0.6: -60,0,0
[Cape1]
  turn smooth 0: 34,0,3     0.15: 26,0,0     0.3: 34,0,-3    0.45: 26,0,0     0.6: 34,0,3
[Cape2]
  turn smooth 0: 12,0,0     0.15: 26,0,4     0.3: 12,0,0     0.45: 26,0,-4    0.6: 12,0,0
[Tail1]
  turn smooth 0: 12,16,0    0.3: 12,-16,0    0.6: 12,16,0
[Hair1]
  turn smooth 0: 22,0,4     0.15: 14,0,0     0.3: 22,0,-4    0.45: 14,0,0     0.6: 22,0,4
[Hair2]
  turn smooth 0: 8,0,0      0.15: 20,0,4     0.3: 8,0,0      0.45: 20,0,-4    0.6: 8,0,0
[Wing R]
  turn smooth 0: 0,10,0     0.15: 0,-40,0    0.3: 0,10,0     0.45: 0,-40,0    0.6: 0,10,0
[Wing L]
  turn smooth 0: 0,-10,0    0.15: 0,40,0     0.3: 0,-10,0    0.45: 0,40,0     0.6: 0,-10,0
)"},
    {"Attack", R"(
length=0.9
[Bip001]
  at   smooth 0: 0,0.46,0   0.28: 0,0.475,-0.05  0.4: 0,0.40,0.10   0.58: 0,0.405,0.10  0.9: 0,0.46,0
  turn smooth 0: 0,0,0      0.28: -6,34,0        0.4: 12,-30,0      0.58: 12,-34,0      0.9: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.28: -10,22,0       0.4: 16,-22,0      0.58: 16,-26,0      0.9: 2,-6,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.28: 4,-44,0        0.4: -14,38,0      0.58: -14,42,0      0.9: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.28: -158,0,24      0.4: -58,0,-6      0.58: -34,0,-16     0.9: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.28: -66,0,0        0.4: -14,0,0       0.58: -16,0,0       0.9: -70,26,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0      0.28: -10,0,0        0.4: 44,0,0        0.58: 58,0,0        0.9: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.28: -62,0,-26      0.4: 44,0,-38      0.58: 46,0,-38      0.9: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.28: -50,0,0        0.4: -42,0,0       0.9: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.28: 16,-20,8       0.4: 34,16,6       0.58: 34,18,6       0.9: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.28: 16,0,0         0.4: 22,0,0        0.58: 22,0,0        0.9: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.28: -18,-20,-6     0.4: -58,22,-6     0.58: -58,24,-6     0.9: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.28: 16,0,0         0.4: 48,0,0        0.58: 48,0,0        0.9: 8,0,4
[Cape1]
  turn smooth 0: 3,0,0      0.28: 0,-10,0        0.45: 36,12,0      0.7: 14,0,0         0.9: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0      0.35: -8,0,0         0.5: 30,0,0        0.9: 2,0,0
)"},
    {"Attack02", R"(
length=0.9
[Bip001]
  at   smooth 0: 0,0.46,0   0.26: 0,0.43,-0.06   0.4: 0,0.42,0.08   0.58: 0,0.42,0.09   0.9: 0,0.46,0
  turn smooth 0: 0,0,0      0.26: 0,58,0         0.4: 4,-44,0       0.58: 4,-58,0       0.9: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.26: 6,26,-6        0.4: 12,-26,8      0.58: 10,-34,8      0.9: 2,-6,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.26: -4,-62,0       0.4: -12,48,0      0.58: -10,62,0      0.9: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.26: 16,0,88        0.4: -72,0,34      0.58: -78,0,-34     0.9: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.26: -44,0,0        0.4: -8,0,0        0.58: -30,0,0       0.9: -70,26,0
[Bip001 R Hand]
  turn smooth 0: 0,0,-16    0.26: 30,0,40        0.4: 62,0,0        0.58: 62,0,-30      0.9: 0,0,-16
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.26: -46,0,10       0.4: 20,0,-70      0.58: 26,0,-74      0.9: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.26: -80,0,0        0.4: -26,0,0       0.9: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.26: 4,-34,16       0.4: 26,26,14      0.58: 28,34,14      0.9: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.26: 26,0,0         0.4: 24,0,0        0.58: 24,0,0        0.9: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.26: -26,-34,-16    0.4: -46,30,-14    0.58: -46,40,-14    0.9: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.26: 34,0,0         0.4: 44,0,0        0.58: 44,0,0        0.9: 8,0,4
[Cape1]
  turn smooth 0: 3,0,0      0.26: 8,-24,0        0.42: 30,34,0      0.7: 14,10,0        0.9: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0      0.35: 0,-14,0        0.5: 22,20,0       0.9: 2,0,0
)"},
    {"Attack03", R"(
length=0.9
[Bip001]
  at   smooth 0: 0,0.46,0   0.28: 0,0.42,-0.10   0.38: 0,0.36,0.20  0.56: 0,0.36,0.20   0.9: 0,0.46,0
  turn smooth 0: 0,0,0      0.28: 4,46,0         0.38: 8,-18,0      0.56: 8,-20,0       0.9: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.28: 10,14,0        0.38: 18,-18,0     0.56: 18,-20,0      0.9: 2,-6,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.28: -8,-52,0       0.38: -22,30,0     0.56: -22,32,0      0.9: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.28: 52,0,22        0.38: -114,0,4     0.56: -114,0,2      0.9: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.28: -118,0,0       0.38: -4,0,0       0.56: -6,0,0        0.9: -70,26,0
[Bip001 R Hand]
  turn smooth 0: 0,0,-16    0.28: 66,0,0         0.38: 84,0,0       0.56: 84,0,0        0.9: 0,0,-16
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.28: -70,0,-10      0.38: 50,0,-30     0.56: 52,0,-30      0.9: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.28: -20,0,0        0.38: -50,0,0      0.9: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.28: 6,-30,10       0.38: 52,10,6      0.56: 52,10,6       0.9: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.28: 36,0,0         0.38: 14,0,0       0.56: 14,0,0        0.9: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.28: -22,-30,-8     0.38: -80,14,-4    0.56: -80,14,-4     0.9: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.28: 34,0,0         0.38: 62,0,0       0.56: 62,0,0        0.9: 8,0,4
[Cape1]
  turn smooth 0: 3,0,0      0.28: -2,0,0         0.42: 50,0,0       0.66: 26,0,0        0.9: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0      0.34: -10,0,0        0.48: 34,0,0       0.9: 2,0,0
)"},
    {"Cast", R"(
length=1.1
[Bip001]
  at   smooth 0: 0,0.46,0   0.4: 0,0.43,0        0.55: 0,0.50,0     0.8: 0,0.49,0       1.1: 0,0.46,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.4: 16,0,0          0.55: -14,0,0      0.8: -12,0,0        1.1: 2,-6,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.4: 14,0,0          0.55: -14,0,0      0.8: -10,0,0        1.1: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.4: -20,0,-8        0.55: -132,0,22    0.8: -138,0,24      1.1: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.4: -92,0,0         0.55: -18,0,0      0.8: -16,0,0        1.1: -70,26,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0      0.4: -8,6,0          0.55: 62,0,0       0.8: 62,0,0         1.1: 0,0,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.4: -30,0,8         0.55: -118,0,-34   0.8: -122,0,-38     1.1: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.4: -86,0,0         0.55: -20,0,0      0.8: -16,0,0        1.1: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.4: -18,0,8         0.55: 4,0,8        1.1: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.4: 36,0,-3         0.55: 2,0,-3       1.1: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.4: -26,0,-8        0.55: -4,0,-8      1.1: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.4: 42,0,4          0.55: 2,0,4        1.1: 8,0,4
[Cape1]
  turn smooth 0: 3,0,0      0.4: -4,0,0          0.6: 32,0,0        0.85: 26,0,0        1.1: 3,0,0
)"},
    {"Hit", R"(
length=0.4
[Bip001]
  at   smooth 0: 0,0.46,0   0.08: 0,0.44,-0.06   0.2: 0,0.44,-0.05  0.4: 0,0.46,0
  turn smooth 0: 0,0,0      0.08: -16,14,0       0.2: -12,10,0      0.4: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.08: -20,10,0       0.2: -14,6,0       0.4: 2,-6,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.08: 22,-24,8       0.2: 14,-14,4      0.4: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.08: -24,0,44       0.2: -14,0,30      0.4: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.08: -52,0,0        0.4: -70,26,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.08: -26,0,-40      0.2: -20,0,-32     0.4: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.08: -66,0,0        0.4: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.08: 30,0,6         0.2: 26,0,6        0.4: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.08: 16,0,0         0.4: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.08: 2,0,-8         0.4: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.08: 22,0,0         0.4: 8,0,4
)"},
    {"Groggy01", R"(
length=1.6 loop
[Bip001]
  at   smooth 0: 0.02,0.43,0  0.8: -0.02,0.43,0  1.6: 0.02,0.43,0
[Bip001 Spine1]
  turn smooth 0: 20,0,-9    0.4: 24,0,0          0.8: 20,0,9        1.2: 24,0,0         1.6: 20,0,-9
[Bip001 Head]
  turn smooth 0: 14,10,-16  0.4: 26,0,0          0.8: 14,-10,16     1.2: 2,0,0          1.6: 14,10,-16
[Bip001 R UpperArm]
  turn smooth 0: -20,0,4    0.8: -26,0,-6        1.6: -20,0,4
[Bip001 R Forearm]
  turn smooth 0: -16,0,0    0.8: -22,0,0         1.6: -16,0,0
[Bip001 R Hand]
  turn 0: 40,0,0
[Bip001 L UpperArm]
  turn smooth 0: -20,0,6    0.8: -26,0,-4        1.6: -20,0,6
[Bip001 L Forearm]
  turn 0: -18,0,0
[Bip001 R Thigh]
  turn 0: -14,0,9
[Bip001 R Calf]
  turn 0: 32,0,-8
[Bip001 L Thigh]
  turn 0: -18,0,-9
[Bip001 L Calf]
  turn 0: 34,0,8
)"},
    {"Fall", R"(
length=0.5
[Bip001]
  at   smooth 0: 0,0.46,0   0.2: 0,0.42,0        0.5: 0,0.42,0
  turn smooth 0: 0,0,0      0.2: -34,0,0         0.5: -62,0,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.2: -16,0,0         0.5: 8,0,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.2: 24,0,0          0.5: 20,0,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.2: -70,0,40        0.5: -84,0,52
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.5: -20,0,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.2: -38,0,-28       0.5: -52,0,-40
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.5: -22,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.2: -44,0,8         0.5: -58,0,10
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.2: 40,0,0          0.5: 44,0,0
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.2: -30,0,-8        0.5: -36,0,-10
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.2: 30,0,0          0.5: 32,0,0
)"},
    {"Down", R"(
length=0.5
[Bip001]
  at   smooth 0: 0,0.30,0   0.12: 0,0.13,0       0.22: 0,0.19,0     0.36: 0,0.13,0      0.5: 0,0.13,0
  turn smooth 0: -62,0,0    0.12: -88,0,0        0.5: -88,0,0
[Bip001 Spine1]
  turn smooth 0: 8,0,0      0.2: 12,0,0          0.36: 0,0,0        0.5: 0,0,0
[Bip001 Head]
  turn smooth 0: 20,0,0     0.2: 14,0,0          0.36: 4,0,0        0.5: 4,0,0
[Bip001 R UpperArm]
  turn smooth 0: -84,0,52   0.15: -20,-6,59      0.25: -34,0,58     0.4: 0,0,52         0.5: 0,0,52
[Bip001 R Forearm]
  turn smooth 0: -20,0,0    0.4: -10,0,0         0.5: -10,0,0
[Bip001 L UpperArm]
  turn smooth 0: -52,0,-40  0.15: -20,0,-62      0.25: -34,0,-58    0.4: 0,0,-52        0.5: 0,0,-52
[Bip001 L Forearm]
  turn smooth 0: -22,0,0    0.4: -10,0,0         0.5: -10,0,0
[Bip001 R Thigh]
  turn smooth 0: -58,0,10   0.15: -14,0,8        0.24: -28,0,8      0.4: -6,0,8         0.5: -6,0,8
[Bip001 R Calf]
  turn smooth 0: 44,0,0     0.4: 8,0,0           0.5: 8,0,0
[Bip001 L Thigh]
  turn smooth 0: -36,0,-10  0.15: -20,0,-8       0.24: -30,0,-8     0.4: -14,0,-8       0.5: -14,0,-8
[Bip001 L Calf]
  turn smooth 0: 32,0,0     0.4: 14,0,0          0.5: 14,0,0
)"},
    {"StandUp", R"(
length=0.8
[Bip001]
  at   smooth 0: 0,0.13,0   0.3: 0,0.20,0.05     0.55: 0,0.30,0.02  0.8: 0,0.46,0
  turn smooth 0: -88,0,0    0.3: -20,0,0         0.55: 22,0,0       0.8: 0,0,0
[Bip001 Spine1]
  turn smooth 0: 0,0,0      0.3: 26,0,0          0.55: 22,0,0       0.8: 2,-6,0
[Bip001 Head]
  turn smooth 0: 4,0,0      0.3: 10,0,0          0.55: -24,0,0      0.8: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: 0,0,52     0.3: 30,0,20         0.55: -30,0,34     0.8: 10,0,14
[Bip001 R Forearm]
  turn smooth 0: -10,0,0    0.55: -40,0,0        0.8: -70,26,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,-52    0.3: 34,0,-20        0.55: -30,0,-14    0.8: 4,0,-8
[Bip001 L Forearm]
  turn smooth 0: -10,0,0    0.55: -40,0,0        0.8: -34,0,0
[Bip001 R Thigh]
  turn smooth 0: -6,0,8     0.3: -84,0,10        0.55: -92,0,10     0.8: 6,0,5
[Bip001 R Calf]
  turn smooth 0: 8,0,0      0.3: 96,0,0          0.55: 104,0,0      0.8: 2,0,-3
[Bip001 L Thigh]
  turn smooth 0: -14,0,-8   0.3: -70,0,-10       0.55: -80,0,-10    0.8: -8,0,-6
[Bip001 L Calf]
  turn smooth 0: 14,0,0     0.3: 92,0,0          0.55: 100,0,0      0.8: 8,0,4
)"},
    {"Victory01", R"(
length=1.4 loop
[Bip001]
  at   smooth 0: 0,0.46,0   0.2: 0,0.37,0        0.45: 0,0.68,0     0.7: 0,0.40,0       0.9: 0,0.46,0   1.4: 0,0.46,0
  turn smooth 0: 0,0,0      0.2: 6,0,0           0.45: -4,0,0       0.7: 6,0,0          1.4: 0,0,0
[Bip001 Spine1]
  turn smooth 0: -4,0,0     0.2: 14,0,0          0.45: -12,0,0      0.7: 8,0,0          1.0: -6,0,0     1.4: -4,0,0
[Bip001 Head]
  turn smooth 0: -6,0,4     0.2: 4,0,0           0.45: -18,0,0      0.7: -4,0,0         1.0: -8,0,-6    1.4: -6,0,4
[Bip001 R UpperArm]
  turn smooth 0: -150,0,16  0.2: -96,0,10        0.45: -176,0,18    0.7: -136,0,14      1.0: -158,0,18  1.4: -150,0,16
[Bip001 R Forearm]
  turn smooth 0: -22,0,0    0.2: -66,0,0         0.45: -6,0,0       0.7: -32,0,0        1.0: -18,0,0    1.4: -22,0,0
[Bip001 R Hand]
  turn 0: 70,0,0
[Bip001 L UpperArm]
  turn smooth 0: -12,0,-30  0.2: 20,0,-20        0.45: -110,0,-50   0.7: -30,0,-30      1.0: -12,0,-30  1.4: -12,0,-30
[Bip001 L Forearm]
  turn smooth 0: -96,0,0    0.45: -40,0,0        0.7: -80,0,0       1.0: -96,0,0        1.4: -96,0,0
[Bip001 R Thigh]
  turn smooth 0: 2,0,8      0.2: -44,0,10        0.45: 16,0,10      0.7: -34,0,10       0.9: 2,0,8      1.4: 2,0,8
[Bip001 R Calf]
  turn smooth 0: 0,0,-6     0.2: 78,0,0          0.45: 40,0,0       0.7: 62,0,0         0.9: 0,0,-6     1.4: 0,0,-6
[Bip001 L Thigh]
  turn smooth 0: -4,0,-8    0.2: -46,0,-10       0.45: -34,0,-10    0.7: -36,0,-10      0.9: -4,0,-8    1.4: -4,0,-8
[Bip001 L Calf]
  turn smooth 0: 4,0,6      0.2: 80,0,0          0.45: 74,0,0       0.7: 64,0,0         0.9: 4,0,6      1.4: 4,0,6
[Cape1]
  turn smooth 0: 3,0,0      0.3: 4,0,0           0.45: -2,0,0       0.65: 44,0,0        0.9: 8,0,0      1.4: 3,0,0
[Hair1]
  turn smooth 0: 2,0,0      0.45: -4,0,0         0.65: 36,0,0       0.9: 4,0,0          1.4: 2,0,0
)"},
    {"Die01", R"(
length=1.1
[Bip001]
  at   smooth 0: 0,0.46,0   0.25: 0,0.42,-0.04   0.6: 0,0.14,-0.12  0.7: 0,0.17,-0.12   0.82: 0,0.13,-0.12  1.1: 0,0.13,-0.12
  turn smooth 0: 0,0,0      0.25: -18,6,0        0.6: -86,4,0       0.7: -82,4,0        0.82: -88,4,0   1.1: -88,4,0
[Bip001 Spine1]
  turn smooth 0: 2,-6,0     0.25: -18,0,0        0.6: 6,0,0         1.1: 0,0,0
[Bip001 Head]
  turn smooth 0: -2,6,0     0.25: 26,0,0         0.6: -6,14,0       0.82: 6,24,0        1.1: 4,26,0
[Bip001 R UpperArm]
  turn smooth 0: 10,0,14      0.25: -56,0,50       0.6: -30,0,60      0.82: 2,0,58        1.1: 4,0,56
[Bip001 R Forearm]
  turn smooth 0: -70,26,0    0.25: -40,0,0        0.82: -10,0,0      1.1: -10,0,0
[Bip001 R Hand]
  turn smooth 0: 0,0,0      0.6: 46,0,0          0.82: 72,0,0        1.1: 72,0,0
[Bip001 L UpperArm]
  turn smooth 0: 4,0,-8     0.25: -36,-18,-47    0.6: -34,0,-62     0.82: 2,0,-60       1.1: 4,0,-58
[Bip001 L Forearm]
  turn smooth 0: -34,0,0    0.82: -10,0,0        1.1: -10,0,0
[Bip001 R Thigh]
  turn smooth 0: 6,0,5      0.25: -24,0,8        0.6: -40,0,10      0.82: -6,0,10       1.1: -4,0,10
[Bip001 R Calf]
  turn smooth 0: 2,0,-3     0.25: 36,0,0         0.6: 44,0,0        0.82: 8,0,0         1.1: 6,0,0
[Bip001 L Thigh]
  turn smooth 0: -8,0,-6    0.25: -12,0,-8       0.6: -52,0,-10     0.82: -24,0,-10     1.1: -22,0,-10
[Bip001 L Calf]
  turn smooth 0: 8,0,4      0.25: 24,0,0         0.6: 56,0,0        0.82: 40,0,0        1.1: 38,0,0
)"},
    // ---- Figures that talk: their legs do not depend on the stance. Gestures.cpp has more of these clips. ----
    {"Stand", R"(
length=3.2 loop
[Bip001]
  at smooth 0: 0,0.47,0   1.6: 0,0.46,0   3.2: 0,0.47,0
[Bip001 Spine1]
  turn smooth 0: 2,-3,0   1.6: 3,2,0   3.2: 2,-3,0
[Bip001 Spine2]
  turn smooth 0: 0,0,0   1.6: -3,0,0   3.2: 0,0,0
[Bip001 Head]
  turn smooth 0: -3,4,0   1.1: -1,2,3   2.2: -2,-2,-1   3.2: -3,4,0
[Bip001 R UpperArm]
  turn smooth 0: 4,0,-5   1.7: 6,0,-2   3.2: 4,0,-5
[Bip001 R Forearm]
  turn smooth 0: -16,14,0   1.7: -22,14,0   3.2: -16,14,0
[Bip001 L UpperArm]
  turn smooth 0: 0,0,5   1.5: 2,0,2   3.2: 0,0,5
[Bip001 L Forearm]
  turn smooth 0: -20,-14,0   1.5: -26,-14,0   3.2: -20,-14,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
[Cape1]
  turn smooth 0: 3,0,0   1.6: 6,0,2   3.2: 3,0,0
[Cape2]
  turn smooth 0: 2,0,0   0.8: -2,0,2   2.2: 6,0,-2   3.2: 2,0,0
[Tail1]
  turn smooth 0: 0,-14,0   1.6: 0,14,0   3.2: 0,-14,0
[Tail2]
  turn smooth 0: 0,0,0   0.7: 0,-16,0   2.2: 0,16,0   3.2: 0,0,0
[Hair1]
  turn smooth 0: 1,0,0   1.9: 4,0,1   3.2: 1,0,0
[Hair2]
  turn smooth 0: 2,0,0   2.2: 6,0,-1   3.2: 2,0,0
[Wing R]
  turn smooth 0: 0,0,0   1.6: 0,-18,0   3.2: 0,0,0
[Wing L]
  turn smooth 0: 0,0,0   1.6: 0,18,0   3.2: 0,0,0
)"},
    {"Talk", R"(
length=1.6 loop
[Bip001]
  at smooth 0: 0,0.47,0   0.8: 0,0.46,0   1.6: 0,0.47,0
[Bip001 Spine1]
  turn 0: 2,-4,0
[Bip001 Head]
  turn smooth 0: -2,6,0   0.8: 5,4,3   1.6: -2,6,0
[Bip001 R UpperArm]
  turn smooth 0: -34,0,26   0.8: -52,0,34   1.6: -34,0,26
[Bip001 R Forearm]
  turn smooth 0: -92,20,0   0.8: -64,26,0   1.6: -92,20,0
[Bip001 L UpperArm]
  turn 0: 6,0,-12
[Bip001 L Forearm]
  turn 0: -30,0,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Scold", R"(
length=1.4 loop
[Bip001]
  at smooth 0: 0,0.47,0   0.7: 0,0.46,0   1.4: 0,0.47,0
[Bip001 Spine1]
  turn smooth 0: 12,6,0   0.7: 15,6,0   1.4: 12,6,0
[Bip001 Head]
  turn smooth 0: -8,-4,6   0.7: -2,-4,6   1.4: -8,-4,6
[Bip001 R UpperArm]
  turn smooth 0: -70,0,30   0.35: -80,0,30   0.7: -70,0,30   1.05: -80,0,30   1.4: -70,0,30
[Bip001 R Forearm]
  turn smooth 0: -96,10,0   0.35: -84,10,0   0.7: -96,10,0   1.05: -84,10,0   1.4: -96,10,0
[Bip001 L UpperArm]
  turn 0: 26,0,-46
[Bip001 L Forearm]
  turn 0: -78,72,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Sneeze", R"(
length=1.5 loop
[Bip001]
  at smooth 0: 0,0.47,0   0.75: 0,0.46,0   1.5: 0,0.47,0
[Bip001 Spine1]
  turn smooth 0: -10,0,0   0.75: -18,0,0   1.5: -10,0,0
[Bip001 Head]
  turn smooth 0: -12,0,0   0.75: -24,0,0   1.5: -12,0,0
[Bip001 R UpperArm]
  turn smooth 0: -50,0,18   0.75: -62,0,22   1.5: -50,0,18
[Bip001 R Forearm]
  turn smooth 0: -118,-26,0   0.75: -126,-26,0   1.5: -118,-26,0
[Bip001 L UpperArm]
  turn smooth 0: -50,0,-18   0.75: -62,0,-22   1.5: -50,0,-18
[Bip001 L Forearm]
  turn smooth 0: -118,26,0   0.75: -126,26,0   1.5: -118,26,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Startle", R"(
length=1.2 loop
[Bip001]
  at smooth 0: 0,0.47,0   0.6: 0,0.46,0   1.2: 0,0.47,0
[Bip001 Spine1]
  turn 0: -14,0,0
[Bip001 Head]
  turn 0: 6,0,0
[Bip001 R UpperArm]
  turn smooth 0: -66,0,44   0.6: -70,0,48   1.2: -66,0,44
[Bip001 R Forearm]
  turn 0: -88,-10,0
[Bip001 L UpperArm]
  turn smooth 0: -66,0,-44   0.6: -70,0,-48   1.2: -66,0,-44
[Bip001 L Forearm]
  turn 0: -88,10,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Plead", R"(
length=1.8 loop
[Bip001]
  at smooth 0: 0,0.47,0   0.9: 0,0.46,0   1.8: 0,0.47,0
[Bip001 Spine1]
  turn 0: 10,0,0
[Bip001 Head]
  turn 0: -10,0,8
[Bip001 R UpperArm]
  turn 0: -44,0,-6
[Bip001 R Forearm]
  turn 0: -104,-42,0
[Bip001 L UpperArm]
  turn 0: -44,0,6
[Bip001 L Forearm]
  turn 0: -104,42,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Think", R"(
length=2.4 loop
[Bip001]
  at smooth 0: 0,0.47,0   1.2: 0,0.46,0   2.4: 0,0.47,0
[Bip001 Spine1]
  turn 0: 4,0,0
[Bip001 Head]
  turn smooth 0: 8,10,8   1.2: 4,6,10   2.4: 8,10,8
[Bip001 R UpperArm]
  turn 0: -38,0,-8
[Bip001 R Forearm]
  turn 0: -138,-34,0
[Bip001 L UpperArm]
  turn 0: -30,0,6
[Bip001 L Forearm]
  turn 0: -92,52,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Present", R"(
length=2 loop
[Bip001]
  at smooth 0: 0,0.47,0   1: 0,0.46,0   2: 0,0.47,0
[Bip001 Spine1]
  turn 0: 0,8,0
[Bip001 Head]
  turn smooth 0: -2,-10,-4   1: 2,-10,-6   2: -2,-10,-4
[Bip001 R UpperArm]
  turn 0: 14,0,20
[Bip001 R Forearm]
  turn 0: -60,-30,0
[Bip001 L UpperArm]
  turn smooth 0: -58,0,-62   1: -62,0,-66   2: -58,0,-62
[Bip001 L Forearm]
  turn 0: -34,0,0
[Bip001 R Thigh]
  turn 0: 2,0,5
[Bip001 R Calf]
  turn 0: 0,0,-3
[Bip001 L Thigh]
  turn 0: -4,0,-6
[Bip001 L Calf]
  turn 0: 4,0,4
)"},
    {"Sit", R"(
length=3.4 loop
[Bip001]
  at smooth 0: 0,0.26,0   1.7: 0,0.253,0   3.4: 0,0.26,0
[Bip001 Spine1]
  turn smooth 0: 4,0,0   1.7: 7,0,0   3.4: 4,0,0
[Bip001 Head]
  turn smooth 0: -4,6,0   1.2: -2,2,3   2.4: -5,-2,-1   3.4: -4,6,0
[Bip001 R UpperArm]
  turn smooth 0: -34,0,16   1.7: -36,0,17   3.4: -34,0,16
[Bip001 R Forearm]
  turn smooth 0: -40,0,0   1.7: -37,0,0   3.4: -40,0,0
[Bip001 L UpperArm]
  turn smooth 0: -34,0,-16   1.7: -36,0,-17   3.4: -34,0,-16
[Bip001 L Forearm]
  turn smooth 0: -40,0,0   1.7: -37,0,0   3.4: -40,0,0
[Bip001 R Thigh]
  turn 0: -86,0,6
[Bip001 R Calf]
  turn 0: 84,0,0
[Bip001 L Thigh]
  turn 0: -86,0,-6
[Bip001 L Calf]
  turn 0: 84,0,0
)"},
};
// The header declares `moves` without a size, so other files cannot apply sizeof to it and need
// this count to know where the table ends, as no empty entry marks it. The division follows the
// table by itself: with 22 entries of two 8-byte pointers it is 352 / 16 = 22. It has to stay
// below the table in this file, where the array's type is complete. Both the table and the count
// are constants set before any code runs, so initializers of globals elsewhere can use them. Both
// are visible to other files only because Moves.h declares them extern; a const is otherwise
// private to its file.
const int moveCount = sizeof(moves) / sizeof(moves[0]);
