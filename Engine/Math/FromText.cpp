#include <charconv>
#include <span>

#include "Engine/Math/Color.h"
#include "Engine/Math/Rect.h"
#include "Engine/Math/Vector3.h"

namespace Engine::Math {

namespace {

// Reads numbers that are separated by spaces. Returns how many there are, or -1 if there are too many or if the text
// contains anything else.
int ReadNumbers(std::string_view text, std::span<float> numbers) {
    int count = 0;
    const char* at = text.data();
    const char* end = at + text.size();
    while (true) {
        while (at != end && *at == ' ') ++at;
        if (at == end) return count;
        if (static_cast<size_t>(count) == numbers.size()) return -1;
        const auto result = std::from_chars(at, end, numbers[static_cast<size_t>(count)]);
        if (result.ec != std::errc{} || (result.ptr != end && *result.ptr != ' ')) return -1;
        at = result.ptr;
        ++count;
    }
}

}

bool FromText(std::string_view text, Vector2& value) {
    float n[2];
    const int count = ReadNumbers(text, n);
    if (count < 1) return false;
    value = {n[0], count == 1 ? n[0] : n[1]};
    return true;
}

bool FromText(std::string_view text, Vector3& value) {
    float n[3];
    const int count = ReadNumbers(text, n);
    if (count < 1) return false;
    if (count == 1) {
        value = {n[0], n[0], n[0]};
    } else {
        value = {n[0], n[1], count == 3 ? n[2] : value.z};
    }
    return true;
}

bool FromText(std::string_view text, Insets& value) {
    float n[4];
    const int count = ReadNumbers(text, n);
    if (count != 1 && count != 4) return false;
    value = count == 1 ? Insets{n[0], n[0], n[0], n[0]} : Insets{n[0], n[1], n[2], n[3]};
    return true;
}

bool FromText(std::string_view text, Color& value) {
    const auto color = Color::Parse(text);
    if (color) value = *color;
    return color.has_value();
}

}
