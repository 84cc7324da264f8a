/*
 * Keeps each logged text in order, so that tests can compare it.
 */
#pragma once

#include <string>
#include <vector>

#include "Game/Core/Diagnostics/Log.h"

namespace Game::Core {

struct LogRecorder {
    std::vector<std::string> lines;
    /* The callback captures this, so the recorder must stay at its address. */
    const Log log{[this](LogLevel, std::string_view text) { lines.emplace_back(text); }};
};

}
