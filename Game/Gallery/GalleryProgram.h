#pragma once

namespace Engine {
class Arguments;
}

namespace Game::Gallery {

// `--gallery` from the command line. Gives the exit code.
int RunGallery(const Engine::Arguments& arguments);

}
