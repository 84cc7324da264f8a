#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Gallery {

// Runs ./run --gallery. Returns the exit code.
int RunGallery(const Engine::Arguments& arguments);

}
