/*
 * Turns a log text, its values and an optional error into the final message.
 */
#include "Modules/Logging/ILogger.h"

#include <charconv>

#include "Engine/Tasks/ErrorReporter.h"

namespace Velmora::Logging {

LoggedError::LoggedError(const std::exception_ptr& error) {
    if (error) m_text = Engine::MessageOf(error);
}

void LogValue::AppendTo(std::string& text) const {
    std::visit(
        [&]<class T>(T value) {
            if constexpr (std::is_same_v<T, std::string_view>) {
                text += value;
            } else {
                // Long enough for any int64_t (20 characters) and for the shortest form of any
                // double (24).
                char digits[32];
                text.append(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
            }
        },
        m_value);
}

std::string Fill(std::string_view text, std::span<const LogValue> values) {
    std::string filled;
    filled.reserve(text.size() + values.size() * 16);
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isPlace = text[i] == '{' && i + 2 < text.size() && text[i + 2] == '}';
        // The index is a single digit. Anything that doesn't name an existing value is copied
        // unchanged, so "{5}" stays in the text if there are two values.
        const size_t place = isPlace ? static_cast<size_t>(text[i + 1] - '0') : values.size();
        if (place < values.size()) {
            values[place].AppendTo(filled);
            i += 2;
        } else {
            filled += text[i];
        }
    }
    return filled;
}

std::string LogEntry::Message() const {
    std::string message = Fill(text, values);
    // Gives "Could not save: disk full", or "Could not save. disk full" if the text ends with a
    // full stop.
    if (!error.Text().empty()) message += (message.ends_with('.') ? " " : ": ") + error.Text();
    return message;
}

}
