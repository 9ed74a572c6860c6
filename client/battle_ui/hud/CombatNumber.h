#pragma once

#include "engine/widgets/Label.h"

namespace game {

// A number over a unit's head, for damage or healing. Further lines of its text are smaller, for example "Critical!".
// Players who can't tell the colours apart recognize a critical hit by its star shape, and healing by its heart.
class CombatNumber : public engine::Label {
public:
    float wordScale = 0.47f; // size of the further lines, as a share of the number's size
    std::string mark; // name of the theme's picture left of the number, for example "heart"; empty: none
    std::string burst; // name of the theme's picture behind the text; empty: none
    engine::Color burstColor, burstEdge;

    void paint(engine::Brush& brush, const engine::Rect& where, engine::Color color) override;
    engine::Vector2 contentSize() const override;

private:
    void layOut() const;
    float markWidth() const;
    mutable engine::TextLayout number, word;
    mutable std::string text_;
    mutable float size_ = 0;
};

} // namespace game
