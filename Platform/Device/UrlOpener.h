#pragma once

#include <string>
#include <vector>

namespace Platform {

// Opens web pages and mail addresses in the player's browser or mail program.
class UrlOpener {
public:
    virtual ~UrlOpener() = default;

    // Returns false if the URL could not be opened.
    virtual bool Open(const std::string& url) = 0;
};

// Opens web pages and mail addresses with `program`, and rejects all other URLs. No shell is used, because URLs may
// contain text from players and devices.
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

    bool isThere = true;  // the result of `Open`
    std::vector<std::string> opened;
};

}
