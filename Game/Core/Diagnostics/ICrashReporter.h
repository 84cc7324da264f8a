#pragma once

#include <exception>
#include <string_view>

namespace Game::Core::inline Diagnostics {

// Tells the makers of the game about failures that the player has been spared.
class ICrashReporter {
public:
    virtual ~ICrashReporter() = default;

    // Goes along with every later report.
    virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;
    virtual void LogException(const std::exception& exception, std::string_view text) = 0;
};

}
