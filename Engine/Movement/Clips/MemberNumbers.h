#pragma once

#include "Engine/Movement/Numbers.h"
#include "Engine/Records/Record.h"

// Converts members of components to numbers that can be interpolated, and back.
namespace Engine::Movement {

// True for numbers, flags, enumerations, vectors and colours.
bool IsNumeric(const ValueType& type);

Numbers TakeNumbers(const ValueType& type, const void* member);
void PutNumbers(const ValueType& type, const Numbers& numbers, void* member);

bool NumbersFromText(const ValueType& type, std::string_view text, Numbers& numbers);

}
