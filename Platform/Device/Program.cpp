#include "Platform/Device/Program.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace Platform {

bool StartProgram(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& argument : command) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    pid_t process = 0;
    if (posix_spawnp(&process, arguments.front(), nullptr, nullptr, arguments.data(), environ) != 0) return false;
    // Somebody has to notice its end, or it never quite goes.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

}
