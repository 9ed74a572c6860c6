#pragma once

#include <string>

#include "client/Game.h"

namespace engine {
class Label;
}

namespace game {

struct ReplyInformation { // as the board's server sends it
    int id = 0;
    std::string author;
    int author_level = 0;
    std::string reply;
    int positive = 0; // votes
    bool is_best = false;
};

class BoardReplySlot : public Component {
public:
    // Set by the template.
    Ref<Label> No, Name, Level, Comment, LikeCount;
    Ref<Object> Best; // shown instead of `No` for the best replies

    void Initialize(const ReplyInformation& reply);

    ReplyInformation Info;
};

} // namespace game
