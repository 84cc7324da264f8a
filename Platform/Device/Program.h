#pragma once

#include <string>
#include <vector>

namespace Platform {

// Starts another program and does not wait for it. No shell ever sees its arguments: they hold what players and devices have
// written. False if there is no such program.
bool StartProgram(std::vector<std::string> command);

}
