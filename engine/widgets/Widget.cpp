#include "engine/widgets/Widget.h"

#include <algorithm>
#include <cstring>

#include "engine/widgets/Arranger.h"

namespace engine {

Vector2 pivotShare(Pivot pivot) {
    int number = static_cast<int>(pivot);
    return {static_cast<float>(number % 3) / 2, 1 - static_cast<float>(number / 3) / 2};
}

Vector2 Widget::extent() const {
    auto wide = static_cast<float>(width), high = static_cast<float>(height);
    if (width <= 0 || height <= 0) {
        Vector2 content = contentSize();
        if (width <= 0) wide = content.x;
        if (height <= 0) high = content.y;
    }
    return {std::max(wide, static_cast<float>(minimumWidth)), high};
}

Rect Widget::rect() const {
    Vector2 size = extent(), share = pivotShare(pivot);
    return {-size.x * share.x, -size.y * share.y, size.x, size.y};
}

void Widget::movePivot(Pivot to) {
    Vector2 size = extent(), way = pivotShare(to) - pivotShare(pivot);
    Transform& place = transform();
    place.setLocalPosition(place.localPosition() +
                           place.localRotation() * (place.localScale() * Vector3{size.x * way.x, size.y * way.y, 0}));
    pivot = to;
}

void Widget::redraw() { picture.repaint(); }

void Widget::onEnabled() { Arranger::add(*this); }
void Widget::onDisabled() { Arranger::remove(*this); }

void Widget::Picture::paint(Brush& brush) { of.paint(brush, of.rect(), of.shownColor); }

// ---- Detecting changed fields of derived classes, so that they need not call redraw() ----

namespace {

struct Watched {
    struct Run {
        uint32_t offset, size;
    };
    std::vector<Run> plain;
    std::vector<uint32_t> texts;
    bool known = false;
};

const Watched& watched(const ComponentKind& kind) {
    static std::vector<Watched> all;
    if (kind.index >= all.size()) all.resize(kind.index + 16);
    Watched& own = all[kind.index];
    if (own.known) return own;
    own.known = true;
    if (!kind.info) return own; // the fields of an unregistered class are not watched: it must call redraw() itself
    const auto& fields = kind.info->fields();
    for (size_t i = registered<Widget>->fields().size(); i < fields.size(); i++) {
        const Field& field = fields[i];
        if (field.type->kind == Type::Kind::Text) own.texts.push_back(field.offset);
        else if (field.type->plain || field.type->kind == Type::Kind::Reference)
            own.plain.push_back({field.offset, field.type->size});
    }
    std::sort(own.plain.begin(), own.plain.end(), [](auto& a, auto& b) { return a.offset < b.offset; });
    std::vector<Watched::Run> joined;
    for (auto& run : own.plain) {
        if (!joined.empty() && joined.back().offset + joined.back().size == run.offset) joined.back().size += run.size;
        else joined.push_back(run);
    }
    own.plain = std::move(joined);
    return own;
}

} // namespace

// Returns the hash after adding more data to it. Fields are compared by their hash, since copies of all fields would
// not stay in the processor's cache. If only one word changes, the hash always changes too.
static uint64_t hashed(uint64_t hash, const void* data, size_t size) {
    const auto* from = static_cast<const std::byte*>(data);
    const auto add = [&](uint64_t word) {
        hash = (hash ^ word) * 0x9E3779B97F4A7C15u;
        hash ^= hash >> 32;
    };
    for (; size >= 8; from += 8, size -= 8) {
        uint64_t word;
        std::memcpy(&word, from, 8);
        add(word);
    }
    uint64_t rest = size;
    for (size_t i = 0; i < size; i++) rest = rest << 8 | static_cast<uint64_t>(from[i]);
    add(rest);
    return hash;
}

bool Widget::fieldsHaveChanged() {
    const Watched& watch = watched(kind());
    const auto* self = reinterpret_cast<const std::byte*>(this);
    uint64_t hash = 1; // not 0, so that a new widget counts as changed: its `shownFields` is 0
    for (auto& run : watch.plain) hash = hashed(hash, self + run.offset, run.size);
    for (const uint32_t offset : watch.texts) {
        const auto& text = *reinterpret_cast<const std::string*>(self + offset);
        hash = hashed(hash ^ text.size(), text.data(), text.size());
    }
    return std::exchange(shownFields, hash) != hash;
}

REGISTER(Widget, Area) {
    FIELDS(width, height, minimumWidth, pivot, color, depth, touchable);
    to.field("alpha", &Widget::color, &Color::a);
    OPERATIONS(Invalidate);
}

} // namespace engine
