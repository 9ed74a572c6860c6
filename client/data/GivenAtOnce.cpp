/*
 * Sorts products into reward kinds by finding the span of PRODUCT_TYPE values that contains them.
 */
#include "client/data/GivenAtOnce.h"

namespace game {

REWARD_TYPE givenAtOnce(PRODUCT_TYPE product) {
    using enum PRODUCT_TYPE;
    static constexpr struct {
        PRODUCT_TYPE first, last;
        REWARD_TYPE kind;
    } ranges[] = {{RARE_SCROLL_1, RARE_SCROLL_HONOR_1, REWARD_TYPE::RARE_SCROLL},
                  {KEY_100, KEY_HONOR_10, REWARD_TYPE::KEY},
                  {ARENA_MAX, ARENA_MAX, REWARD_TYPE::ARENA_KEY},
                  {GOLD_70000, GOLD_1020000, REWARD_TYPE::GOLD},
                  {GOLDENTICKET, GOLDENTICKET, REWARD_TYPE::GOLDEN_TICKET},
                  {CASH_1, CASH_6, REWARD_TYPE::CASH},
                  {MAXMON_1, SOULHERO, REWARD_TYPE::HERO},
                  {FIRE_GHOSTNASSER, SOULSTONE_SKILLMON, REWARD_TYPE::HERO}};
    // Both ends belong to a range, so ARENA_MAX to ARENA_MAX matches one product. The test relies
    // on the order of the members in PRODUCT_TYPE: one inserted within a span takes its kind.
    for (auto& range : ranges)
        if (range.first <= product && product <= range.last) return range.kind;
    return REWARD_TYPE::NONE;
}

} // namespace game
