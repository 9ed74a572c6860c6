#pragma once

#include <memory>
#include <utility>

namespace engine {

// Throws a MissingReferenceError that names the type. The signature ends with it.
[[noreturn]] void failOnMissingRecord(const char* signature);

// Records of the game, and lists and maps of them, are shared: copying the pointer shares the record. Using a null
// pointer throws a MissingReferenceError, so that a record that an answer has left out ends a task and not the program.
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
