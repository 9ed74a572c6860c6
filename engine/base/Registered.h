#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Base of things that stand as constants at the end of sources and are found at run time, in no fixed order:
//
//     struct Cheat : Registered<Cheat> {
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
        for (const T* one : list())
            if (name == one->name) return one;
        return nullptr;
    }

    Registered(const Registered&) = delete;
    Registered& operator=(const Registered&) = delete;

protected:
    // Only the address is used here, while the object is not complete.
    [[clang::no_sanitize("vptr")]] Registered() { list().push_back(static_cast<T*>(this)); }
    [[clang::no_sanitize("vptr")]] ~Registered() { std::erase(list(), static_cast<T*>(this)); }

private:
    static std::vector<T*>& list() {
        static auto* all = new std::vector<T*>; // outlives all static objects
        return *all;
    }
};

} // namespace engine
