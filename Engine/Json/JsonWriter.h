/*
 * Builds a JSON text in memory from a sequence of calls, placing commas and escaping strings by
 * itself. The caller must pair the start and end calls and, inside an object, call `Name` before
 * each value.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {

class JsonWriter {
public:
    void StartObject() { Open('{'); }
    void EndObject() { Close('}'); }
    void StartArray() { Open('['); }
    void EndArray() { Close(']'); }

    void Name(std::string_view name);
    void Text(std::string_view text);
    void Bool(bool value) { Word(value ? "true" : "false"); }
    void Null() { Word("null"); }
    template <std::integral Integer>
    void Int(Integer value) {
        // Separate paths keep the full range of both 64-bit types.
        if constexpr (std::is_signed_v<Integer>) {
            Signed(value);
        } else {
            Unsigned(value);
        }
    }
    // Writes the shortest digits that read back as the same value. Throws a JsonError for infinity and NaN.
    void Double(double value);
    void Float(float value);
    // The text is inserted unchanged and counts as one value for the commas, so it must be exactly
    // one valid JSON value.
    void Json(std::string_view json) { Word(json); }

    const std::string& Written() const { return m_text; }
    // Moves the text out of the writer, so call this last.
    std::string Take() { return std::move(m_text); }

private:
    void Open(char bracket);
    void Close(char bracket);
    void Separate();
    void Word(std::string_view word);
    void Signed(int64_t value);
    void Unsigned(uint64_t value);
    void Quote(std::string_view text);

    std::string m_text;
    // True after a complete value, false at the start and after an opening bracket or a name.
    bool m_needsComma = false;
};

}
