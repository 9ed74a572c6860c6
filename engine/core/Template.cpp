#include "engine/core/Template.h"

#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/TemplateReader.h"
#include "engine/store/Content.h"

namespace engine {

Template::~Template() { root.destroy(); }

Object* loadTemplate(const std::string& name) {
    auto found = loadAsset<Template>(name);
    return found ? &found->root : nullptr;
}

std::vector<Object*> readObjects(std::string text, std::string file) {
    TemplateReader reader(std::move(text), std::move(file));
    reader.read();
    if (!reader.faults().empty()) throw FormatError(joined(reader.faults(), "\n"));
    return reader.take();
}

// ---- The theme ----

namespace {

using Values = std::unordered_map<std::string, std::string>;

Values& added() {
    static auto* values = new Values;
    return *values;
}

const Values& ofContent() {
    static auto* values = new Values;
    static uint32_t readAt = 0;
    if (readAt == content::changes()) return *values;
    readAt = content::changes();
    values->clear();
    for (std::string_view text : split(content::read("theme.txt").value_or(""), '\n')) {
        text = text.substr(0, std::min(text.find("# "), text.find(" #")));
        size_t sign = text.find('=');
        if (sign != text.npos) values->emplace(trimmed(text.substr(0, sign)), trimmed(text.substr(sign + 1)));
    }
    return *values;
}

} // namespace

void addThemeValue(const std::string& name, const std::string& value) { added()[name] = value; }

const std::string* themeValue(std::string_view name) {
    std::string key(name);
    for (const Values* values : {&std::as_const(added()), &ofContent()})
        if (auto at = values->find(key); at != values->end()) return &at->second;
    return nullptr;
}

Color themeColor(std::string_view name) {
    Color color;
    try {
        const std::string* value = themeValue(name);
        if (!value) throw FormatError("it is missing");
        setFromText(typeOf<Color>(), &color, *value);
    } catch (const Error& error) {
        log::error("The theme has no colour \"{0}\": {1}", name, error.what());
    }
    return color;
}

} // namespace engine
