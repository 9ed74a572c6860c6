#include "client/battle_ui/hud/CombatNumber.h"

#include <algorithm>

#include "client/Game.h"
#include "engine/store/Content.h"

namespace game {

// Share of the first line's height that the next line overlaps, since digits don't fill their line.
static constexpr float overlap = 0.25f;

void CombatNumber::layOut() const {
    if (text == text_ && size == size_) return;
    text_ = text;
    size_ = size;
    const size_t end = std::min(text.find('\n'), text.size());
    TextStyle style{.font = font,
                    .size = size,
                    .bold = bold,
                    .align = TextAlign::Centre,
                    .letterSpacing = letterSpacing,
                    .codes = codes};
    number.set(std::string_view(text).substr(0, end), style);
    style.size = size * wordScale;
    word.set(end < text.size() ? std::string_view(text).substr(end + 1) : "", style);
}

static const Atlas::Sprite* spriteOf(const std::string& name) {
    static Ref<Atlas> theme;
    if (!theme && !name.empty() && hasAsset<Atlas>("theme")) theme = loadAsset<Atlas>("theme");
    return theme && !name.empty() ? theme->sprite(name) : nullptr;
}

// Sizes of the picture left of the number and of the gap between the two, as shares of the number's size.
static constexpr float markSize = 0.8f, markGap = 0.08f;
static constexpr Vector2 burstRoom{1.55f, 1.4f}; // size of the picture behind the text, divided by the text's size

float CombatNumber::markWidth() const { return mark.empty() ? 0 : (markSize + markGap) * size; }

Vector2 CombatNumber::contentSize() const {
    layOut();
    const Vector2 text{std::max(markWidth() + number.size().x, word.size().x),
                       number.size().y * (1 - overlap) + word.size().y};
    return burst.empty() ? text : Vector2{text.x * burstRoom.x, text.y * burstRoom.y};
}

void CombatNumber::paint(Brush& brush, const Rect& where, Color tinted) {
    layOut();
    TextLook look{tinted, {}, effect, effectColor, effectDistance};
    if (lowerColor) look.lowerColor = *lowerColor * tint;
    const float middle = where.x + where.width / 2, lineHeight = number.size().y;
    const float top = where.top() - (burst.empty() ? 0 : where.height * (1 - 1 / burstRoom.y) / 2);
    if (const auto* flash = spriteOf(burst)) {
        constexpr float edge = 4; // screen units
        brush.sprite(*flash, where.grown(edge), {.color = burstEdge.withAlpha(burstEdge.a * tinted.a)});
        brush.sprite(*flash, where, {.color = burstColor.withAlpha(burstColor.a * tinted.a)});
    }
    const float left = middle - (markWidth() + number.size().x) / 2;
    if (const auto* sign = spriteOf(mark)) {
        const float side = markSize * size;
        brush.sprite(*sign, {left, top - lineHeight / 2 - side / 2, side, side}, {.color = Color(1, 1, 1, tinted.a)});
    }
    brush.text(word, {middle - word.size().x / 2, top - lineHeight * (1 - overlap)}, look);
    brush.text(number, {left + markWidth(), top}, look);
}

REGISTER(CombatNumber, Label) { FIELDS(wordScale, mark, burst, burstColor, burstEdge); }

} // namespace game
