#pragma once

#include <vector>

#include "Engine/Objects/Reference.h"
#include "Engine/Scene/TextRenderer.h"

namespace Game::Board {

// A text whose lines stand in different places, each in a text of its own.
class LocalizedTextMultiline : public Engine::Component {
public:
    std::string stringReference;  // the key of the text

    // The texts below this object, from the first line to the last. Lines that have no text are left out, and texts without
    // a line stay as they are.
    void Show(std::string_view translated);

    RECORD(LocalizedTextMultiline);
};

}
