#pragma once

#include <exception>
#include <functional>
#include <string>

namespace Engine {

std::string MessageOf(const std::exception_ptr& error);

// Receives errors that no caller can handle. An application has one reporter, but a test may create several.
// Cancellations are not reported.
class ErrorReporter {
public:
    using Handler = std::function<void(std::exception_ptr)>;

    explicit ErrorReporter(Handler handler);
    ErrorReporter(const ErrorReporter&) = delete;
    ~ErrorReporter();

    void Report(std::exception_ptr error) const;

    // Reports an error of a destructor, which has no access to the application's reporter. Uses the newest reporter of
    // this thread.
    static void ReportFromCleanUp(std::exception_ptr error) noexcept;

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
    ErrorReporter* m_previous;
};

}
