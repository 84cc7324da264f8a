#include "Platform/Device/UrlOpener.h"

#include "Platform/Device/Program.h"

namespace Platform {

bool DesktopUrlOpener::Open(const std::string& url) { return StartProgram({m_program, url}); }

}
