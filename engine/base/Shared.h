#pragma once

#include <memory>
#include <utility>

namespace engine {

// Throws a MissingReferenceError that names the type T. `signature` is the __PRETTY_FUNCTION__ of a member of Shared<T>
// and contains this name.
[[noreturn]] void failOnMissingRecord(const char* signature);

// A pointer to a record (a struct of game data), a list or a map. Copies point to the same data. Using a null pointer
// throws a MissingReferenceError, so a record missing in a server's answer ends a task, but not the program.
template <class T>
class Shared : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::shared_ptr;
    Shared() = default;
    Shared(std::shared_ptr<T> other) : std::shared_ptr<T>(std::move(other)) {}

    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!this->get()) failOnMissingRecord(__PRETTY_FUNCTION__);
        return *this->get();
    }
};

template <class T, class... Args>
Shared<T> make(Args&&... args) {
    return std::make_shared<T>(std::forward<Args>(args)...);
}

} // namespace engine

template <class T>
struct std::hash<engine::Shared<T>> : std::hash<std::shared_ptr<T>> {};
