#pragma once

#include <concepts>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Engine {

class JsonError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

enum class JsonToken : uint8_t { None, StartObject, EndObject, StartArray, EndArray, Name, String, Number, Bool, Null };

// Reads a JSON text token by token. Comments, trailing commas and more than 64 nested levels are errors. Every error is
// a JsonError with its position. The text must outlive the reader.
class JsonReader {
public:
    static constexpr int MaximumDepth = 64;

    explicit JsonReader(std::string_view text) : m_text(text) {}

    // Returns false after the end of the outermost value. The text after that value is not checked.
    bool Read();
    // Like `Read`, but throws if there is no next token.
    JsonToken Next();
    JsonToken Token() const { return m_token; }

    // Skips the current value, which may be a whole object or array, and returns its text. If the current token is a
    // name, skips and returns the value after it.
    std::string_view Skip();

    // The current name, string or number as it is written in the text: with escape sequences, but without quotation
    // marks.
    std::string_view Raw() const { return m_raw; }

    // The current value. `Text` also returns the current name. Each function throws if the value has another type or
    // does not fit.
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

    // Throws unless the text is exactly one JSON value, with optional white space around it.
    static void Validate(std::string_view text);

    [[noreturn]] void Fail(std::string_view message) const;

private:
    // Returns true if the number fits 64 signed bits and was stored in `value`. Returns false if it only fits 64
    // unsigned bits and was stored in `unsignedValue`. Throws if it fits neither.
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
    uint64_t m_isObject = 0;  // one bit for each nesting level: 1 for an object, 0 for an array
    JsonToken m_token = JsonToken::None;
    bool m_isFirst = true;
};

}
