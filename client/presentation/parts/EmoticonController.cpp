#include "client/presentation/parts/EmoticonController.h"

#include "engine/base/Text.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

namespace game {

static std::string endAnimation = "End";
[[maybe_unused]] static const bool forgets = (World::addReset([] { endAnimation = "End"; }), true);

void EmoticonController::onStarted() {
    if (bAutoCreate) Create(object().parent(), type, lifeTime);
}

void EmoticonController::Create(Object* followed, TYPE newType, float seconds) {
    parentObject = followed;
    type = newType;
    lifeTime = seconds;
    state = STATE::START;
    startTime = gameTime();
    for (auto& source : emoticonPrefabs) {
        const auto parts = source ? split(source->name(), '_') : std::vector<std::string>();
        if (parts.size() < 2 || parts[1] != enumText(type)) continue;
        Object& sign = clone(*source, transform().position());
        sign.setParent(object());
        myEmoticon = sign;
        return Queue("Start");
    }
}

void EmoticonController::Queue(const std::string& part) {
    auto* player = myEmoticon ? myEmoticon->below<ClipPlayer>() : nullptr;
    anistate = player ? player->queue(Name("Emoticon_" + enumText(type) + "_" + part)) : nullptr;
}

void EmoticonController::Play(const std::string& part, bool isEnd) {
    if (auto* player = myEmoticon ? myEmoticon->below<ClipPlayer>() : nullptr) player->stop();
    Queue(part);
    state = isEnd ? STATE::END : STATE::START;
}

void EmoticonController::OnAction() {
    if (state == STATE::END) return;
    Play("Action", false);
    state = STATE::ACTION;
}

void EmoticonController::SetAnimation(STATE state, const std::string& part) {
    if (state == STATE::END) endAnimation = part;
}

void EmoticonController::onFrame() {
    if (state == STATE::NONE) return;
    if (!parentObject) return object().destroy();
    transform().setPosition(parentObject->transform().position() + offset);
    const bool isDone = !anistate || anistate->finished;
    if (state == STATE::LOOP) {
        if (gameTime() > startTime + lifeTime) Play(endAnimation, true);
    } else if (isDone && state == STATE::END) {
        object().destroy();
    } else if (isDone) {
        Queue("Loop");
        if (anistate) anistate->loops = true;
        state = STATE::LOOP;
    }
}

REGISTER(EmoticonController, Component) {
    FIELDS(emoticonPrefabs, type, lifeTime, bAutoCreate, offset);
    OPERATIONS(OnAction, SetOffset);
}

} // namespace game
