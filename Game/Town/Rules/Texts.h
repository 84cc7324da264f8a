#pragma once

#include <initializer_list>
#include <string>

#include "Modules/Logging/ILogger.h"

namespace Game::Town {

// `text` with {0}, {1} and so on replaced.
inline std::string Fill(std::string_view text, std::initializer_list<Velmora::Logging::LogValue> values) {
    return Velmora::Logging::Fill(text, std::span(values.begin(), values.size()));
}

}
