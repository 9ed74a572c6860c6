#include "engine/draw/Shader.h"

#include <algorithm>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

// Created at the first call, so that share() also works while globals of other files are still
// being initialised.
std::map<std::string, std::string>& pieces() {
    static std::map<std::string, std::string> all;
    return all;
}

// The content of a file shaders/NAME.part, which shaders include with "#pragma use NAME".
struct ShaderPart : Asset {
    static constexpr const char* kind = "part of shaders";
    ShaderPart(std::string name, std::string text) : Asset(std::move(name)), text(std::move(text)) {}
    std::string text;
};
const AssetKind parts(ShaderPart::kind, "shaders", {".part"},
                      [](std::string name, std::string text, const ContentSource&) {
                          return std::make_unique<ShaderPart>(std::move(name), std::move(text));
                      });

// Bytes outside ASCII count as punctuation, whatever the locale.
bool isWordPart(char c) {
    return c == '_' || (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Removes the next word or punctuation mark from a line and returns it.
std::string_view next(std::string_view& line) {
    line = trimmed(line);
    size_t end = 0;
    while (end < line.size() && isWordPart(line[end])) end++;
    std::string_view word = line.substr(0, std::max<size_t>(end, line.empty() ? 0 : 1));
    line.remove_prefix(word.size());
    return word;
}

// Reads the initial value of a uniform, "vec4(1, 0.5, 0, 1)" or "0.5". A single number fills all components.
Vector4 readInitial(std::string_view text, int parts) {
    if (size_t open = text.find('('); open != std::string_view::npos)
        text = text.substr(open + 1, text.rfind(')') - open - 1);
    float values[4] = {};
    int count = 0;
    for (const std::string& part : split(text, ','))
        if (count < 4) values[count++] = toFloat(part);
    // Runs only for a single number: "0.5" with 3 parts gives (0.5, 0.5, 0.5, 0). Otherwise
    // missing numbers stay 0: "vec4(1, 0.5)" gives (1, 0.5, 0, 0).
    for (int i = std::max(count, 1); i < parts && count == 1; i++) values[i] = values[0];
    return {values[0], values[1], values[2], values[3]};
}

template <class T>
T oneOf(std::string_view value, std::initializer_list<std::pair<std::string_view, T>> choices) {
    std::string names;
    for (auto& [name, choice] : choices) {
        if (name == value) return choice;
        names += (names.empty() ? "" : ", ") + std::string(name);
    }
    throw FormatError("\"" + std::string(value) + "\" is not one of " + names);
}

void readPragma(std::string_view line, DrawState& state) {
    std::string_view what = next(line), value = next(line);
    using Blend = DrawState::Blend;
    using Cull = DrawState::Cull;
    if (what == "blend") {
        state.blend = oneOf<Blend>(
            value, {{"none", Blend::None}, {"mix", Blend::Mix}, {"add", Blend::Add}, {"multiply", Blend::Multiply}});
        // If blended surfaces wrote depth, they would hide what is drawn behind them later. A
        // queue other than the default 2000 is kept, and `depth` and `queue` lines further down
        // override what is set here.
        if (state.blend != Blend::None) {
            state.depthWrite = false;
            if (state.queue == 2000) state.queue = 3000;
        }
    } else if (what == "cull") {
        state.cull = oneOf<Cull>(value, {{"back", Cull::Back}, {"front", Cull::Front}, {"none", Cull::None}});
    } else if (what == "depth") {
        int use = oneOf<int>(value, {{"none", 0}, {"test", 1}, {"write", 2}});
        state.depthTest = use > 0;
        state.depthWrite = use == 2;
    } else if (what == "queue") {
        state.queue = toInt(value);
    } else {
        throw FormatError("\"#pragma " + std::string(what) + "\" is unknown (use, blend, cull, depth, queue)");
    }
}

} // namespace

// Replaces a piece of the same name. Shaders that are already built keep the old text, since they
// copied it.
void Shader::share(std::string piece, std::string text) { pieces()[std::move(piece)] = std::move(text); }

Shader::Shader(std::string name, std::string text) : Asset(std::move(name)) { read(text, "", 0); }

void Shader::read(std::string_view text, std::string_view piece, int depth) {
    int number = 0;
    for (const std::string& line : split(text, '\n')) {
        number++;
        // Each line has its own handler, so reading goes on after a faulty one, which adds nothing
        // to text_. Errors inside a piece are caught by the inner read(), which logs the piece's
        // name and its own line number.
        try {
            readLine(line, depth);
        } catch (const Error& error) {
            log::error("Shader \"{0}\"{1}, line {2}: {3}", name(),
                       piece.empty() ? "" : ", piece \"" + std::string(piece) + "\"", number, error.what());
        }
    }
}

void Shader::readLine(const std::string& line, int depth) {
    std::string_view rest = line;
    std::string_view first = next(rest);
    if (first == "#" && next(rest) == "pragma") {
        // Kept because readPragma() needs the word that the next call removes.
        std::string_view pragma = rest;
        if (next(rest) != "use") return readPragma(pragma, state_);
        const std::string piece(trimmed(rest));
        const auto found = pieces().find(piece);
        // A registered piece takes precedence over a file of the same name.
        auto* file = found == pieces().end() ? static_cast<ShaderPart*>(findAsset(ShaderPart::kind, piece)) : nullptr;
        if (found == pieces().end() && !file) throw FormatError("there is no shared piece \"" + piece + "\"");
        // The depth limit below ends cycles, but pieces that insert several others could multiply
        // the text long before that, so its size is limited, too.
        if (text_.size() > 1 << 20) throw FormatError("the shader is too long");
        // Lines of the shader itself have depth 0, so pieces can be nested nine deep.
        if (depth > 8) throw FormatError("shared pieces use each other without end");
        return read(file ? file->text : found->second, piece, depth + 1);
    }
    if (first != "uniform") {
        text_ += line + "\n";
        return;
    }
    Property property;
    std::string_view type = next(rest);
    property.name = Name(next(rest));
    rest = rest.substr(0, rest.find(';')); // a comment can follow
    const size_t equals = std::min(rest.find('='), rest.size());
    const std::string_view declared = rest.substr(0, equals);
    // Without "=", `equals` is already the length of `rest`; one more would lie beyond the end,
    // where substr() throws.
    const std::string_view initial = trimmed(rest.substr(std::min(equals + 1, rest.size())));
    // For "lights[8]", `declared` is "[8]" and the count becomes 8.
    if (std::string_view count = declared; next(count) == "[") property.count = toInt(next(count));
    if (property.count < 1 || property.count > 1024) throw RangeError("an array has 1 to 1024 entries");
    // `kind` has no default, so each branch must set it or throw.
    if (type == "mat4") {
        property.kind = Property::Kind::Matrix;
    } else if (type == "sampler2D") {
        property.kind = Property::Kind::Texture;
        property.initial = initial == "black"   ? Vector4{0, 1, 0, 0}
                           : initial == "clear" ? Vector4{0, 0, 0, 0}
                                                : Vector4{1, 1, 0, 0};
    } else if (type != "float" && type != "vec2" && type != "vec3" && type != "vec4") {
        throw FormatError("a uniform is a float, vec2, vec3, vec4, mat4 or sampler2D");
    } else {
        property.kind = type == "float" ? Property::Kind::Number : Property::Kind::Vector;
        // The digit at the end of the type is the number of components: "vec3" gives 3.
        property.parts = type == "float" ? 1 : static_cast<uint8_t>(type.back() - '0');
        if (!initial.empty()) property.initial = readInitial(initial, property.parts);
    }
    properties_.push_back(property);
    // GLSL ES has no initial values of uniforms, so they are cut off.
    text_ += line.substr(0, std::min(line.find('='), line.find(';'))) + ";\n";
}

// Returns null if no uniform has this name.
const Shader::Property* Shader::property(Name name) const {
    auto at = std::find_if(properties_.begin(), properties_.end(), [&](auto& p) { return p.name == name; });
    return at == properties_.end() ? nullptr : &*at;
}

} // namespace engine
