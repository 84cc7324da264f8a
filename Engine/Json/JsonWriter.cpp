/*
 * Appends JSON to one string, without white space between tokens. A single flag, set and cleared
 * by the functions that write values, names and brackets, decides where commas go. Numbers are
 * formatted in a local buffer and then written like the words true and null.
 */
#include "Engine/Json/JsonWriter.h"

#include <charconv>
#include <cmath>

#include "Engine/Json/JsonReader.h"
#include "Engine/Json/Utf8.h"

namespace Engine {

// Called before each name, value and opening bracket. In {"a":1,"b":2} the flag is false before
// "a" and before both numbers, and true before "b".
void JsonWriter::Separate() {
    if (m_needsComma) m_text += ',';
    m_needsComma = true;
}

void JsonWriter::Open(char bracket) {
    Separate();
    m_text += bracket;
    m_needsComma = false;
}

void JsonWriter::Close(char bracket) {
    m_text += bracket;
    m_needsComma = true;
}

void JsonWriter::Name(std::string_view name) {
    Separate();
    Quote(name);
    m_text += ':';
    // The value belongs to this name, so no comma may come between them.
    m_needsComma = false;
}

void JsonWriter::Text(std::string_view text) {
    Separate();
    Quote(text);
}

void JsonWriter::Word(std::string_view word) {
    Separate();
    m_text += word;
}

void JsonWriter::Quote(std::string_view text) {
    static constexpr char Digits[] = "0123456789abcdef";
    m_text += '"';
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        switch (c) {
            case '"':
                m_text += "\\\"";
                break;
            case '\\':
                m_text += "\\\\";
                break;
            case '\n':
                m_text += "\\n";
                break;
            case '\r':
                m_text += "\\r";
                break;
            case '\t':
                m_text += "\\t";
                break;
            default:
                if (static_cast<unsigned char>(c) < 0x20) {
                    m_text += "\\u00";
                    m_text += Digits[c >> 4];
                    m_text += Digits[c & 15];
                } else if (const size_t length = Utf8::CharacterLength(text.substr(i))) {
                    m_text += text.substr(i, length);
                    // The loop itself adds the last 1.
                    i += length - 1;
                } else {
                    // One broken character must not make the whole text unreadable.
                    Utf8::Append(m_text, Utf8::Replacement);
                }
        }
    }
    m_text += '"';
}

namespace {

template <class Value>
std::string_view Format(Value value, char (&buffer)[32]) {
    // 32 characters are enough for 64-bit integers and for the shortest form of a double, which
    // takes at most 24, so the error code isn't examined.
    return {buffer, static_cast<size_t>(std::to_chars(buffer, buffer + sizeof buffer, value).ptr - buffer)};
}

}

void JsonWriter::Signed(int64_t value) {
    char buffer[32];
    Word(Format(value, buffer));
}

void JsonWriter::Unsigned(uint64_t value) {
    char buffer[32];
    Word(Format(value, buffer));
}

void JsonWriter::Double(double value) {
    if (!std::isfinite(value)) throw JsonError("a number that is not finite cannot be written as JSON");
    char buffer[32];
    Word(Format(value, buffer));
}

void JsonWriter::Float(float value) {
    if (!std::isfinite(value)) throw JsonError("a number that is not finite cannot be written as JSON");
    char buffer[32];
    // Formatted as a float, 0.1f gives 0.1. Converted to double first, it would give
    // 0.10000000149011612.
    Word(Format(value, buffer));
}

}
