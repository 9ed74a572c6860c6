#pragma once

#include "engine/widgets/Label.h"

namespace game {

// A number over a head. Further lines below it are smaller: "+1284" and "Critical!". Its shape tells what happened also
// without colours: blows burst, healing has a heart.
class CombatNumber : public engine::Label {
public:
    float wordScale = 0.47f; // of the size
    std::string mark; // a picture of the theme at its left; empty: none
    std::string burst; // one that lies behind it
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
