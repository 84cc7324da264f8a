#pragma once

#include "Engine/Movement/Numbers.h"
#include "Engine/Records/Record.h"

// The members of components as numbers that can be blended.
namespace Engine::Movement {

// Numbers, flags, enumerations, places and colours are; texts and the like are not.
bool IsNumeric(const ValueType& type);

Numbers TakeNumbers(const ValueType& type, const void* member);
void PutNumbers(const ValueType& type, const Numbers& numbers, void* member);

// Reads what a template would write there. False when the text does not fit.
bool NumbersFromText(const ValueType& type, std::string_view text, Numbers& numbers);

}
