#include "Platform/Device/UrlOpener.h"

#include "Platform/Device/Program.h"

namespace Platform {

static bool IsPageOrMail(const std::string& url) {
    return url.starts_with("https://") || url.starts_with("http://") || url.starts_with("mailto:");
}

bool DesktopUrlOpener::Open(const std::string& url) { return IsPageOrMail(url) && StartProgram({m_program, url}); }

}
