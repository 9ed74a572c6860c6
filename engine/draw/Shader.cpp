#include "engine/draw/Shader.h"

#include <algorithm>
#include <map>

#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

std::map<std::string, std::string>& pieces() {
    static std::map<std::string, std::string> all;
    return all;
}

bool isWordPart(char c) {
    return c == '_' || (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

// Cuts the next word or sign off a line.
std::string_view next(std::string_view& line) {
    line = trimmed(line);
    size_t end = 0;
    while (end < line.size() && isWordPart(line[end])) end++;
    std::string_view word = line.substr(0, std::max<size_t>(end, line.empty() ? 0 : 1));
    line.remove_prefix(word.size());
    return word;
}

// "vec4(1, 0.5, 0, 1)" or "0.5"; a single number fills all parts.
Vector4 readInitial(std::string_view text, int parts) {
    if (size_t open = text.find('('); open != std::string_view::npos)
        text = text.substr(open + 1, text.rfind(')') - open - 1);
    float values[4] = {};
    int count = 0;
    for (const std::string& part : split(text, ','))
        if (count < 4) values[count++] = toFloat(part);
    for (int i = std::max(count, 1); i < parts && count == 1; i++) values[i] = values[0];
    return {values[0], values[1], values[2], values[3]};
}

void readPragma(std::string_view line, DrawState& state) {
    std::string_view what = next(line), value = next(line);
    using Blend = DrawState::Blend;
    using Cull = DrawState::Cull;
    if (what == "blend") {
        state.blend = value == "mix"        ? Blend::Mix
                      : value == "add"      ? Blend::Add
                      : value == "multiply" ? Blend::Multiply
                                            : Blend::None;
        if (state.blend != Blend::None && state.queue == 2000) {
            state.queue = 3000;
            state.depthWrite = false;
        }
    } else if (what == "cull") {
        state.cull = value == "none" ? Cull::None : value == "front" ? Cull::Front : Cull::Back;
    } else if (what == "depth") {
        state.depthTest = value != "none";
        state.depthWrite = value == "write";
    } else if (what == "queue") {
        state.queue = toInt(value);
    }
}

} // namespace

void Shader::share(std::string piece, std::string text) { pieces()[std::move(piece)] = std::move(text); }

Shader::Shader(std::string name, std::string text) : Asset(std::move(name)) {
    // Pieces first; then what is declared is noted down, and the beginnings that GLSL does not know are cut off.
    for (size_t at; (at = text.find("#pragma use ")) != std::string::npos;) {
        size_t end = std::min(text.find('\n', at), text.size());
        std::string piece(trimmed(std::string_view(text).substr(at + 12, end - at - 12)));
        auto found = pieces().find(piece);
        if (found == pieces().end())
            log::error("Shader \"{0}\" uses \"{1}\", which nobody shares", this->name(), piece);
        text.replace(at, end - at, found == pieces().end() ? "" : found->second);
    }
    for (const std::string& line : split(text, '\n')) {
        std::string_view rest = line;
        std::string_view first = next(rest);
        try {
            if (first == "#" && next(rest) == "pragma") {
                readPragma(rest, state_);
                continue;
            }
            if (first == "uniform") {
                Property property;
                std::string_view type = next(rest);
                property.name = Name(next(rest));
                std::string_view declared = rest.substr(0, std::min(rest.find('='), rest.find(';')));
                std::string_view initial = rest.find('=') < rest.size() ? rest.substr(rest.find('=') + 1) : "";
                initial = trimmed(initial.substr(0, initial.find(';')));
                if (std::string_view count = declared; next(count) == "[") property.count = toInt(next(count));
                if (type == "mat4") {
                    property.kind = Property::Kind::Matrix;
                } else if (type == "sampler2D") {
                    property.kind = Property::Kind::Texture;
                    property.initial = initial == "black"   ? Vector4{0, 1, 0, 0}
                                       : initial == "clear" ? Vector4{0, 0, 0, 0}
                                                            : Vector4{1, 1, 0, 0};
                } else {
                    property.kind = type == "float" ? Property::Kind::Number : Property::Kind::Vector;
                    property.parts = type == "float" ? 1 : static_cast<uint8_t>(type.back() - '0');
                    if (!initial.empty()) property.initial = readInitial(initial, property.parts);
                }
                properties_.push_back(property);
                text_ += line.substr(0, std::min(line.find('='), line.find(';'))) + ";\n";
                continue;
            }
        } catch (const Error& error) {
            log::error("Shader \"{0}\": \"{1}\": {2}", this->name(), line, error.what());
        }
        text_ += line + "\n";
    }
}

const Shader::Property* Shader::property(Name name) const {
    auto at = std::find_if(properties_.begin(), properties_.end(), [&](auto& p) { return p.name == name; });
    return at == properties_.end() ? nullptr : &*at;
}

} // namespace engine
