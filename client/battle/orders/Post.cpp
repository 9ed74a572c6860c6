#include "client/battle/orders/Post.h"

#include "engine/core/Object.h"
#include "engine/core/Transform.h"
#include "engine/core/World.h"

namespace game {

Vector3 Post::Foot() const {
    const Vector3 at = transform().position();
    return {at.x, 0, at.z};
}

const Post* postAt(Vector3 place) {
    for (const Post& post : componentsOf<Post>())
        if (post.Reaches(place)) return &post;
    return nullptr;
}

const Post* postMeantBy(Vector3 drop) {
    constexpr float beside = 0.5f;
    for (const Post& post : componentsOf<Post>())
        if (distance(drop, post.Foot()) <= post.Reach + beside) return &post;
    return nullptr;
}

} // namespace game
