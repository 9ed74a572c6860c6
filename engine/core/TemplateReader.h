#pragma once

#include <climits>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Makes the objects of a template or scene from its text; docs/templates.md tells how that is written. A
// fault costs only the value or line that it stands in.
class TemplateReader {
public:
    TemplateReader(std::string text, std::string file);
    TemplateReader(const TemplateReader&) = delete;
    ~TemplateReader(); // what nobody took is destroyed

    bool read(int lines = INT_MAX); // so many; false when all is done
    float progress() const;         // 0 to 1

    // Like "templates/Box.txt:7: Label has no field \"txt\"".
    const std::vector<std::string>& faults() const { return faults_; }
    const std::vector<Object*>& objects() const { return roots; }
    std::vector<Object*> take();

private:
    struct Open { // an object that lines may still belong to
        Object* object;
        int indent;
        bool included; // came with another template
    };
    struct Late { // a value that may point anywhere: read when all objects are there
        Component* component;
        const Field* field;
        std::string_view value;
    };

    template <class F>
    void guarded(F&& work); // what it raises is a fault at the place that is being read
    void readLine();
    void readWords(std::string_view word, bool beginsComponent);
    void beginObject(std::string_view word, int indent);
    void setAttribute(Object& object, std::string_view word);
    Component& componentCalled(std::string_view name);
    void setField(std::string_view word);

    void readValue(const Type& type, void* into, std::string_view value);
    void readList(const Type& type, void* into, std::string_view value);
    void readMap(const Type& type, void* into, std::string_view value);
    void readRecord(const Type& type, void* into, std::string_view value);
    void readEvent(Event& event, std::string_view value);
    void readReference(const Type& type, AnyRef& reference, const std::string& value);
    Object& objectAt(std::string_view path);
    Tracked& targetAt(std::string_view path, const Type& type);
    Event::Binding binding(std::string text);

    const std::string text, file;
    std::string_view rest;  // not yet read
    std::string_view place; // what is being read, for messages
    std::vector<std::string> faults_;
    std::vector<std::ptrdiff_t> faultLines; // ascending

    std::vector<Object*> roots;
    std::vector<Open> open;
    std::unordered_set<const Object*> added; // by this text: a second one of the name is another object
    enum class Owner { Object, Component, Unknown } owner = Owner::Object; // whose the next values are
    Component* component = nullptr;
    int beyond = 0; // deeper lines go on with the same one

    std::vector<Late> late;
    size_t lateDone = 0;
    Object* from = nullptr; // where paths begin
    std::unordered_map<std::string_view, std::vector<Object*>> named;
};

} // namespace engine
