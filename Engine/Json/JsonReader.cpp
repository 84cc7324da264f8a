/*
 * Reads JSON as a sequence of tokens, checking the grammar on the way. `Read` uses the previous
 * token and the kind of the innermost level to decide what may follow, then moves the position
 * past one token. Names, strings, numbers and words leave a view into the text in `m_raw`. The
 * typed getters convert that view without moving, so they can be called repeatedly until the next
 * `Read`.
 */
#include "Engine/Json/JsonReader.h"

#include <charconv>

#include "Engine/Json/Utf8.h"

namespace Engine {

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Returns the value of the first four characters, or -1 unless all are hexadecimal digits. For
// "12G4" the conversion stops at G, which the pointer comparison detects. Because `value` is
// unsigned, a minus sign is rejected too.
int Hex(std::string_view digits) {
    unsigned value = 0;
    if (digits.size() < 4) return -1;
    const auto result = std::from_chars(digits.data(), digits.data() + 4, value, 16);
    return result.ptr == digits.data() + 4 ? static_cast<int>(value) : -1;
}

}

void JsonReader::Fail(std::string_view message) const {
    throw JsonError(std::string(message) + " at character " + std::to_string(m_position) + " of the JSON text");
}

void JsonReader::SkipSpace() {
    while (m_position < m_text.size()) {
        const char c = m_text[m_position];
        if (c != ' ' && c != '\t' && c != '\n' && c != '\r') return;
        ++m_position;
    }
}

JsonToken JsonReader::Next() {
    if (!Read()) Fail("unexpected end");
    return m_token;
}

bool JsonReader::Read() {
    // Depth 0 with a token already read means that the outermost value is complete. Before the
    // first call the token is still None.
    if (m_depth == 0 && m_token != JsonToken::None) return false;
    SkipSpace();
    if (m_position >= m_text.size()) Fail("unexpected end");

    // After a name only a colon and a value can follow, so this comes before the checks for commas
    // and closing brackets.
    if (m_token == JsonToken::Name) {
        if (m_text[m_position] != ':') Fail("expected ':'");
        ++m_position;
        SkipSpace();
        ReadValue();
        return true;
    }
    if (m_depth == 0) {
        ReadValue();
        return true;
    }

    // The innermost level is bit `m_depth - 1`. After "[{" the depth is 2 and `m_isObject` is 2,
    // so 2 >> 1 & 1 gives 1, an object.
    const bool inObject = m_isObject >> (m_depth - 1) & 1;
    const char c = m_text[m_position];
    // The closing bracket is only accepted here, before a comma is consumed. In "[1,]" the comma
    // leads straight to `ReadValue`, which fails at the bracket.
    if (c == (inObject ? '}' : ']')) {
        Close(inObject ? JsonToken::EndObject : JsonToken::EndArray);
        return true;
    }
    if (!m_isFirst) {
        if (c != ',') Fail("expected ','");
        ++m_position;
        SkipSpace();
    }
    m_isFirst = false;
    if (inObject) {
        if (m_position >= m_text.size() || m_text[m_position] != '"') Fail("expected a name");
        ReadString();
        m_token = JsonToken::Name;
    } else {
        ReadValue();
    }
    return true;
}

void JsonReader::ReadValue() {
    if (m_position >= m_text.size()) Fail("unexpected end");
    // `Skip` needs this start, which for strings includes the quotation mark that `m_raw` leaves
    // out.
    m_valueStart = m_position;
    switch (m_text[m_position]) {
        case '{':
            return Open(JsonToken::StartObject);
        case '[':
            return Open(JsonToken::StartArray);
        case '"':
            ReadString();
            m_token = JsonToken::String;
            return;
        case 't':
            return ReadWord("true", JsonToken::Bool);
        case 'f':
            return ReadWord("false", JsonToken::Bool);
        case 'n':
            return ReadWord("null", JsonToken::Null);
        default:
            return ReadNumber();
    }
}

void JsonReader::Open(JsonToken token) {
    // This also keeps the shift below defined: the depth is at most 63 there, the highest bit of
    // `m_isObject`.
    if (m_depth == MaximumDepth) Fail("nested too deeply");
    const uint64_t bit = uint64_t{1} << m_depth;
    // An array must clear its bit, because an object closed earlier at the same level may have
    // left it set, as in "[{},[1]]".
    m_isObject = token == JsonToken::StartObject ? m_isObject | bit : m_isObject & ~bit;
    ++m_depth;
    ++m_position;
    m_isFirst = true;
    m_token = token;
}

void JsonReader::Close(JsonToken token) {
    --m_depth;
    ++m_position;
    // The closed value was an entry of the level around it, so the next entry there needs a comma.
    m_isFirst = false;
    m_token = token;
}

void JsonReader::ReadWord(std::string_view word, JsonToken token) {
    // `substr` shortens the piece at the end of the text, so a text ending in "tru" fails here
    // instead of being read past its end.
    if (m_text.substr(m_position, word.size()) != word) Fail("unexpected character");
    m_raw = m_text.substr(m_position, word.size());
    m_position += word.size();
    m_token = token;
}

void JsonReader::ReadString() {
    const size_t start = ++m_position;
    while (true) {
        if (m_position >= m_text.size()) Fail("unexpected end in a string");
        const char c = m_text[m_position];
        if (c == '"') break;
        if (static_cast<unsigned char>(c) < 0x20) Fail("control character in a string");
        if (c == '\\') {
            const std::string_view rest = m_text.substr(m_position + 1);
            if (rest.empty() || std::string_view("\"\\/bfnrtu").find(rest[0]) == std::string_view::npos)
                Fail("unknown escape");
            if (rest[0] == 'u' && Hex(rest.substr(1)) < 0) Fail("unknown escape");
            m_position += 2;
        } else {
            const size_t length = Utf8::CharacterLength(m_text.substr(m_position));
            if (length == 0) Fail("invalid UTF-8");
            m_position += length;
        }
    }
    m_raw = m_text.substr(start, m_position - start);
    ++m_position;
}

void JsonReader::ReadNumber() {
    const size_t start = m_position;
    // The null character at the end of the text is neither a digit nor a sign, so the checks below
    // need no bounds tests.
    const auto peek = [&] { return m_position < m_text.size() ? m_text[m_position] : '\0'; };
    const auto digits = [&] {
        if (!IsDigit(peek())) Fail("unexpected character");
        while (IsDigit(peek())) ++m_position;
    };
    if (peek() == '-') ++m_position;
    // A leading zero stands alone. In "[01]" the number ends after 0, and the next `Read` fails
    // because it expects a comma before 1.
    if (peek() == '0') {
        ++m_position;
    } else {
        digits();
    }
    if (peek() == '.') {
        ++m_position;
        digits();
    }
    if (peek() == 'e' || peek() == 'E') {
        ++m_position;
        if (peek() == '+' || peek() == '-') ++m_position;
        digits();
    }
    m_raw = m_text.substr(start, m_position - start);
    m_token = JsonToken::Number;
}

std::string_view JsonReader::Skip() {
    if (m_token == JsonToken::Name) Next();
    // Copied before the loop, because every value inside the object or array overwrites
    // `m_valueStart`.
    const size_t start = m_valueStart;
    if (m_token == JsonToken::StartObject || m_token == JsonToken::StartArray) {
        // The opening bracket has already raised the depth, so the matching bracket is the one
        // that brings it back to this level.
        const int outside = m_depth - 1;
        while (m_depth > outside) Next();
    }
    return m_text.substr(start, m_position - start);
}

void JsonReader::Expect(JsonToken token) const {
    // The order must match `JsonToken`, whose values are the indices.
    static constexpr const char* Names[] = {"nothing",
                                            "an object",
                                            "the end of an object",
                                            "an array",
                                            "the end of an array",
                                            "a name",
                                            "a string",
                                            "a number",
                                            "a boolean",
                                            "null"};
    if (m_token == token) return;
    Fail(std::string("expected ") + Names[static_cast<size_t>(token)] + ", found " + Names[static_cast<size_t>(m_token)]);
}

std::string JsonReader::Text() const {
    if (m_token != JsonToken::Name) Expect(JsonToken::String);
    if (m_raw.find('\\') == std::string_view::npos) return std::string(m_raw);

    std::string text;
    text.reserve(m_raw.size());
    for (size_t i = 0; i < m_raw.size(); ++i) {
        if (m_raw[i] != '\\') {
            text += m_raw[i];
            continue;
        }
        switch (m_raw[++i]) {
            case 'b':
                text += '\b';
                break;
            case 'f':
                text += '\f';
                break;
            case 'n':
                text += '\n';
                break;
            case 'r':
                text += '\r';
                break;
            case 't':
                text += '\t';
                break;
            case 'u': {
                // `i` is at the u, and the digits follow it. `ReadString` has checked them, so -1
                // can't occur here.
                auto character = static_cast<uint32_t>(Hex(m_raw.substr(i + 1)));
                i += 4;
                const int next = m_raw.substr(i + 1, 2) == "\\u" ? Hex(m_raw.substr(i + 3)) : 0;
                if (const auto pair = Utf8::FromSurrogatePair(character, static_cast<uint32_t>(next))) {
                    character = *pair;
                    i += 6;
                }
                Utf8::Append(text, character);
                break;
            }
            default:
                text += m_raw[i];
                break;
        }
    }
    return text;
}

bool JsonReader::Bool() const {
    Expect(JsonToken::Bool);
    return m_raw == "true";
}

template <class Number>
Number JsonReader::ReadReal() const {
    Expect(JsonToken::Number);
    Number value = 0;
    const auto result = std::from_chars(m_raw.data(), m_raw.data() + m_raw.size(), value);
    // `ReadNumber` has already checked the syntax, so only the range can fail. 1e39 fits a double
    // but not a float.
    if (result.ec != std::errc{}) Fail("number out of range");
    return value;
}

double JsonReader::Double() const { return ReadReal<double>(); }

float JsonReader::Float() const { return ReadReal<float>(); }

bool JsonReader::ReadInteger(int64_t& value, uint64_t& unsignedValue) const {
    Expect(JsonToken::Number);
    const char* end = m_raw.data() + m_raw.size();
    // The conversion stops at a point or an exponent, so comparing the end pointer rejects 1.5 and
    // also 1e3. Values above the signed range, such as 18446744073709551615, get a second attempt
    // as unsigned.
    if (const auto result = std::from_chars(m_raw.data(), end, value); result.ec == std::errc{} && result.ptr == end)
        return true;
    if (const auto result = std::from_chars(m_raw.data(), end, unsignedValue);
        result.ec == std::errc{} && result.ptr == end) {
        return false;
    }
    Fail("expected a whole number in range");
}

void JsonReader::Validate(std::string_view text) {
    JsonReader reader(text);
    reader.Next();
    // `Next` has only read the first token. This reads the rest of an object or array and so
    // checks everything inside it.
    reader.Skip();
    reader.SkipSpace();
    if (reader.m_position != text.size()) reader.Fail("unexpected character after the end");
}

}
