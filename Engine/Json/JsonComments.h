#pragma once

#include <string>

namespace Engine {

// Replaces comments, from // to the end of the line, with spaces. Positions in later error messages therefore stay
// correct.
std::string WithoutComments(std::string text);

}
