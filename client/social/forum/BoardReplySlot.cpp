#include "client/social/forum/BoardReplySlot.h"

#include "client/ui/NameLabel.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Set.h"

namespace game {

void BoardReplySlot::Initialize(const ReplyInformation& reply) {
    Info = reply;
    setText(No, std::to_string(reply.id));
    setName(Name, reply.author);
    setText(Level, std::to_string(reply.author_level));
    setText(Comment, withoutCodes(reply.reply));
    setText(LikeCount, std::to_string(reply.positive));
    setShown(No, !reply.is_best);
    setShown(Best, reply.is_best);
}

RECORD(ReplyInformation) { FIELDS(id, author, author_level, reply, positive, is_best); }
REGISTER(BoardReplySlot, Component) { FIELDS(No, Name, Level, Comment, LikeCount, Best); }

} // namespace game
