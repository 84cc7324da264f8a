#pragma once

#include <string>
#include <vector>

namespace Platform {

// Opens addresses in the application that the player uses for them: web pages, mails.
class UrlOpener {
public:
    virtual ~UrlOpener() = default;

    // False if nothing here opens addresses.
    virtual bool Open(const std::string& url) = 0;
};

// Hands pages and mails to a program, and nothing else. No shell ever sees them: they hold what players and devices have written.
class DesktopUrlOpener : public UrlOpener {
public:
    explicit DesktopUrlOpener(std::string program = "xdg-open") : m_program(std::move(program)) {}
    bool Open(const std::string& url) override;

private:
    std::string m_program;
};

class UrlOpenerStandIn : public UrlOpener {
public:
    bool Open(const std::string& url) override {
        opened.push_back(url);
        return isThere;
    }

    bool isThere = true;
    std::vector<std::string> opened;
};

}
