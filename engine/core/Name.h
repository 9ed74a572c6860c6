#pragma once

#include <compare>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace engine {

// A text that is compared by its hash: the name of a message, operation, field or tag. A literal is hashed at compile
// time. Other texts are stored once and never freed. A Name is small, so pass it by value.
class Name {
public:
    constexpr Name() = default;
    template <size_t N>
    consteval Name(const char (&literal)[N]) : hash_(hashOf({literal, N - 1})), text_(literal) {}
    Name(std::string_view text);
    Name(const std::string& text) : Name(std::string_view(text)) {}

    constexpr uint64_t hash() const { return hash_; }
    constexpr std::string_view text() const { return text_; }
    constexpr bool empty() const { return hash_ == 0; }
    constexpr bool operator==(const Name& other) const { return hash_ == other.hash_; }
    constexpr auto operator<=>(const Name& other) const { return hash_ <=> other.hash_; }

private:
    static constexpr uint64_t hashOf(std::string_view text) {
        if (text.empty()) return 0;
        uint64_t hash = 14695981039346656037u;
        for (char c : text) hash = (hash ^ static_cast<uint8_t>(c)) * 1099511628211u;
        return hash ^ (hash >> 29);
    }

    uint64_t hash_ = 0;
    const char* text_ = "";
};

} // namespace engine

template <>
struct std::hash<engine::Name> {
    size_t operator()(engine::Name name) const { return name.hash(); }
};
