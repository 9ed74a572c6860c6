#include "engine/core/Template.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Event.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

std::map<std::string, std::string, std::less<>>& theme() {
    static auto* values = new std::map<std::string, std::string, std::less<>>;
    return *values;
}

struct Pair {
    std::string key; // empty: a word alone, such as "hidden"
    std::string value;
    bool quoted = false;
};

struct Line {
    int number;
    int indent;
    std::string text;
};

// Cuts a text into words at blanks. Quotes and brackets hold together; quotes stay, so that a value knows of them.
std::vector<std::string> words(std::string_view text) {
    std::vector<std::string> list;
    std::string word;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (quoted) {
            word += c;
            if (c == '\\' && i + 1 < text.size()) word += text[++i];
            else if (c == '"') quoted = false;
            continue;
        }
        if (depth == 0 && (c == ' ' || c == '\t')) {
            if (!word.empty()) list.push_back(std::exchange(word, {}));
            continue;
        }
        if (c == '"') quoted = true;
        if (c == '(' || c == '{' || c == '[') depth++;
        if (c == ')' || c == '}' || c == ']') depth--;
        word += c;
    }
    if (quoted) throw FormatError("a quote without an end");
    if (depth != 0) throw FormatError("a bracket without its partner");
    if (!word.empty()) list.push_back(word);
    return list;
}

bool isQuoted(std::string_view value) { return value.size() >= 2 && value.front() == '"' && value.back() == '"'; }

std::string plainText(std::string_view value) {
    if (!isQuoted(value)) return std::string(value);
    std::string text;
    for (size_t i = 1; i + 1 < value.size(); i++) {
        if (value[i] != '\\') text += value[i];
        else if (value[++i] == 'n') text += '\n';
        else text += value[i];
    }
    return text;
}

std::pair<std::string, std::string> keyAndValue(const std::string& word) {
    size_t sign = word.find('=');
    if (sign == std::string::npos) return {word, {}};
    return {word.substr(0, sign), word.substr(sign + 1)};
}

// What stands between brackets, cut at blanks and commas.
std::vector<std::string> entries(std::string_view value, char open, char close) {
    if (value.size() < 2 || value.front() != open || value.back() != close)
        throw FormatError(format("\"{0}\" should stand in {1}{2}", value, std::string(1, open), std::string(1, close)));
    std::string inside(value.substr(1, value.size() - 2));
    int depth = 0;
    bool quoted = false;
    for (char& c : inside) {
        if (c == '"') quoted = !quoted;
        if (quoted) continue;
        if (c == '(' || c == '{' || c == '[') depth++;
        if (c == ')' || c == '}' || c == ']') depth--;
        if (c == ',' && depth == 0) c = ' ';
    }
    return words(inside);
}

class ObjectReader {
public:
    ObjectReader(std::string_view text, const std::string& file) : file(file) { cut(text); }

    std::vector<Object*> read() {
        size_t at = 0;
        std::vector<Object*> roots;
        while (at < lines.size()) {
            if (!lines[at].text.starts_with('[')) {
                fault(lines[at].number, "an object in square brackets expected");
                at++;
                continue;
            }
            if (Object* root = readObject(at, nullptr)) roots.push_back(root);
        }
        for (auto& link : links) guarded(link.line, [&] { resolve(link, roots); });
        if (!faults.empty()) {
            for (Object* root : roots) root->destroy();
            throw FormatError(joined(faults, "\n"));
        }
        return roots;
    }

private:
    struct Link { // bound when the whole tree stands
        int line;
        Object* from;
        const Type* type;
        void* value;
        std::string text;
    };

    std::string file;
    std::vector<Line> lines;
    std::vector<Link> links;
    std::vector<std::string> faults;

    void fault(int line, std::string_view what) { faults.push_back(format("{0}:{1}: {2}", file, line, what)); }
    template <class F>
    void guarded(int line, F&& f) {
        try {
            f();
        } catch (const Error& error) {
            fault(line, error.what());
        }
    }

    void cut(std::string_view text) {
        int number = 0;
        int open = 0; // brackets that go on in the next line
        while (!text.empty()) {
            size_t end = text.find('\n');
            std::string_view line = text.substr(0, end);
            text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
            number++;
            if (line.ends_with('\r')) line.remove_suffix(1);
            int indent = 0;
            while (!line.empty() && (line[0] == ' ' || line[0] == '\t')) {
                indent += line[0] == '\t' ? 4 : 1;
                line.remove_prefix(1);
            }
            std::string kept;
            bool quoted = false;
            for (size_t i = 0; i < line.size(); i++) {
                char c = line[i];
                if (!quoted && c == '#' && (i == 0 || line[i - 1] == ' ') && (i + 1 == line.size() || line[i + 1] == ' ')) break;
                if (c == '"' && (i == 0 || line[i - 1] != '\\')) quoted = !quoted;
                if (!quoted) open += c == '{' || c == '(' || c == '[' ? 1 : c == '}' || c == ')' || c == ']' ? -1 : 0;
                kept += c;
            }
            while (kept.ends_with(' ')) kept.pop_back();
            if (kept.empty()) continue;
            if (continues) lines.back().text += " " + kept;
            else lines.push_back({number, indent, kept});
            continues = open > 0;
        }
    }
    bool continues = false;

    Object* readObject(size_t& at, Object* parent) {
        Line line = lines[at++];
        size_t close = line.text.find(']');
        std::string name = line.text.substr(1, close - 1);
        Object* object = nullptr;
        guarded(line.number, [&] {
            if (close == std::string::npos) throw FormatError("a name without its closing bracket");
            std::vector<std::vector<std::string>> groups(1); // " : " begins a component in the same line
            for (std::string& word : words(std::string_view(line.text).substr(close + 1))) {
                if (word == ":") groups.emplace_back();
                else groups.back().push_back(std::move(word));
            }
            object = makeObject(name, groups[0], parent);
            for (size_t i = 1; i < groups.size(); i++)
                if (!groups[i].empty()) readComponent(*object, groups[i], line.number);
        });
        if (!object) object = &World::makeTemplate(name, parent); // goes on, to find more faults
        while (at < lines.size() && lines[at].indent > line.indent) {
            if (lines[at].text.starts_with('[')) {
                readObject(at, object);
                continue;
            }
            Line own = lines[at++];
            guarded(own.number, [&] {
                auto parts = words(own.text);
                while (at < lines.size() && lines[at].indent > own.indent && !lines[at].text.starts_with('['))
                    for (auto& word : words(lines[at++].text)) parts.push_back(word);
                readComponent(*object, parts, own.number);
            });
        }
        return object;
    }

    Object* makeObject(const std::string& name, const std::vector<std::string>& attributes, Object* parent) {
        Object* object = nullptr;
        for (auto& word : attributes)
            if (auto [key, value] = keyAndValue(word); key == "use") {
                Object* source = loadTemplate(value);
                if (!source) throw FormatError(format("there is no template \"{0}\" to use", value));
                object = &copyTemplate(*source, parent);
                object->setName(name);
            }
        if (!object && parent) // a child that an included template brought along
            for (Object& child : parent->children())
                if (child.name() == name && included(*parent)) object = &child;
        if (!object) object = &World::makeTemplate(name, parent);
        if (parent && object->layer() == 0) object->setLayerBelow(parent->layer());

        Transform& transform = object->transform();
        for (auto& word : attributes) {
            auto [key, value] = keyAndValue(word);
            if (key == "use") continue;
            else if (key == "at") transform.setLocalPosition(vector(value, 0));
            else if (key == "turn") transform.setLocalRotation(Quaternion::euler(vector(value, 0)));
            else if (key == "scale") transform.setLocalScale(vector(value, 1));
            else if (key == "tag") object->setTag(Name(value));
            else if (key == "layer") object->setLayerBelow(layerNumber(value));
            else if (word == "hidden") object->show(false);
            else if (word == "shown") object->show(true);
            else throw FormatError(format("an object knows no \"{0}\" (at, turn, scale, tag, layer, hidden, use)", word));
        }
        return object;
    }

    std::vector<const Object*> includedRoots;
    bool included(const Object& object) const {
        return std::any_of(includedRoots.begin(), includedRoots.end(), [&](auto* root) { return object.isBelow(*root); });
    }
    Object& copyTemplate(const Object& source, Object* parent) {
        Object& copy = cloneTemplate(source, parent);
        includedRoots.push_back(&copy);
        return copy;
    }

    // "3" for all, "3,4" or "3,4,5"
    static Vector3 vector(const std::string& text, float rest) {
        auto parts = split(text, ',');
        auto number = [](const std::string& part) {
            const std::string* named = themeValue(part);
            return toFloat(named ? *named : part);
        };
        if (parts.size() == 1 && rest == 1) return Vector3::one() * number(parts[0]);
        if (parts.size() < 2 || parts.size() > 3) throw FormatError(format("\"{0}\" is no place: two or three numbers", text));
        return {number(parts[0]), number(parts[1]), parts.size() == 3 ? number(parts[2]) : rest};
    }

    void readComponent(Object& object, const std::vector<std::string>& parts, int line) {
        const ClassInfo* info = ClassInfo::find(parts[0]);
        if (!info || !info->create) throw FormatError(format("there is no component \"{0}\"", parts[0]));
        Component* component = nullptr;
        if (included(object))
            for (Component& own : object.components())
                if (own.kind().info == info) component = &own;
        if (!component) component = &object.add(*info);
        for (size_t i = 1; i < parts.size(); i++) {
            auto [key, value] = keyAndValue(parts[i]);
            if (parts[i] == "off" || parts[i] == "on") {
                component->setEnabled(parts[i] == "on");
                continue;
            }
            guarded(line, [&, &key = key, &value = value] {
                const Field* field = info->field(Name(key));
                if (!field) throw FormatError(format("{0} has no field \"{1}\"", info->name(), key));
                readValue(*field->type, field->in(component), value, object, line);
            });
        }
    }

    void readValue(const Type& type, void* into, const std::string& value, Object& from, int line) {
        using Kind = Type::Kind;
        switch (type.kind) {
            case Kind::Text: *static_cast<std::string*>(into) = plainText(value); return;
            case Kind::Reference:
            case Kind::Event: links.push_back({line, &from, &type, into, value}); return;
            case Kind::Optional:
                if (value == "none") type.empty(into);
                else readValue(type.element(), type.fill(into), value, from, line);
                return;
            case Kind::List: {
                auto parts = value.starts_with('[') ? entries(value, '[', ']') : std::vector{value};
                type.resize(into, parts.size());
                for (size_t i = 0; i < parts.size(); i++) readValue(type.element(), type.item(into, i), parts[i], from, line);
                return;
            }
            case Kind::Map: {
                type.resize(into, 0);
                auto parts = entries(value, '{', '}');
                const Type& key = type.key();
                std::vector<void*> values;
                for (auto& part : parts) { // first all entries, so that none moves any more
                    auto name = keyAndValue(part).first;
                    std::unique_ptr<std::byte[]> place(new std::byte[key.size]);
                    key.construct(place.get());
                    setFromText(key, place.get(), plainText(name));
                    type.insert(into, place.get());
                    key.destroy(place.get());
                }
                for (size_t i = 0; i < parts.size(); i++)
                    readValue(type.element(), type.item(into, i), keyAndValue(parts[i]).second, from, line);
                return;
            }
            case Kind::Record: {
                const ClassInfo* info = type.record();
                if (!info) throw FormatError("a record that is not registered");
                for (auto& part : entries(value, '{', '}')) {
                    auto [key, inner] = keyAndValue(part);
                    const Field* field = info->field(Name(key));
                    if (!field) throw FormatError(format("{0} has no field \"{1}\"", info->name(), key));
                    readValue(*field->type, field->in(into), inner, from, line);
                }
                return;
            }
            default: {
                const std::string* named = themeValue(value);
                setFromText(type, into, named ? *named : plainText(value));
            }
        }
    }

    // ---- References ----

    // "Box/Text" from the root or from where it is written; "." is that object; a name alone may stand anywhere, once.
    Object& objectAt(Object& from, const std::string& path) {
        if (path.empty() || path == ".") return from;
        Object& root = from.root();
        if (path == root.name()) return root;
        if (Object* below = from.findPath(path)) return *below;
        if (Object* below = root.findPath(path)) return *below;
        std::vector<Object*> matches;
        auto search = [&](auto& self, Object& object) -> void {
            if (object.name() == path) matches.push_back(&object);
            for (Object& child : object.children()) self(self, child);
        };
        search(search, root);
        if (matches.empty()) throw FormatError(format("there is no object \"{0}\" here", path));
        if (matches.size() > 1) throw FormatError(format("there are several objects \"{0}\": write the path", path));
        return *matches[0];
    }

    // "Path" or "Path:Class"
    Tracked& target(Object& from, const std::string& text, const Type& type) {
        size_t colon = text.find(':');
        Object& object = objectAt(from, text.substr(0, colon));
        if (colon != std::string::npos) {
            std::string kind = text.substr(colon + 1);
            for (Component& component : object.components())
                if (kind == component.className() && type.fit(&component)) return component;
            throw FormatError(format("\"{0}\" has no {1} that fits", object.name(), kind));
        }
        if (type.fit(&object)) return object;
        for (Component& component : object.components())
            if (type.fit(&component)) return component;
        const ClassInfo* wanted = type.targetClass();
        throw FormatError(format("\"{0}\" has no {1}", object.name(), wanted ? wanted->name() : "component that fits"));
    }

    void resolve(Link& link, const std::vector<Object*>&) {
        if (link.type->kind == Type::Kind::Event) {
            auto* event = static_cast<Event*>(link.value);
            for (auto& part : link.text.starts_with('[') ? entries(link.text, '[', ']') : std::vector{link.text})
                event->bindings.push_back(binding(*link.from, part));
            return;
        }
        auto* reference = static_cast<AnyRef*>(link.value);
        if (link.text == "none") return reference->set(nullptr);
        if (link.type->target == Type::Target::Asset) {
            Asset* asset = findAsset(link.type->targetName(), plainText(link.text));
            if (!asset) throw FormatError(format("there is no {0} \"{1}\"", link.type->targetName(), link.text));
            return reference->set(asset);
        }
        if (link.text.starts_with('@')) {
            Object* root = loadTemplate(link.text.substr(1));
            if (!root) throw FormatError(format("there is no template \"{0}\"", link.text.substr(1)));
            return reference->set(&target(*root, ".", *link.type));
        }
        reference->set(&target(*link.from, link.text, *link.type));
    }

    // "OnClose", "Popup.OnClose", "Popup:MessageBox.OnAnswer(Yes)"
    Event::Binding binding(Object& from, std::string text) {
        Event::Binding binding;
        if (size_t open = text.find('('); open != std::string::npos) {
            std::string argument = text.substr(open + 1, text.size() - open - 2);
            text.resize(open);
            binding.hasArgument = true;
            binding.argument.set(argument.empty() ? nullptr : &target(from, argument, typeOf<Ref<Tracked>>()));
        }
        size_t dot = text.rfind('.');
        std::string operation = dot == std::string::npos ? text : text.substr(dot + 1);
        std::string where = dot == std::string::npos ? "." : text.substr(0, dot);
        size_t colon = where.find(':');
        binding.operation = Name(operation);
        // Without a path: the nearest object upward that can do it.
        for (Object* object = &objectAt(from, where.substr(0, colon)); object; object = dot == std::string::npos ? object->parent() : nullptr)
            for (Component& component : object->components()) {
                if (colon != std::string::npos && where.substr(colon + 1) != component.className()) continue;
                size_t count = 0;
                if (component.kind().info && component.kind().info->operations(binding.operation, count)) {
                    binding.target = component;
                    return binding;
                }
            }
        throw FormatError(format("nothing here has an operation \"{0}\"", text));
    }
};

const AssetKind templates("template", "templates", {".txt"}, [](std::string name, std::string text, const ContentSource&) {
    auto roots = readObjects(text, name);
    if (roots.size() != 1) throw FormatError(format("{0}: a template has one object at its root, not {1}", name, roots.size()));
    return std::make_unique<Template>(name, *roots[0]);
});

} // namespace

Template::~Template() { root.destroy(); }

Object* loadTemplate(const std::string& name) {
    auto found = loadAsset<Template>(name);
    return found ? &found->root : nullptr;
}

std::vector<Object*> readObjects(std::string_view text, const std::string& file) { return ObjectReader(text, file).read(); }

void addThemeValue(const std::string& name, const std::string& value) { theme()[name] = value; }

void readTheme(std::string_view text) {
    for (auto& line : split(text, '\n')) {
        std::string_view kept = trimmed(std::string_view(line).substr(0, line.find('#')));
        size_t sign = kept.find('=');
        if (sign != std::string_view::npos)
            addThemeValue(std::string(trimmed(kept.substr(0, sign))), std::string(trimmed(kept.substr(sign + 1))));
    }
}

const std::string* themeValue(std::string_view name) {
    auto at = theme().find(name);
    return at == theme().end() ? nullptr : &at->second;
}

} // namespace engine
