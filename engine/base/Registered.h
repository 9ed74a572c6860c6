#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Base class of constants that any source file can define. all() lists them at run time, in no fixed order. Example:
//
//     struct Cheat : Registered<Cheat> {
//         Cheat(const char* name, void (*run)()) : name(name), run(run) {}
//         const char* name;
//         void (*run)();
//     };
//     static const Cheat gold("gold", [] { ... });   // in any source
//     if (const Cheat* cheat = Cheat::find("gold")) cheat->run();
//
// find() needs a member `name`.
template <class T>
class Registered {
public:
    static const std::vector<T*>& all() { return list(); }
    static const T* find(std::string_view name) {
        for (const T* entry : list())
            if (name == entry->name) return entry;
        return nullptr;
    }

    Registered(const Registered&) = delete;
    Registered& operator=(const Registered&) = delete;

protected:
    // Only the Registered part of the object exists in these two functions, so the sanitizer must not check whether the
    // object is a T.
    [[clang::no_sanitize("vptr")]] Registered() { list().push_back(static_cast<T*>(this)); }
    [[clang::no_sanitize("vptr")]] ~Registered() { std::erase(list(), static_cast<T*>(this)); }

private:
    static std::vector<T*>& list() {
        static auto* all = new std::vector<T*>; // never deleted, so that it outlives all static objects
        return *all;
    }
};

} // namespace engine
