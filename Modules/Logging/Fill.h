/*
 * Lets callers pass the values for a text as a braced list.
 */
#pragma once

#include <initializer_list>

#include "Modules/Logging/ILogger.h"

namespace Velmora::Logging {

inline std::string Fill(std::string_view text, std::initializer_list<LogValue> values) {
    return Fill(text, std::span(values.begin(), values.size()));
}

}
