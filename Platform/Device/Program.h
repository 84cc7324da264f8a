#pragma once

#include <string>
#include <vector>

namespace Platform {

// Starts another program and does not wait for it. No shell is used, because the arguments may contain text from
// players and devices. Returns false if the program cannot be started.
bool StartProgram(std::vector<std::string> command);

}
