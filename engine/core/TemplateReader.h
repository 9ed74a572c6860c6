#pragma once

#include <climits>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"

namespace engine {

// Creates the objects of a template or scene from its text; docs/templates.md describes the format. After a fault,
// reading continues with the next value or line.
class TemplateReader {
public:
    TemplateReader(std::string text, std::string file);
    TemplateReader(const TemplateReader&) = delete;
    ~TemplateReader(); // destroys the objects, unless take() has been called

    bool read(int lines = INT_MAX); // reads up to `lines` lines; returns false at the end
    float progress() const;         // 0 to 1

    // For example "templates/Box.txt:7: Label has no field \"txt\"".
    const std::vector<std::string>& faults() const { return faults_; }
    const std::vector<Object*>& objects() const { return roots; }
    std::vector<Template::Parameter> parameters() const; // parameters of the first object; call this before take()
    std::vector<Object*> take();

private:
    struct Parameter {
        std::string name;
        Component* component;
        const Field* field;
    };
    struct Open { // an object to which the next lines can belong
        Object* object;
        int indent;
        bool included;                     // is part of the copy of another template
        std::vector<Parameter> parameters; // parameters of the template that this object uses
        std::vector<const Component*> mentioned; // components that have a line in this text
    };
    struct Late { // a value with references, which is read when all objects exist
        Component* component;
        const Field* field;
        std::string_view value;
    };

    template <class F>
    void guarded(F&& work);
    void readLine();
    void readWords(std::string_view word, bool beginsComponent);
    void count(const Object* used, int depth);
    void beginObject(std::string_view word, int indent);
    void setAttribute(Object& object, std::string_view word);
    Component& componentCalled(std::string_view name);
    void setField(std::string_view word);
    void setField(Component& component, const Field& field, std::string_view value, bool hasValue);

    void goTo(std::string_view part);
    void readValue(const Type& type, void* into, std::string_view value);
    void readList(const Type& type, void* into, std::string_view value);
    void readMap(const Type& type, void* into, std::string_view value);
    void readRecord(const Type& type, void* into, std::string_view value);
    void readEvent(const Type& type, Event& event, std::string_view value);
    void readReference(const Type& type, AnyRef& reference, const std::string& value);
    Object& objectAt(std::string_view path);
    Tracked& targetAt(std::string_view path, const Type& type);
    Event::Binding binding(const Type& type, std::string text);

    const std::string text, file;
    std::string_view rest;  // the text that has not been read yet
    std::string_view place; // the word that is being read; faults contain its line number
    std::vector<std::string> faults_;
    std::vector<std::ptrdiff_t> faultLines; // the line of each fault, ascending

    std::vector<Object*> roots;
    std::vector<Open> open;
    int made = 0; // objects and components created so far; see count()
    std::unordered_set<const Object*> added; // objects that this text has created
    std::unordered_set<const Object*> changed; // objects copied from another template, but changed by this text
    std::vector<Parameter> declared;
    enum class Owner { Object, Component, Unknown } owner = Owner::Object; // what the next values belong to
    Component* component = nullptr;
    int componentIndent = 0; // indent of the current component; lines with a larger indent continue it

    std::vector<Late> late;
    size_t lateDone = 0;
    Object* from = nullptr; // the object where relative paths start
    std::unordered_map<std::string_view, std::vector<Object*>> named;
};

} // namespace engine
