#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace engine {

class Object;
class Panel;
class Widget;

// Once before each picture it walks through all panels that are shown: which widget belongs to which, in what
// order they lie, how faint they are, and what has changed. For the sources of this folder.
class Arranger {
public:
    static void add(Widget& widget);
    static void remove(Widget& widget);
    static void add(Panel& panel);
    static void remove(Panel& panel);
    static const std::vector<Panel*>& panelsByDepth() { return byDepth; } // lower ones first, as last seen

    static void run();

private:
    struct Above {
        Panel* panel;
        float outside; // alpha down to the panel, itself included
        float inside;  // and from there on
        Color tint;
    };
    static void visit(Object& object, Above above);
    static Above enter(Panel& panel, const Above& above);
    static void place(Widget& widget, const Above& above);
    static void sort(Panel& panel);

    static inline std::vector<Widget*> widgets; // active ones
    static inline std::vector<Panel*> panels, inTree, byDepth;
    static inline uint32_t round = 0;
};

} // namespace engine
