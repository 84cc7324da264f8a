#include "Engine/Movement/Clips/MemberNumbers.h"

#include "Engine/Records/RecordValue.h"

namespace Engine::Movement {

namespace {

template <typename Function>
void VisitCompound(const ValueType& type, void* member, Function&& function) {
    if (&type == &ValueTypeOf<Vector2>) function(*static_cast<Vector2*>(member));
    if (&type == &ValueTypeOf<Vector3>) function(*static_cast<Vector3*>(member));
    if (&type == &ValueTypeOf<Color>) function(*static_cast<Color*>(member));
}

bool IsSimple(const ValueType& type) { return type.kind <= ValueKind::Double; }

}

bool IsNumeric(const ValueType& type) {
    return IsSimple(type) || &type == &ValueTypeOf<Vector2> || &type == &ValueTypeOf<Vector3> ||
           &type == &ValueTypeOf<Color>;
}

Numbers TakeNumbers(const ValueType& type, const void* member) {
    Numbers numbers{};
    const auto take = [&]<typename T>(T& value) { numbers = Parts<T>::Take(value); };
    if (IsSimple(type)) {
        VisitNumber(type.kind, const_cast<void*>(member), take);
    } else {
        VisitCompound(type, const_cast<void*>(member), take);
    }
    return numbers;
}

void PutNumbers(const ValueType& type, const Numbers& numbers, void* member) {
    const auto put = [&]<typename T>(T& value) { value = Parts<T>::Put(numbers); };
    if (IsSimple(type)) {
        VisitNumber(type.kind, member, put);
    } else {
        VisitCompound(type, member, put);
    }
}

bool NumbersFromText(const ValueType& type, std::string_view text, Numbers& numbers) {
    alignas(std::max_align_t) std::byte value[sizeof(Color)]{};
    if (!SetFromText(type, text, value)) return false;
    numbers = TakeNumbers(type, value);
    return true;
}

}
