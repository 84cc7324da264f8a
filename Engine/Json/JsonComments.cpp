/*
 * Blanks out comments in one pass, tracking quotation marks so that slashes inside strings stay.
 */
#include "Engine/Json/JsonComments.h"

namespace Engine {

std::string WithoutComments(std::string text) {
    bool isInString = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '"') {
            isInString = !isInString;
        } else if (isInString) {
            // An escaped quotation mark must not end the string.
            if (text[i] == '\\') ++i;
        } else if (text.compare(i, 2, "//") == 0) {
            while (i < text.size() && text[i] != '\n') text[i++] = ' ';
        }
    }
    return text;
}

}
