/*
 * Converts between JSON text and C++ values, steered by a Type that describes the value behind a
 * bare pointer. Reading goes through one Reader: readAll starts read, which picks a function by
 * kind, and lists, maps and records call read again for their contents, so data goes straight from
 * the text into its final place. Writing is the mirror image: write appends to one string and
 * recurses through writeList, writeMap and writeRecord. The Reader's functions share the position
 * `at` and the buffer `scratch`, which text() overwrites when a text has escapes.
 */
#include "engine/store/Json.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "engine/base/Format.h"
#include "engine/base/Text.h"

namespace engine {
namespace {

using Kind = Type::Kind;

// Reads JSON into C++ values in one pass, without building a tree first.
class Reader {
public:
    // The text is not copied, so its memory has to outlive the Reader. `start` can be initialised
    // from `at` because `at` is declared first.
    Reader(std::string_view text, detail::JsonHabits habits)
        : at(text.data()), start(at), end(at + text.size()), habits(habits) {}

    // `into` has to hold a constructed value of this type, since an object in the text leaves the
    // fields it does not name as they are.
    void readAll(const Type& type, void* into) {
        try {
            blanks();
            read(type, into);
            blanks();
        } catch (const FormatError&) {
            // This message already has its position from fail(); the next handler would add a
            // second one.
            throw;
        } catch (const Error& error) { // for example a number out of range; fail() adds the position in the text
            fail(error.what());
        }
        if (at != end) fail("text after the end");
    }

private:
    const char* at;
    const char* start;
    const char* end;
    detail::JsonHabits habits;
    int depth = 0;
    size_t taken = 0; // memory used so far, in bytes, for the limit in countEntry
    // Holds the decoded form of a text with escapes. A view of it is valid until text() meets the
    // next such text.
    std::string scratch;

    [[noreturn]] void fail(std::string_view what) const {
        throw FormatError(format("Unreadable JSON at {0}: {1}", static_cast<int64_t>(at - start), what));
    }

    void blanks() {
        while (at < end && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')) at++;
    }
    // Gives '\0' at the end, so callers can compare without checking the bounds first. None of
    // them looks for '\0'.
    char peek() const { return at < end ? *at : '\0'; }
    bool take(char c) {
        if (peek() != c) return false;
        at++;
        return true;
    }
    void expect(char c) {
        if (!take(c)) fail(format("\"{0}\" expected", std::string(1, c)));
    }
    // Compares only as many characters as the word has: "nullx" passes as null, and the leftover x
    // then fails where a comma, a closing bracket or the end is expected.
    bool takeWord(std::string_view word) {
        if (static_cast<size_t>(end - at) < word.size() || std::memcmp(at, word.data(), word.size()) != 0) return false;
        at += word.size();
        return true;
    }
    bool atText() const { return peek() == '"' || (habits.singleQuotes && peek() == '\''); }

    // Returns the text between quotes: a view of the source, or of scratch when the text has escapes.
    std::string_view text() {
        if (!atText()) fail("a text expected");
        // The text ends at the same kind of quote that opened it, so the other kind can stand
        // inside without an escape.
        char quote = *at++;
        const char* from = at;
        while (at < end && *at != quote && *at != '\\' && static_cast<uint8_t>(*at) >= 0x20) at++;
        // The old value of `at` gives the length while ++ steps over the closing quote: for "ab"
        // the length is 2.
        if (peek() == quote && at < end) return {from, static_cast<size_t>(at++ - from)};
        // The first loop stopped at an escape, a control character or the end. What it passed is
        // kept, and the second loop goes on from there. If the source ends first, expect(quote)
        // fails.
        scratch.assign(from, at);
        while (at < end && *at != quote) {
            if (static_cast<uint8_t>(*at) < 0x20) fail("a control character in a text");
            if (*at == '\\') escape();
            else scratch += *at++;
        }
        expect(quote);
        return scratch;
    }

    uint32_t hex4() {
        uint32_t value = 0;
        if (end - at < 4) fail("a short \\u");
        // from_chars stops without an error at a character that is no hex digit, so "12G4" would
        // count as 0x12 if `stop` were not compared.
        auto [stop, error] = std::from_chars(at, at + 4, value, 16);
        if (error != std::errc() || stop != at + 4) fail("a bad \\u");
        at += 4;
        return value;
    }

    // Called with `at` on the backslash; appends the decoded character to scratch.
    void escape() {
        at++;
        switch (at < end ? *at++ : '\0') {
            case 'n': scratch += '\n'; return;
            case 't': scratch += '\t'; return;
            case 'r': scratch += '\r'; return;
            case 'b': scratch += '\b'; return;
            case 'f': scratch += '\f'; return;
            case '"': scratch += '"'; return;
            case '\'': scratch += '\''; return;
            case '\\': scratch += '\\'; return;
            case '/': scratch += '/'; return;
            case 'u': break;
            default: fail("an unknown escape");
        }
        char32_t point = hex4();
        if (point >= 0xD800 && point < 0xDC00 && takeWord("\\u")) {
            char32_t low = hex4();
            point = low >= 0xDC00 && low < 0xE000 ? 0x10000 + ((point - 0xD800) << 10) + (low - 0xDC00) : 0xFFFD;
        } else if (point >= 0xD800 && point < 0xE000) {
            point = 0xFFFD;
        }
        scratch += fromCodePoints({&point, 1});
    }

    void digits() {
        if (peek() < '0' || peek() > '9') fail("a value expected");
        while (peek() >= '0' && peek() <= '9') at++;
    }

    // Finds the extent of a number by the JSON grammar and leaves the conversion to the caller.
    // `whole` becomes false with a fraction or an exponent, even for 1.0 or 1e2.
    std::string_view number(bool& whole) {
        const char* from = at;
        take('-');
        // After a leading 0 no further digit is taken: 012 gives the number 0, and the remaining
        // 12 fails in the step that follows the value.
        if (!take('0')) digits();
        const char* wholeEnd = at;
        if (take('.')) digits();
        if (take('e') || take('E')) {
            if (!take('-')) take('+');
            digits();
        }
        whole = at == wholeEnd;
        return {from, static_cast<size_t>(at - from)};
    }

    template <class T>
    T wholeNumber() {
        bool whole;
        std::string_view digits = number(whole);
        T value{};
        auto error = std::from_chars(digits.data(), digits.data() + digits.size(), value).ec;
        // from_chars would read 1 from "1.5" without an error, so `whole` is checked as well. The
        // range depends on T: 3000000000 fails for int32_t but fits int64_t.
        if (!whole || error != std::errc()) fail("a whole number in range expected");
        return value;
    }

    template <class T>
    T real() {
        bool whole;
        std::string_view digits = number(whole);
        T value = 0;
        auto error = std::from_chars(digits.data(), digits.data() + digits.size(), value).ec;
        // number() has already checked the syntax, so an error can only mean that the number is
        // out of range.
        if (error == std::errc()) return value;
        if constexpr (std::is_same_v<T, float>)
            return toFloat(digits); // gives 0 for a number too close to 0, and throws for one that is too large
        else return toDouble(digits);
    }

    // Reads the value of an enumeration. Unknown numbers are accepted: a newer server may have more members.
    int32_t member(const EnumTable& members) {
        // A number without quotes is not looked up in the members. One in quotes goes through
        // nameOrNumber, like a name.
        if (!atText()) return wholeNumber<int32_t>();
        std::string_view name = text();
        if (auto value = members.nameOrNumber(name)) return *value;
        fail(format("\"{0}\" is no {1}", name, members.name()));
    }

    // Takes back the ++depth of enter() at the end of its scope, so depth is right again on every
    // way out of entries().
    struct Level {
        int& depth;
        ~Level() { depth--; }
    };
    // The Level is constructed directly in the caller's variable, without a copy, so its
    // destructor lowers depth just once.
    Level enter() {
        // Reading recurses with each bracket, so this bounds the use of the stack: 100 levels
        // pass, the 101st fails.
        if (++depth > 100) fail("nested too deeply");
        return Level{depth};
    }

    // Limits the memory: the three bytes "{}," can become a record of a kilobyte.
    void countEntry(const Type& entry) {
        // `taken` does not go down again, so this is a limit for the whole text: 131072 entries of
        // 1024 bytes just fit, and one more fails. The characters of texts are not counted.
        constexpr size_t maxBytes = 128 << 20;
        taken += entry.size;
        if (taken > maxBytes) fail("too many entries");
    }

    // The kind decides to which C++ type `into` is cast, so `type` has to be the true type of the
    // value. The caller skips the blanks in front.
    void read(const Type& type, void* into) {
        switch (type.kind) {
            case Kind::Flag:
                if (takeWord("true")) *static_cast<bool*>(into) = true;
                else if (takeWord("false")) *static_cast<bool*>(into) = false;
                else fail("true or false expected");
                return;
            case Kind::Int: *static_cast<int32_t*>(into) = wholeNumber<int32_t>(); return;
            case Kind::Int64: *static_cast<int64_t*>(into) = wholeNumber<int64_t>(); return;
            case Kind::Float: *static_cast<float*>(into) = real<float>(); return;
            case Kind::Double: *static_cast<double*>(into) = real<double>(); return;
            case Kind::Text:
                // A std::string has no null state, so null gives an empty text. Otherwise assign
                // copies the characters, as the view from text() does not last.
                if (takeWord("null")) static_cast<std::string*>(into)->clear();
                else static_cast<std::string*>(into)->assign(text());
                return;
            case Kind::Enum: *static_cast<int32_t*>(into) = member(type.members()); return;
            case Kind::Date: {
                // The date keeps its value. A null for a date field does not get here with this
                // habit, because readRecord takes it first.
                if (habits.skipsNulls && takeWord("\"\"")) return;
                auto date = DateTime::tryParse(text());
                if (!date) fail("a date expected");
                *static_cast<DateTime*>(into) = *date;
                return;
            }
            case Kind::Optional: readOptional(type, into); return;
            case Kind::List: readList(type, into); return;
            case Kind::Map: readMap(type, into); return;
            case Kind::Record: readRecord(type, into); return;
            case Kind::Vector2: readNumbers(into, 2); return;
            case Kind::Vector3: readNumbers(into, 3); return;
            case Kind::Vector4:
            case Kind::Color:
            case Kind::Rotation: readNumbers(into, 4); return;
            default: fail("this cannot be read from JSON");
        }
    }

    // Fills `count` consecutive floats. The number of entries has to match: with a count of 3,
    // [1,2] fails at the missing comma and [1,2,3,4] at the missing bracket.
    void readNumbers(void* into, int count) {
        expect('[');
        for (int i = 0; i < count; i++) {
            if (i > 0) expect(',');
            blanks();
            static_cast<float*>(into)[i] = real<float>();
            blanks();
        }
        expect(']');
    }

    void readOptional(const Type& type, void* into) {
        if (takeWord("null")) return type.empty(into);
        const Type& element = type.element();
        countEntry(element);
        void* content = type.fill(into);
        read(element, content);
        // Asked after the whole record is read, so `accepts` can judge its content. Without that
        // function, or for other elements than records, the content stays.
        const ClassInfo* kind = habits.accepts && element.kind == Kind::Record ? element.record() : nullptr;
        if (kind && !habits.accepts(*kind, content)) type.empty(into);
    }
    // Used for record fields before read(), where null would empty or reset some kinds and fail
    // for others, such as numbers.
    bool takeNull() { return habits.skipsNulls && takeWord("null"); }
    bool takeEmptyList() {
        const char* from = at;
        if (habits.emptyLists && take('[')) {
            blanks();
            if (take(']')) return true;
        }
        // Goes back to the bracket, so that a list with content fails at its start, where the
        // caller expects "{".
        at = from;
        return false;
    }
    // True for a pointer or optional that is null after reading, whether the text said null or
    // `accepts` refused the record.
    bool isOmitted(const Type& entry, const void* value) const {
        return habits.skipsNulls && entry.kind == Kind::Optional && !entry.content(value);
    }

    void readList(const Type& type, void* into) {
        // Entries from before are dropped: the text replaces the list and does not add to it.
        type.resize(into, 0);
        if (takeWord("null")) return;
        size_t count = 0;
        entries('[', ']', [&] {
            countEntry(type.element());
            // Entry `count` is the slot to fill. With skipsNulls, [{A},null,{B}] reads A into slot
            // 0 and null into slot 1; count stays 1, so B is read into slot 1 as well and the list
            // ends with two entries.
            type.resize(into, count + 1);
            read(type.element(), type.item(into, count));
            if (!isOmitted(type.element(), type.item(into, count))) count++;
        });
        // If the last entry was omitted, its unused slot is still there and is cut off.
        if (type.count(into) > count) type.resize(into, count);
    }

    void readMap(const Type& type, void* into) {
        type.resize(into, 0);
        if (takeWord("null") || takeEmptyList()) return;
        const Type& key = type.key();
        members([&](std::string_view name) {
            // members() stops right behind the colon, so the callback skips the blanks before the
            // value.
            blanks();
            countEntry(type.element());
            const size_t count = type.count(into);
            // The entry is inserted first, and its value is then read in place.
            void* value;
            if (key.kind == Kind::Text) {
                std::string text(name);
                value = type.insert(into, &text);
            } else if (key.kind == Kind::Enum) {
                auto found = key.members().nameOrNumber(name);
                if (!found) fail(format("\"{0}\" is no {1}", name, key.members().name()));
                int32_t number = *found;
                value = type.insert(into, &number);
            } else {
                auto number = tryInt64(name);
                // The cast to int32_t and the comparison find keys that do not fit: 4294967297
                // becomes 1, which differs.
                if (!number || (key.kind == Kind::Int && *number != static_cast<int32_t>(*number)))
                    fail("a key that is no number");
                // insert gets the key by address, so an Int key needs a variable of exactly its
                // own width.
                int32_t narrow = static_cast<int32_t>(*number);
                value = type.insert(into, key.kind == Kind::Int ? static_cast<void*>(&narrow) : &*number);
            }
            read(type.element(), value);
            if (isOmitted(type.element(), value)) type.resize(into, count);
        });
    }

    void readRecord(const Type& type, void* into) {
        const ClassInfo* info = type.record();
        if (!info) fail(type.unregistered());
        if (takeWord("null")) { // reset to default values
            type.destroy(into);
            type.construct(into);
            return;
        }
        // Like {}, an empty list names no fields, so all of them keep their values.
        if (takeEmptyList()) return;
        auto& fields = info->fields();
        size_t next = 0; // the expected field, as members usually come in declared order
        members([&](std::string_view name) {
            const Field* field = nullptr;
            // Searches in a circle from the field after the last match. With fields a, b, c and
            // the name b first, it tries a, then b, and `next` moves on to c. An unknown name
            // costs one full round and leaves the search at the same field. A repeated name is
            // found again, and its value is read over the first.
            for (size_t tried = 0; tried < fields.size() && !field; tried++, next++) {
                if (next >= fields.size()) next = 0;
                if (fields[next].name.text() == name) field = &fields[next];
            }
            blanks();
            if (!field) skip();
            else if (!takeNull()) read(*field->type, field->in(into));
        });
    }

    template <class F>
    void entries(char open, char close, F&& entry) { // reads entries in brackets, separated by commas
        Level level = enter();
        expect(open);
        bool first = true;
        // The closing bracket is looked for before the comma, which makes [] valid. After a comma
        // it is not looked for, so [1,] fails when the missing entry is read.
        for (blanks(); !take(close); blanks()) {
            if (!first) {
                expect(',');
                blanks();
            }
            first = false;
            entry();
        }
    }

    template <class F>
    void members(F&& member) { // reads an object; `member` gets each name and has to read the value
        entries('{', '}', [&] {
            std::string_view name = text();
            // Lives until `member` returns, so the name stays valid while nested values are read.
            std::string kept;
            if (name.data() == scratch.data()) name = kept = scratch; // the next text overwrites scratch
            blanks();
            expect(':');
            member(name);
        });
    }

    // Skipped values are parsed by the same rules, so bad syntax and too deep nesting fail here
    // too. They do not count towards the memory limit, as nothing is stored.
    void skip() {
        if (atText()) {
            text();
        } else if (peek() == '{') {
            members([&](std::string_view) {
                blanks();
                skip();
            });
        } else if (peek() == '[') {
            entries('[', ']', [&] { skip(); });
        } else if (!takeWord("null") && !takeWord("true") && !takeWord("false")) {
            bool whole;
            number(whole);
        }
    }
};

void writeText(std::string& to, std::string_view text) {
    to += '"';
    for (size_t i = 0; i < text.size(); i++) {
        uint8_t c = static_cast<uint8_t>(text[i]);
        if (c == '"' || c == '\\') {
            to += '\\';
            to += text[i];
        } else if (c == '\n') {
            to += "\\n";
        } else if (c == '\r') {
            to += "\\r";
        } else if (c == '\t') {
            to += "\\t";
        } else if (c < 0x20) {
            char code[7];
            std::snprintf(code, sizeof(code), "\\u%04x", c);
            to += code;
        } else if (c < 0x80) {
            to += text[i];
        } else {
            // Collects the whole run of bytes from 0x80 up, since a character of several bytes can
            // only be decoded in one piece. `i` stops on the last byte of the run, and the loop's
            // i++ steps past it.
            const size_t from = i;
            while (i + 1 < text.size() && static_cast<uint8_t>(text[i + 1]) >= 0x80) i++;
            to += fromCodePoints(toCodePoints(text.substr(from, i + 1 - from))); // U+FFFD replaces each invalid byte
        }
    }
    to += '"';
}

template <class T>
void writeReal(std::string& to, T value) {
    // JSON has no notation for infinity and NaN, so they are written as 0.0.
    if (!std::isfinite(value)) value = 0;
    char digits[40];
    // Without a precision, to_chars gives the shortest digits that read back as the same value,
    // whatever the locale. They fit into 40 characters for float and double.
    auto [stop, error] = std::to_chars(digits, digits + sizeof(digits), value);
    std::string_view written(digits, static_cast<size_t>(stop - digits));
    to += written;
    // 3 becomes 3.0, while 0.5 and 1e+20 stay as they are.
    if (written.find_first_of(".e") == std::string_view::npos) to += ".0";
}

// Declared early because write and the three functions below call each other.
void write(std::string& to, const Type& type, const void* value);

void writeList(std::string& to, const Type& type, const void* value) {
    to += '[';
    for (size_t i = 0, count = type.count(value); i < count; i++) {
        if (i > 0) to += ',';
        write(to, type.element(), type.item(value, i));
    }
    to += ']';
}

void writeMap(std::string& to, const Type& type, const void* value) {
    const Type& key = type.key();
    to += '{';
    for (size_t i = 0, count = type.count(value); i < count; i++) {
        if (i > 0) to += ',';
        const void* name = type.keyAt(value, i);
        // Keys have to be texts in JSON. Enumeration keys are written by name, unlike enumeration
        // values; readMap accepts both forms through nameOrNumber.
        if (key.kind == Kind::Text) writeText(to, *static_cast<const std::string*>(name));
        else if (key.kind == Kind::Enum) writeText(to, key.members().nameOf(*static_cast<const int32_t*>(name)));
        else {
            // Puts quotes around what write produces: the key 5 becomes "5", which readMap turns
            // back into a number.
            to += '"';
            write(to, key, name);
            to += '"';
        }
        to += ':';
        write(to, type.element(), type.item(value, i));
    }
    to += '}';
}

void writeRecord(std::string& to, const Type& type, const void* value) {
    const ClassInfo* info = type.record();
    if (!info) throw ArgumentError("This cannot be written: " + type.unregistered());
    to += '{';
    bool first = true;
    // Fields with default values are written too, so the text does not depend on what the defaults
    // are.
    for (auto& field : info->fields()) {
        if (!first) to += ',';
        first = false;
        writeText(to, field.name.text());
        to += ':';
        write(to, *field.type, field.in(value));
    }
    to += '}';
}

void write(std::string& to, const Type& type, const void* value) {
    switch (type.kind) {
        case Kind::Flag: to += *static_cast<const bool*>(value) ? "true" : "false"; return;
        case Kind::Int:
        // As a number, a value without a name in the table also survives writing and reading.
        case Kind::Enum: to += std::to_string(*static_cast<const int32_t*>(value)); return;
        case Kind::Int64: to += std::to_string(*static_cast<const int64_t*>(value)); return;
        case Kind::Float: writeReal(to, *static_cast<const float*>(value)); return;
        case Kind::Double: writeReal(to, *static_cast<const double*>(value)); return;
        case Kind::Text: writeText(to, *static_cast<const std::string*>(value)); return;
        case Kind::Date: writeText(to, static_cast<const DateTime*>(value)->text()); return;
        case Kind::Vector2:
        case Kind::Vector3:
        case Kind::Vector4:
        case Kind::Color:
        case Kind::Rotation: {
            // The size tells how many floats there are: 12 bytes give 3 numbers. The opening
            // bracket takes the place of the first comma.
            for (size_t i = 0; i < type.size / sizeof(float); i++) {
                to += i == 0 ? '[' : ',';
                writeReal(to, static_cast<const float*>(value)[i]);
            }
            to += ']';
            return;
        }
        case Kind::Optional:
            if (const void* content = type.content(value)) write(to, type.element(), content);
            else to += "null";
            return;
        case Kind::List: return writeList(to, type, value);
        case Kind::Map: return writeMap(to, type, value);
        case Kind::Record: return writeRecord(to, type, value);
        // Kinds without a JSON form become null here, while read() fails for them.
        default: to += "null"; return;
    }
}

} // namespace

namespace detail {

std::string writeJson(const Type& type, const void* value) {
    std::string text;
    write(text, type, value);
    return text;
}

// Works directly on `into`, so an error can leave it half filled. fromJson and tryFromJson
// therefore read into a fresh value and move it afterwards.
void readJson(std::string_view text, const Type& type, void* into, JsonHabits habits) {
    Reader(text, habits).readAll(type, into);
}

} // namespace detail
} // namespace engine
