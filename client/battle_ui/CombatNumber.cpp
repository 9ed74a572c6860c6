#include "client/battle_ui/CombatNumber.h"

#include <algorithm>

#include "client/Game.h"

namespace game {

static constexpr float overlap = 0.25f; // of the lines, whose letters don't fill their height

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

Vector2 CombatNumber::contentSize() const {
    layOut();
    return {std::max(number.size().x, word.size().x), number.size().y * (1 - overlap) + word.size().y};
}

void CombatNumber::paint(Brush& brush, const Rect& where, Color tinted) {
    layOut();
    TextLook look{tinted, {}, effect, effectColor, effectDistance};
    if (lowerColor) look.lowerColor = *lowerColor * tint;
    const float middle = where.x + where.width / 2;
    brush.text(word, {middle - word.size().x / 2, where.top() - number.size().y * (1 - overlap)}, look);
    brush.text(number, {middle - number.size().x / 2, where.top()}, look);
}

REGISTER(CombatNumber, Label) { FIELDS(wordScale); }

} // namespace game
