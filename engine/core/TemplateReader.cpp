/*
 * Turns the indented text of a template or scene into trees of objects, in two steps. First
 * readLine() takes the text line by line, makes objects and components and sets plain fields,
 * while values that hold references wait in `late`. At the end of the text, read() indexes the
 * objects by name and reads those values, which can therefore name objects further down. Used
 * templates are cloned, and the lines below them change the clone. Errors are collected with their
 * line by guarded(), and reading goes on. A template is loaded at once through its AssetKind, or
 * spread over frames by readAhead().
 */
#include "engine/core/TemplateReader.h"

#include <algorithm>
#include <chrono>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Lines.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/core/Task.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

// A template whose text is being read. References to its root work already, so that templates can refer to each other.
struct BeingRead {
    const std::string& name;
    const TemplateReader& reader;
};
std::vector<BeingRead> beingRead;

const TemplateReader* readerOf(const std::string& name) {
    for (auto& entry : beingRead)
        if (entry.name == name) return &entry.reader;
    return nullptr;
}

Object& templateRoot(const std::string& name) {
    if (auto* reader = readerOf(name)) {
        // The root exists as soon as the first object has been made. If there is none, the other
        // template is still at the "use=" of its first object, and that chain has led back here.
        if (!reader->objects().empty()) return *reader->objects()[0];
        throw FormatError(format("the templates \"{0}\" and this one use each other", name));
    }
    auto* found = static_cast<Template*>(findAsset(Template::kind, name));
    if (!found) throw FormatError(format("there is no template \"{0}\"", name));
    return found->root;
}

const Template& templateToUse(const std::string& name) {
    // A clone needs the finished tree, so a template that is being read is refused here even if it
    // has a root. The call of templateRoot() loads the template and reports a missing one; the
    // second search gets the Template itself, whose parameters are needed, too.
    if (readerOf(name)) throw FormatError(format("the template \"{0}\" would hold itself", name));
    templateRoot(name);
    return *static_cast<Template*>(findAsset(Template::kind, name));
}

template <class T>
T* nth(const Object::Walk<T>& list, int index) {
    for (T& one : list)
        if (index-- == 0) return &one;
    return nullptr;
}
template <class T>
int indexOf(const Object::Walk<T>& list, const T& wanted) {
    int index = 0;
    for (T& one : list) {
        if (&one == &wanted) return index;
        index++;
    }
    return -1;
}

bool isParameter(std::string_view value) {
    return value.size() > 1 && value[0] == '$' && isalpha(static_cast<uint8_t>(value[1]));
}

struct Pair {
    std::string_view key, value;
    bool hasValue = false;
};

Pair cut(std::string_view word) { // splits "key=value", whose key may stand in quotes
    // Skips a quoted key, so a "=" within the quotes does not count; an unclosed quote makes the
    // whole word a key without a value. The search then stops at a quote or bracket, too:
    // "size=30" gives "size" and "30", while "{a=1}" is not cut, since its "=" is behind the
    // bracket.
    size_t from = word.starts_with('"') ? std::min(word.find('"', 1), word.size() - 1) + 1 : 0;
    size_t sign = word.find_first_of("=\"([{", from);
    if (sign == word.npos || word[sign] != '=') return {word, word.substr(word.size()), false};
    return {word.substr(0, sign), word.substr(sign + 1), true};
}

// Storage for a value of a type that is only known at run time.
struct AnyValue {
    explicit AnyValue(const Type& type) : type(type), bytes(new std::byte[type.size]) { type.construct(get()); }
    AnyValue(const AnyValue&) = delete;
    ~AnyValue() { type.destroy(get()); }
    void* get() const { return bytes.get(); }

    const Type& type;
    std::unique_ptr<std::byte[]> bytes;
};

int depthChange(char c) { return c == '(' || c == '{' || c == '[' ? 1 : c == ')' || c == '}' || c == ']' ? -1 : 0; }

// Calls f with the index of each character that is not within quotes or brackets. The brackets themselves are included.
template <class F>
void eachOutside(std::string_view text, F&& f) {
    int depth = 0;
    for (size_t i = 0; i < text.size(); i++) {
        if (text[i] == '"') {
            for (i++; i < text.size() && text[i] != '"'; i++)
                if (text[i] == '\\') i++;
            continue;
        }
        int change = depthChange(text[i]);
        // A closing bracket lowers the depth before the test and an opening one raises it after,
        // which is why f gets both: 0 and 4 for "[a b]". The three kinds of brackets share one
        // depth.
        if (change < 0) depth--;
        if (depth == 0) f(i);
        if (change > 0) depth++;
    }
}

// Whether the whole value is in one pair of brackets: true for "[a b]", false for "[a] [b]".
bool standsIn(std::string_view value, char bracket) {
    if (!value.starts_with(bracket)) return false;
    size_t end = 0;
    // `end` becomes the next outside index after the first bracket. In "[a b]" that is 4, and 4 +
    // 1 is the size. In "[a] [b]" it is 2, with a size of 7. For "[a" it stays 0, which does not
    // fit either.
    eachOutside(value, [&](size_t at) {
        if (at > 0 && end == 0) end = at;
    });
    return end + 1 == value.size();
}

std::vector<std::string_view> splitAtCommas(std::string_view value) {
    std::vector<std::string_view> parts;
    size_t from = 0;
    eachOutside(value, [&](size_t at) {
        if (value[at] != ',') return;
        if (at > from) parts.push_back(value.substr(from, at - from));
        from = at + 1;
    });
    if (from < value.size()) parts.push_back(value.substr(from));
    return parts;
}

// Returns the entries of a list: [a b] and [a, b] have two. [a,b] has two if `commasCut` is true, otherwise one.
std::vector<std::string_view> entries(std::string_view value, bool commasCut) {
    std::vector<std::string_view> parts;
    // Drops the first and last character unseen, so the caller must have checked the brackets with
    // standsIn().
    std::string_view inside = value.substr(1, value.size() - 2);
    for (auto word = takeWordAcrossLines(inside); !word.empty(); word = takeWordAcrossLines(inside)) {
        if (commasCut) {
            for (auto part : splitAtCommas(word)) parts.push_back(part);
            continue;
        }
        // Here a comma can belong to an entry: "[3,4, 5,6]" gives the words "3,4," and "5,6", and
        // just the comma at the end is a separator.
        if (word.ends_with(',')) word.remove_suffix(1);
        if (!word.empty()) parts.push_back(word);
    }
    return parts;
}

bool isWrittenWithCommas(const Type& type) {
    using Kind = Type::Kind;
    if (type.kind == Kind::Optional) return isWrittenWithCommas(type.element());
    return type.kind == Kind::Vector2 || type.kind == Kind::Vector3 || type.kind == Kind::Vector4 ||
           type.kind == Kind::Rotation || type.kind == Kind::Record;
}

const std::string* ofTheme(std::string_view value) {
    // Digits, signs and quotes come before "A" in ASCII, so numbers and quoted text skip the
    // search. The cast keeps bytes above 127, as in UTF-8 names, from being negative. A colour
    // such as "FF0000" is looked up, and stays as written if the theme has no such name.
    bool mayBeName = !value.empty() && static_cast<uint8_t>(value[0]) >= 'A' && value[0] != '[' && value[0] != '{';
    return mayBeName ? themeValue(value) : nullptr;
}

float number(std::string_view text) {
    const std::string* known = ofTheme(text);
    return toFloat(known ? std::string_view(*known) : text);
}

// Reads "3,4,5" or, with `defaultZ` as z, "3,4". If `defaultZ` is 1, the vector is a scale, and "2" means "2,2,2".
Vector3 vector(std::string_view text, float defaultZ) {
    auto parts = splitAtCommas(text);
    if (parts.size() == 1 && defaultZ == 1) return Vector3::one() * number(parts[0]);
    if (parts.size() < 2 || parts.size() > 3) throw FormatError(format("\"{0}\" should be two or three numbers", text));
    return {number(parts[0]), number(parts[1]), parts.size() == 3 ? number(parts[2]) : defaultZ};
}

} // namespace

// ---- Lines ----

TemplateReader::TemplateReader(std::string text, std::string file)
    : text(std::move(text)), file(std::move(file)), rest(this->text) {
    // `rest` and the values in `late` are views into the member `text`, which must therefore stay
    // unchanged while the reader is in use. The UTF-8 byte order mark is cut from `rest` alone;
    // line numbers still count from the start of `text`.
    if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);
}

TemplateReader::~TemplateReader() {
    for (Object* root : roots) root->destroy();
}

std::vector<Object*> TemplateReader::take() { return std::exchange(roots, {}); }

std::vector<Template::Parameter> TemplateReader::parameters() const {
    std::vector<Template::Parameter> list;
    for (const Parameter& parameter : declared) {
        const Object* object = &parameter.component->object();
        if (!object->isBelow(*roots[0])) continue;
        Template::Parameter& entry = list.emplace_back();
        entry.name = parameter.name;
        entry.component = indexOf(object->components(), *parameter.component);
        entry.field = parameter.field;
        // Climbs to the root and puts each index in front, so the path reads from the top: {0, 1}
        // is the second child of the root's first child. This must come before take(), which
        // empties `roots`.
        for (; object != roots[0]; object = object->parent())
            entry.path.insert(entry.path.begin(), indexOf(object->parent()->children(), *object));
    }
    return list;
}

float TemplateReader::progress() const {
    auto share = [](size_t done, size_t all) {
        return all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 1;
    };
    return (share(text.size() - rest.size(), text.size()) + (rest.empty() ? share(lateDone, late.size()) : 0)) / 2;
}

// `lines` is a budget for text lines and late values together. The result is true while work is
// left, and the next call goes on where this one stopped.
bool TemplateReader::read(int lines) {
    for (; !rest.empty() && lines > 0; lines--) readLine();
    if (!rest.empty()) return true;
    // Filled when the last line has been read and the trees are complete. Parents are entered
    // before their children, so that objectAt() meets a root first.
    if (named.empty()) {
        auto enter = [&](auto& self, Object& object) -> void {
            named[object.name()].push_back(&object);
            for (Object& child : object.children()) self(self, child);
        };
        for (Object* root : roots) enter(enter, *root);
    }
    for (; lateDone < late.size() && lines > 0; lines--) {
        // The count goes up before the value is read, since binding() finds its field at
        // late[lateDone - 1]. A value that throws is not read again.
        Late value = late[lateDone++];
        from = &value.component->object();
        place = value.value;
        guarded([&] {
            try {
                readValue(*value.field->type, value.field->in(value.component), value.value);
            } catch (const Error& error) {
                throw FormatError(
                    format("{0} ({1}.{2})", error.what(), value.component->className(), value.field->name.text()));
            }
        });
    }
    return lateDone < late.size();
}

template <class F>
void TemplateReader::guarded(F&& work) {
    // An inner guarded() catches the error first, so the outer work does not stop: a bad word
    // costs that word, not the rest of its line.
    try {
        work();
    } catch (const Error& error) {
        constexpr size_t maxFaults = 1000; // a limit, since finding the line of each fault takes time
        if (faults_.size() == maxFaults) return;
        auto line = 1 + std::count(text.data(), place.data(), '\n');
        // Late values are read after the text, so their faults can belong to earlier lines.
        // Inserting at the upper bound keeps the list in order of lines, and faults of one line in
        // the order they were found. `faults_` and `faultLines` are parallel and must grow
        // together.
        auto at = std::upper_bound(faultLines.begin(), faultLines.end(), line);
        faults_.insert(faults_.begin() + (at - faultLines.begin()), format("{0}:{1}: {2}", file, line, error.what()));
        faultLines.insert(at, line);
    }
}

void TemplateReader::readLine() {
    int indent = takeIndent(rest);
    place = rest;
    guarded([&] {
        auto word = takeWord(rest);
        if (word.empty()) return;
        // Has to be found before the loop below closes objects, because that changes open.back().
        // Closing those with the same or a larger indent leaves the parent on top: with [A] at 0
        // and [B] at 2, a further [C] at 2 closes B and goes into A.
        bool deeper = !open.empty() && indent > open.back().indent;
        while (!open.empty() && open.back().indent >= indent) open.pop_back();
        if (word.starts_with('[')) return beginObject(word, indent);
        if (open.empty()) throw FormatError("an object in square brackets expected");

        // Such a line adds words to the object or component before it instead of naming a new
        // component. After a component at indent 2, a line with "size=3" at 2 goes on with it, and
        // so does a line at 4 whatever its first word. Directly below an object line the first
        // word needs a "=", as componentIndent is INT_MAX there. If an object was closed, `deeper`
        // is false and the line begins a component.
        bool goesOnHere = deeper && (cut(word).hasValue || indent > componentIndent);
        if (!goesOnHere) componentIndent = indent;
        readWords(word, !goesOnHere);
    });
    takeLineEnd(rest);
}

void TemplateReader::readWords(std::string_view word, bool beginsComponent) {
    for (; !word.empty(); word = takeWord(rest)) {
        place = word;
        if (word == ":") {
            beginsComponent = true;
            continue;
        }
        guarded([&] {
            // In "[Title] at=3,4 : Label text=Hi" the word "at=3,4" goes to the object. The colon
            // sets beginsComponent, "Label" uses it up, and "text=Hi" then goes to the new
            // component.
            if (std::exchange(beginsComponent, false)) {
                owner = Owner::Unknown; // if componentCalled throws, the owner stays Unknown and the fields are skipped
                component = &componentCalled(word);
                owner = Owner::Component;
            } else if (owner == Owner::Component) {
                setField(word);
            } else if (owner == Owner::Object) {
                setAttribute(*open.back().object, word);
            }
        });
        place = rest;
    }
}

// ---- Objects ----

// Counts a new object, or all objects of a used template, and ends the reading if there are too many. If each template
// uses the next one several times, a few short texts could otherwise fill the memory, or nest too deeply for the stack.
void TemplateReader::count(const Object* used, int depth) {
    constexpr int maxMade = 20000, maxDepth = 200;
    // A used template of three objects with two components each adds 9. Because beginObject()
    // counts before it clones, a tree over the limit is not built.
    made++;
    if (used)
        for ([[maybe_unused]] const Component& component : used->components()) made++;
    if (made > maxMade || depth > maxDepth) {
        rest = {};
        throw FormatError(made > maxMade ? "too many objects and components" : "objects are nested too deeply");
    }
    if (!used) return;
    for (const Object& child : used->children()) count(&child, depth + 1);
}

void TemplateReader::beginObject(std::string_view word, int indent) {
    Object* parent = open.empty() ? nullptr : open.back().object;
    std::string name(word.substr(1, word.size() - 2));
    Open entry{nullptr, indent, true, {}};
    const Template* used = nullptr;
    // Guarded on its own: if the template is missing, the fault is noted and an object without it
    // is used instead, so the lines below still have a parent.
    guarded([&] {
        if (!word.ends_with(']')) throw FormatError("behind an object's name comes a blank");
        // Looks ahead in a copy of `rest`, as the template must be known before the object exists.
        // The words are read again at the end of this method, where setAttribute() passes over
        // "use".
        std::string_view ahead = rest;
        for (auto next = takeWord(ahead); !next.empty() && next != ":"; next = takeWord(ahead))
            if (next.starts_with("use=")) used = &templateToUse(withoutQuotes(next.substr(4)));
    });
    count(used ? &used->root : nullptr, static_cast<int>(open.size()));
    if (used) {
        entry.object = &cloneTemplate(used->root, parent);
        // Translates each parameter from the template's tree to the clone by index, which needs
        // the same order of children and components in both. An empty path is the root.
        for (auto& parameter : used->parameters) {
            Object* object = entry.object;
            for (int index : parameter.path) object = nth(object->children(), index);
            entry.parameters.push_back(
                {parameter.name, nth(object->components(), parameter.component), parameter.field});
        }
        // A template whose root object is made from another template has that template's parameters, too.
        if (!parent) declared = entry.parameters;
        entry.object->setName(name);
        added.insert(entry.object);
    }
    // Inside a clone, a name without "use=" means the child that the template brought along, and
    // the lines below change it. Children that this text added are passed over, so they stay apart
    // from those of the template. If no child fits, a new object is made.
    if (!entry.object && parent && open.back().included)
        for (Object& child : parent->children())
            if (!entry.object && child.name() == name && !added.contains(&child)) {
                entry.object = &child;
                changed.insert(&child);
            }
    if (!entry.object) {
        entry.object = &World::makeTemplate(name, parent);
        entry.included = false;
        added.insert(entry.object);
    }
    if (!parent) roots.push_back(entry.object);
    // Layer 0 counts as not set. This comes before the attributes of the line, so "layer=" still
    // wins.
    if (parent && entry.object->layer() == 0) entry.object->setLayerBelow(parent->layer());
    open.push_back(entry);

    owner = Owner::Object;
    componentIndent = INT_MAX;
    if (auto next = takeWord(rest); !next.empty()) readWords(next, false);
}

void TemplateReader::setAttribute(Object& object, std::string_view word) {
    Transform& transform = object.transform();
    auto [key, value, hasValue] = cut(word);
    bool isKnown = false;
    // There is no break: one parameter name can stand for several fields, and "size=30" then sets
    // them all. Parameters come before the built-in words, so one called "at" hides the position.
    // A value such as "$big" declares the field again, as a parameter of the template being read.
    for (const Parameter& parameter : open.back().parameters)
        if (parameter.name == key) {
            setField(*parameter.component, *parameter.field, value, hasValue);
            isKnown = true;
        }
    if (isKnown || key == "use") return;
    else if (key == "at") transform.setLocalPosition(vector(value, 0));
    else if (key == "turn") transform.setLocalRotation(Quaternion::euler(vector(value, 0)));
    else if (key == "scale") transform.setLocalScale(vector(value, 1));
    else if (key == "tag") object.setTag(Name(withoutQuotes(value)));
    else if (key == "layer") object.setLayerBelow(layerNumber(withoutQuotes(value)));
    else if (word == "hidden") object.show(false);
    else if (word == "shown") object.show(true);
    else
        throw FormatError(
            format("an object has no \"{0}\" (at, turn, scale, tag, layer, hidden, shown, use, or a "
                   "parameter of the template that it uses)",
                   word));
}

// ---- Components and their fields ----

Component& TemplateReader::componentCalled(std::string_view name) {
    bool another = name.starts_with('+');
    if (another) name.remove_prefix(1);
    const ClassInfo* info = ClassInfo::find(name);
    made++;
    if (!info || !info->create) throw FormatError(format("there is no component \"{0}\"", name));
    Open& current = open.back();
    Component* own = nullptr;
    // In a clone, "Label" means the first Label that is there, and "+Label" adds another. In an
    // object that is new in this text, "Label" adds one even if it has one already.
    if (current.included && !another)
        for (Component& there : current.object->components())
            if (!own && there.kind().info == info) own = &there;
    if (own && std::ranges::find(current.mentioned, own) != current.mentioned.end())
        throw FormatError(format("a second {0} would change the first one; write +{0}", name));
    if (!own) own = &current.object->add(*info);
    current.mentioned.push_back(own);
    return *own;
}

void TemplateReader::setField(std::string_view word) {
    auto [key, value, hasValue] = cut(word);
    const ClassInfo& info = *component->kind().info;
    const Field* field = info.field(Name(key));
    if (word == "on" || word == "off") {
        component->setEnabled(word == "on");
    } else if (!field) {
        throw FormatError(format("{0} has no field \"{1}\"", info.name(), key));
    } else {
        setField(*component, *field, value, hasValue);
    }
}

void TemplateReader::setField(Component& component, const Field& field, std::string_view value, bool hasValue) {
    // The order of the cases matters: "$size" is not a value yet, so the field is just noted and
    // keeps what it holds, even if its type has references. Other values with references wait in
    // `late`, because their targets may stand further down.
    if (!hasValue && field.type->kind == Type::Kind::Flag) *static_cast<bool*>(field.in(&component)) = true;
    else if (!hasValue) throw FormatError(format("\"{0}\" has no value", field.name.text()));
    else if (isParameter(value)) declared.push_back({std::string(value.substr(1)), &component, &field});
    else if (field.type->references) late.push_back({&component, &field, value});
    else readValue(*field.type, field.in(&component), value);
}

// ---- Values ----

// Sets `place`, whose line number appears in error messages. A part that comes from the theme is ignored, since it is
// not in this text.
void TemplateReader::goTo(std::string_view part) {
    const std::less_equal<const char*> isBefore;
    if (isBefore(text.data(), part.data()) && isBefore(part.data(), text.data() + text.size())) place = part;
}

void TemplateReader::readValue(const Type& type, void* into, std::string_view value) {
    using Kind = Type::Kind;
    // A text is taken literally, and a path to an object is no theme name, so both skip the theme.
    // Numbers, colours and names of assets may come from it.
    bool mayBeNamed = type.kind != Kind::Text && (type.kind != Kind::Reference || type.target == Type::Target::Asset);
    if (const std::string* known = mayBeNamed ? ofTheme(value) : nullptr) value = *known;
    else goTo(value);
    switch (type.kind) {
        case Kind::Text: *static_cast<std::string*>(into) = withoutQuotes(value); return;
        case Kind::Reference: return readReference(type, *static_cast<AnyRef*>(into), withoutQuotes(value));
        case Kind::Event: return readEvent(type, *static_cast<Event*>(into), value);
        case Kind::Optional:
            if (value == "none") type.empty(into);
            else readValue(type.element(), type.fill(into), value);
            return;
        case Kind::List: return readList(type, into, value);
        case Kind::Map: return readMap(type, into, value);
        case Kind::Record: return readRecord(type, into, value);
        case Kind::Int: // rounds 121.5 to 122, since widths and positions are often computed
            if (value.find('.') != std::string_view::npos) {
                *static_cast<int32_t*>(into) = roundToInt(toDouble(withoutQuotes(value)));
                return;
            }
            [[fallthrough]];
        default: setFromText(type, into, withoutQuotes(value));
    }
}

void TemplateReader::readList(const Type& type, void* into, std::string_view value) {
    // A value without brackets is a list of one. "[1,2 3,4]" has two entries for vectors and four
    // for whole numbers.
    auto parts = standsIn(value, '[') ? entries(value, !isWrittenWithCommas(type.element())) : std::vector{value};
    type.resize(into, 0); // removes entries that were copied from another template
    type.resize(into, parts.size());
    for (size_t i = 0; i < parts.size(); i++) readValue(type.element(), type.item(into, i), parts[i]);
}

void TemplateReader::readMap(const Type& type, void* into, std::string_view value) {
    if (!standsIn(value, '{')) throw FormatError(format("\"{0}\" should be written {{one=1 two=2}}", value));
    type.resize(into, 0);
    for (auto& part : entries(value, false)) {
        auto [name, inner, hasValue] = cut(part);
        if (!hasValue) throw FormatError(format("\"{0}\" has no value", part));
        AnyValue key(type.key());
        setFromText(key.type, key.get(), withoutQuotes(name));
        readValue(type.element(), type.insert(into, key.get()), inner);
    }
}

// Accepts {name=Apple count=3}, or the values in the order of the fields: {Apple 3} or Apple,3. A list such as
// [Apple Pear] is the value of the first field.
void TemplateReader::readRecord(const Type& type, void* into, std::string_view value) {
    const ClassInfo* info = type.record();
    if (!info) throw FormatError(type.unregistered());
    auto parts = standsIn(value, '{')   ? entries(value, false)
                 : standsIn(value, '[') ? std::vector{value}
                                        : splitAtCommas(value);
    // Counts just the values without a name: in {count=3 Apple}, "Apple" still goes to the first
    // field. Fields that are not written keep what they had.
    size_t next = 0;
    for (auto& part : parts) {
        auto [key, inner, hasValue] = cut(part);
        const Field* field = hasValue                       ? info->field(Name(key))
                             : next < info->fields().size() ? &info->fields()[next++]
                                                            : nullptr;
        if (!field && hasValue) throw FormatError(format("{0} has no field \"{1}\"", info->name(), key));
        if (!field) throw FormatError(format("{0} has only {1} fields", info->name(), next));
        readValue(*field->type, field->in(into), hasValue ? inner : part);
    }
}

// ---- References ----

Object& TemplateReader::objectAt(std::string_view path) {
    if (path.empty() || path == ".") return *from;
    // Objects below the starting one win over the rest of the text. If there is none, the first
    // part of the path is looked up by name: "Popup/Title" searches each "Popup" for "Title" below
    // it.
    if (Object* below = from->findPath(path)) return *below;
    size_t end = path.find('/');
    std::string_view below = end == path.npos ? std::string_view() : path.substr(end + 1);
    // If several objects have this path, the highest rank wins: 2 for objects that the template creates, 1 for copied
    // objects that it changes, and 0 for all others.
    std::vector<Object*> fitting;
    int best = 0;
    if (auto at = named.find(path.substr(0, end)); at != named.end())
        for (Object* first : at->second) {
            int rank = added.contains(first) ? 2 : changed.contains(first) ? 1 : 0;
            Object* object = first->findPath(below);
            if (!object || rank < best) continue;
            if (rank > best) fitting.clear();
            best = rank;
            fitting.push_back(object);
        }
    if (fitting.empty()) throw FormatError(format("there is no object \"{0}\" here", path));
    // If a root is among several that fit, it is taken: read() enters it in `named` before the
    // objects below it, so it stands first.
    if (fitting.size() == 1 || !fitting[0]->parent()) return *fitting[0];
    throw FormatError(format("there are several objects \"{0}\": write more of the path", path));
}

// Returns the target of "Path" or "Path:Class".
Tracked& TemplateReader::targetAt(std::string_view path, const Type& type) {
    size_t colon = path.find(':');
    Object& object = objectAt(path.substr(0, colon));
    if (colon == path.npos && type.fit(&object)) return object;
    std::string_view kind = colon == path.npos ? std::string_view() : path.substr(colon + 1);
    for (Component& component : object.components())
        if ((kind.empty() || kind == component.className()) && type.fit(&component)) return component;
    const ClassInfo* wanted = type.targetClass();
    if (kind.empty()) kind = wanted ? wanted->name() : "component that fits";
    throw FormatError(format("\"{0}\" has no {1}", object.name(), kind));
}

void TemplateReader::readReference(const Type& type, AnyRef& reference, const std::string& value) {
    // Cleared first, so that a failed search leaves null and not a target copied from a used
    // template.
    reference.set(nullptr);
    if (value == "none") return;
    if (type.target == Type::Target::Asset) {
        Asset* asset = findAsset(type.targetName(), value);
        if (!asset) throw FormatError(format("there is no {0} \"{1}\"", type.targetName(), value));
        reference.set(asset);
    } else if (value.starts_with('@')) {
        // The text behind "@" is a template's name, slashes included, and not a path. Its root
        // becomes the starting object for ".", and the guard puts the old one back even if
        // targetAt() throws.
        Object* here = std::exchange(from, &templateRoot(value.substr(1)));
        Guard back([&] { from = here; });
        reference.set(&targetAt(".", type));
    } else {
        reference.set(&targetAt(value, type));
    }
}

void TemplateReader::readEvent(const Type& type, Event& event, std::string_view value) {
    event.clear();
    if (value == "none") return;
    for (auto& part : standsIn(value, '[') ? entries(value, true) : std::vector{value}) {
        goTo(part);
        event.bindings.push_back(binding(type, withoutQuotes(part)));
    }
}

// Whether the operation accepts what an event passes. If the event passes a component or object, the operation can also
// take another component of the same object or its ancestors, see Event::call.
static bool canTake(const Component& target, Name operation, const Type* passed, const Tracked* reference) {
    size_t count = 0;
    const Operation* first = target.kind().info->operations(operation, count);
    return std::any_of(first, first + count, [&](const Operation& each) {
        if (!each.canTake(passed)) return false;
        if (!each.parameter || !reference) return true;
        const auto* component = dynamic_cast<const Component*>(reference);
        const auto* object = component ? &component->object() : dynamic_cast<const Object*>(reference);
        for (; object; object = object->parent()) {
            if (each.parameter->fit(const_cast<Object*>(object))) return true;
            for (Component& there : object->components())
                if (each.parameter->fit(&there)) return true;
        }
        return false;
    });
}

// Reads "Object:Component.Operation(Argument)", for example "Popup:MessageBox.OnAnswer(Yes)". Only the operation is
// required: "OnClose" alone is searched on the event's object and its ancestors.
Event::Binding TemplateReader::binding(const Type& type, std::string text) {
    const Late& raised = late[lateDone - 1];
    Event::Binding binding;
    // The argument is cut off first, because it can contain a point or colon of its own.
    // "Popup:MessageBox.OnAnswer(Yes)" leaves "Popup:MessageBox.OnAnswer", which splits into the
    // object "Popup", the class "MessageBox" and the operation "OnAnswer". "OnClose()" counts as
    // having an argument, which stays unset.
    if (size_t open = text.rfind('('); open != text.npos && text.ends_with(')')) {
        std::string argument = text.substr(open + 1, text.size() - open - 2);
        binding.hasArgument = true;
        if (!argument.empty()) binding.argument.set(&targetAt(argument, typeOf<Ref<Tracked>>()));
        text.resize(open);
    }
    size_t dot = text.rfind('.');
    bool anywhereAbove = dot == text.npos;
    std::string_view where = anywhereAbove ? std::string_view() : std::string_view(text).substr(0, dot);
    size_t colon = where.find(':');
    binding.operation = Name(text.substr(anywhereAbove ? 0 : dot + 1));
    // An empty path gives the object of the event. With a point in the text, one object is
    // searched; without one, the loop climbs to the root.
    for (Object* object = &objectAt(where.substr(0, colon)); object;
         object = anywhereAbove ? object->parent() : nullptr)
        for (Component& component : object->components()) {
            if (colon != where.npos && where.substr(colon + 1) != component.className()) continue;
            size_t count = 0;
            if (!component.kind().info->operations(binding.operation, count)) continue;
            // By convention, the operation OnDrag raises the event onDrag. Bound to this event, the operation would
            // call itself, so the search continues with the ancestors.
            if (&component == raised.component && lower(raised.field->name.text()) == lower(binding.operation.text())) {
                if (anywhereAbove) continue;
                throw FormatError(format("\"{0}\" would raise this event again", text));
            }
            const Type* passed = type.element ? &type.element() : nullptr;
            // The value itself is unknown until the event is raised, so the component that raises
            // it stands in for the check. An argument in the text replaces what the event passes.
            const Tracked* reference = passed && passed->kind == Type::Kind::Reference ? raised.component : nullptr;
            if (binding.hasArgument) passed = &typeOf<Ref<Tracked>>(), reference = binding.argument.target();
            if (!canTake(component, binding.operation, passed, reference))
                throw FormatError(format("\"{0}\" of {1} cannot take what this event passes", binding.operation.text(),
                                         component.className()));
            binding.target = component;
            return binding;
        }
    throw FormatError(format("nothing here has an operation \"{0}\"", text));
}

// ---- The asset ----

// Reads up to `lines` lines, and returns false at the end of the text. If this loads other templates, they can already
// refer to the unfinished template.
static bool readTemplate(TemplateReader& reader, const std::string& name, int lines) {
    beingRead.push_back({name, reader});
    // The guard also removes the entry if read() throws. Templates loaded within read() add and
    // remove theirs on top, so the last entry is this one again. Between calls the template is not
    // listed.
    const Guard done([] { beingRead.pop_back(); });
    return reader.read(lines);
}
static std::unique_ptr<Template> madeOf(TemplateReader& reader, const std::string& name) {
    for (auto& fault : reader.faults()) log::error("{0}", fault);
    if (reader.objects().size() != 1)
        throw FormatError(format("a template has one object at its root, not {0}", reader.objects().size()));
    // Has to come before take(), which empties `roots`. Faults in the text were logged above and
    // do not stop the template, while a wrong number of roots does.
    auto parameters = reader.parameters();
    auto made = std::make_unique<Template>(name, *reader.take()[0]);
    made->parameters = std::move(parameters);
    return made;
}

static const AssetKind templates("template", "templates", {".txt"},
                                 [](std::string name, std::string text, const ContentSource&) {
                                     TemplateReader reader(std::move(text), "templates/" + name + ".txt");
                                     readTemplate(reader, name, INT_MAX);
                                     return madeOf(reader, name);
                                 });

// ---- Reading over several frames ----

// Whether reading has used up its 4 ms of this frame. All tasks of readAhead share this time.
static bool isFrameUsed() {
    using Clock = std::chrono::steady_clock;
    static Clock::time_point began;
    static uint32_t frame = 0;
    if (std::exchange(frame, frameNumber()) != frameNumber()) began = Clock::now();
    return Clock::now() - began > std::chrono::milliseconds(4);
}

static std::vector<std::string> namesBehind(std::string_view sign, std::string_view text) {
    std::vector<std::string> names;
    // A plain search that does not parse: " use=boxes/InputBox at=3,4" gives "boxes/InputBox". A
    // name ends at a blank, quote, comma, closing bracket or line end.
    for (size_t at = text.find(sign); at != text.npos; at = text.find(sign, at)) {
        at += sign.size();
        const size_t end = std::min(text.find_first_of(" \n\",])}", at), text.size());
        names.emplace_back(text.substr(at, end - at));
    }
    return names;
}

// Returns the names of the templates that a text mentions: "use=boxes/InputBox" or "place=@places/Camp".
static std::vector<std::string> templatesIn(std::string_view text) {
    std::vector<std::string> names = namesBehind(" use=", text);
    for (std::string& name : namesBehind("@", text)) names.push_back(std::move(name));
    return names;
}

// Begins to read the assets that a text names, for example the model in "Figure model=Knight". Other threads read them.
static std::vector<content::Ahead> assetsIn(std::string_view text) {
    std::vector<content::Ahead> assets;
    for (const AssetKind* kind : AssetKind::all())
        if (kind->readAside)
            for (const std::string& name : namesBehind(format(" {0}=", kind->name), text))
                assets.emplace_back(kind->name, name);
    return assets;
}

Task<> readAhead(std::string asked) {
    // Templates that are being read. Without this list, two that refer to each other would read each other forever.
    static std::vector<std::string> begun;
    const auto [source, name] = content::unread(Template::kind, asked);
    // A second call for a name that has begun returns at once, so its caller does not wait for the
    // first.
    if (!source || std::ranges::count(begun, name) > 0) co_return;
    begun.push_back(name);
    const Guard done([name] { std::erase(begun, name); });
    const std::string path = "templates/" + name + ".txt", text = source->read(path).value_or("");
    std::vector<content::Ahead> assets = assetsIn(text);
    // The used templates come first; otherwise "use=" would load them whole within a single line,
    // past the limit of the frame.
    for (const std::string& used : templatesIn(text)) co_await readAhead(used);
    for (content::Ahead& asset : assets)
        while (!asset.isDone() || isFrameUsed()) co_await nextFrame();
    if (!content::unread(Template::kind, name).source) co_return; // the template has been loaded meanwhile
    TemplateReader reader(text, path);
    // Goes line by line, since the time is checked between calls. A line or late value is read
    // after each wait, even if other tasks have used up the time.
    while (readTemplate(reader, name, 1))
        if (isFrameUsed()) co_await nextFrame();
    // For another number of roots madeOf() would throw. In that case nothing is kept, and the
    // reader destroys its objects.
    if (reader.objects().size() == 1) source->keep(path, madeOf(reader, name));
}

} // namespace engine
