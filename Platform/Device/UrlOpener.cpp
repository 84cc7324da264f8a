#include "Platform/Device/UrlOpener.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <thread>

namespace Platform {

bool DesktopUrlOpener::Open(const std::string& url) {
    char* const arguments[] = {m_program.data(), const_cast<char*>(url.c_str()), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, m_program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
    // Somebody has to notice its end, or it never quite goes.
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

}
