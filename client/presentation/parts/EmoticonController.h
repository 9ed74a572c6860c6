#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"
#include "engine/motion/ClipPlayer.h"

namespace engine {
class ClipPlayer;
} // namespace engine

namespace game {

// An animated icon, such as a heart, that follows a character for a while. It plays a start, a loop and an end.
class EmoticonController final : public Component {
public:
    MEMBER_ENUM(TYPE, ExclamationMark, Heart);
    MEMBER_ENUM(STATE, NONE, START, LOOP, END, ACTION);
    std::vector<Ref<Object>> emoticonPrefabs; // templates, for example "Emoticon_Heart"
    TYPE type = TYPE::ExclamationMark;
    float lifeTime = 1; // seconds
    bool bAutoCreate = false;
    Vector3 offset;

    void Create(Object* followed, TYPE type, float lifeTime);
    void Play(const std::string& part, bool isEnd);
    void OnAction();
    void SetOffset(Vector3 to) { offset = to; }
    // Sets the clip with which all emoticons end, usually "End". Does nothing if `state` isn't END.
    static void SetAnimation(STATE state, const std::string& part);

    void onStarted() override;
    void onFrame() override;

private:
    void Queue(const std::string& part);
    Ref<Object> parentObject, myEmoticon;
    ClipPlayer::Handle anistate;
    STATE state = STATE::NONE;
    double startTime = 0;
};

} // namespace game
