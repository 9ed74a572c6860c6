#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/core/Reference.h"

namespace engine {
class Camera;
class Object;
} // namespace engine

namespace game {

// Plays the short sounds of the user interface. The clip of each key lies in content/sounds/ui under the key's name.
class UISoundManager {
public:
    MEMBER_ENUM(UISOUNDKEY, UI_BEGINS, UI_BtTouch, UI_PopUpOn, UI_CancelBtTouch, UI_OkBtTouch, UI_BackBtTouch,
                UI_ChangeHero, UI_LockHero, UI_SlotOn, UI_SlotOff, UI_HeroBuildUp, UI_FillBar, UI_Preferment, UI_Awaken,
                UI_ItemBuildUp, UI_Craftsmanship, UI_Call, UI_Congratulation, UI_SendFriendship, UI_ShopUIOnOff,
                UI_NomalSummon, UI_RareSummon, UI_ShopBuy, UI_Refresh, UI_DropGold, UI_Run, UI_ControlTouch,
                UI_TargetMove, UI_AutoSkill, UI_SpeedDouble, UI_TreasureBox, UI_Winner, UI_Loser, UI_GetGold,
                UI_TimeCheck, UI_HeroLevelUp, UI_LevelUpCongratulation, UI_END)

    // Without a position, or with a zero position, the sound comes from MainCamera. Without an active MainCamera, it is
    // equally loud everywhere.
    static void PlaySound(UISOUNDKEY key, float volume = 1) { PlaySound(key, {}, volume); }
    static void PlaySound(UISOUNDKEY key, Vector3 pos, float volume);
    // Plays the sound at an object. Returns -1 if no sound is played.
    static int PlaySound(UISOUNDKEY key, Object& object, float volume = 1);
    static inline Ref<Camera> MainCamera;

    // The player's settings, which are stored on the device.
    static float UIVolume();
    static void SetUIVolume(float volume);
    static bool UIVoluemMute();
    static void SetUIVoluemMute(bool on);
};

} // namespace game
