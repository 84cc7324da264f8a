#pragma once

#include <string>

namespace Engine {

// The JSON in a text that people write, with comments from // to the end of a line. Blanks take the place of the
// comments, so that a fault is found where the reader says it is.
std::string WithoutComments(std::string text);

}
