#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Engine {

// A text that is no JSON, or a value of another kind or range than the one that was asked for.
class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class JsonToken : uint8_t { None, StartObject, EndObject, StartArray, EndArray, Name, String, Number, Bool, Null };

// Reads a JSON text token by token, strictly: no comments, no trailing commas, at most 64 levels deep. Every fault is a
// JsonError that tells its place. The text has to outlive the reader.
class JsonReader {
public:
    static constexpr int MaximumDepth = 64;

    explicit JsonReader(std::string_view text) : m_text(text) {}

    // Moves to the next token. False after the end of the outermost value; what follows it is not looked at.
    bool Read();
    // The same where a token has to come.
    JsonToken Next();
    JsonToken Token() const { return m_token; }

    // Stands after the value that begins here, a whole object or array included, and gives its text.
    std::string_view Skip();

    // The characters of the name, string or number as they are written, escapes unresolved.
    std::string_view Raw() const { return m_raw; }

    // The value at hand; each fails when it is of another kind or does not fit.
    std::string Text() const;
    bool Bool() const;
    double Double() const;
    float Float() const;
    template <std::integral Integer>
    Integer Int() const {
        int64_t value = 0;
        uint64_t unsignedValue = 0;
        if (ReadInteger(value, unsignedValue)) {
            if (std::in_range<Integer>(value)) return static_cast<Integer>(value);
        } else if (std::in_range<Integer>(unsignedValue)) {
            return static_cast<Integer>(unsignedValue);
        }
        Fail("number out of range");
    }

    // Reads the text to its end and fails on anything but one whole value with white space around it.
    static void Validate(std::string_view text);

    [[noreturn]] void Fail(std::string_view message) const;

private:
    // True for a number that fits 64 signed bits, false for one that only fits 64 unsigned ones.
    bool ReadInteger(int64_t& value, uint64_t& unsignedValue) const;
    template <class Number>
    Number ReadReal() const;

    void SkipSpace();
    void Expect(JsonToken token) const;
    void ReadValue();
    void ReadString();
    void ReadNumber();
    void ReadWord(std::string_view word, JsonToken token);
    void Open(JsonToken token);
    void Close(JsonToken token);

    std::string_view m_text;
    std::string_view m_raw;
    size_t m_position = 0;
    size_t m_valueStart = 0;
    int m_depth = 0;
    uint64_t m_isObject = 0;  // One bit a level.
    JsonToken m_token = JsonToken::None;
    bool m_isFirst = true;  // Nothing has been read yet in the object or array that stands open.
};

}
