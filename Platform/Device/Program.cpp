#include "Platform/Device/Program.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace Platform {

bool StartProgram(std::vector<std::string> command) {
    std::vector<char*> arguments;
    for (std::string& argument : command) arguments.push_back(argument.data());
    arguments.push_back(nullptr);
    // Keeps the program's error output out of the game's terminal.
    posix_spawn_file_actions_t quiet;
    posix_spawn_file_actions_init(&quiet);
    posix_spawn_file_actions_addopen(&quiet, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    pid_t process = 0;
    const int fault = posix_spawnp(&process, arguments.front(), &quiet, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&quiet);
    if (fault != 0) return false;
    // Waits for the program's end, because a process that nobody waits for stays in the process table.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

}
