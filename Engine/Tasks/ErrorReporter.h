#pragma once

#include <exception>
#include <functional>
#include <string>

namespace Engine {

// What an error says of itself.
std::string MessageOf(const std::exception_ptr& error);

// Where errors go that no caller was there to catch. An application has one. A cancellation is no error and is told to
// nobody.
class ErrorReporter {
public:
    using Handler = std::function<void(std::exception_ptr)>;

    explicit ErrorReporter(Handler handler);
    ErrorReporter(const ErrorReporter&) = delete;
    ~ErrorReporter();

    void Report(std::exception_ptr error) const;

    // For errors of a destructor, which knows no application: they go to the reporter that this thread made last.
    static void ReportFromCleanUp(std::exception_ptr error) noexcept;

    // Calls `function`. What it throws is reported and goes no further.
    template <class Function>
    void Guard(Function&& function) const {
        try {
            function();
        } catch (...) {
            Report(std::current_exception());
        }
    }

private:
    Handler m_handler;
    ErrorReporter* m_before;  // the one that this thread made before this one
};

}
