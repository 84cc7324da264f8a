#include "Engine/Records/RecordValue.h"

#include <algorithm>
#include <charconv>

namespace Engine {

bool SetFromText(const ValueType& type, std::string_view text, void* value) {
    if (type.fromText) return type.fromText(text, value);
    if (type.kind == ValueKind::Text) {
        *static_cast<std::string*>(value) = text;
        return true;
    }
    if (type.kind == ValueKind::Bool) {
        if (text != "true" && text != "false") return false;
        *static_cast<bool*>(value) = text == "true";
        return true;
    }
    if (type.kind > ValueKind::Double) return false;
    if (!type.names.empty()) {
        const auto found = std::ranges::find(type.names, text, &EnumName::name);
        if (found == type.names.end()) return false;
        VisitNumber(type.kind, value, [&]<class T>(T& number) { number = static_cast<T>(found->value); });
        return true;
    }
    return VisitNumber(type.kind, value, [&]<class T>(T& number) {
        if constexpr (std::is_same_v<T, bool>) {
            return false;
        } else {
            T parsed{};
            const char* end = text.data() + text.size();
            const auto result = std::from_chars(text.data(), end, parsed);
            if (result.ec != std::errc{} || result.ptr != end) return false;
            number = parsed;
            return true;
        }
    });
}

}
