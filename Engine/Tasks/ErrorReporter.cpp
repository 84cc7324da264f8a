/*
 * Passes errors to a handler and filters out cancellations. The reporters of a thread form a
 * linked list from the newest to the oldest, which lets clean-up code find one without a reference
 * to it.
 */
#include "Engine/Tasks/ErrorReporter.h"

#include <cstdio>
#include <stdexcept>

#include "Engine/Tasks/Cancellation.h"

namespace Engine {

static thread_local ErrorReporter* s_last = nullptr;

std::string MessageOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "unknown error";
    }
}

ErrorReporter::ErrorReporter(Handler handler) : m_handler(std::move(handler)), m_previous(s_last) { s_last = this; }

ErrorReporter::~ErrorReporter() {
    // Searches the whole list, because reporters need not be destroyed newest first. If A was
    // created before B and goes first, B's m_previous becomes null and s_last stays at B.
    for (ErrorReporter** place = &s_last; *place; place = &(*place)->m_previous) {
        if (*place != this) continue;
        *place = m_previous;
        return;
    }
}

void ErrorReporter::ReportFromCleanUp(std::exception_ptr error) noexcept {
    std::string text = "Exceptions occurred during unbind actions: ";
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        return;
    } catch (...) {
        text += MessageOf(error);
    }
    try {
        // Without a reporter on this thread, the text also goes to stderr.
        if (s_last) return s_last->Report(std::make_exception_ptr(std::runtime_error(text)));
    } catch (...) {
        // The handler may throw, for example in tests. Then the text goes to stderr.
    }
    std::fprintf(stderr, "%s\n", text.c_str());
}

void ErrorReporter::Report(std::exception_ptr error) const {
    try {
        // Rethrowing is how the type behind an exception_ptr can be tested.
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        return;
    } catch (...) {
    }
    m_handler(std::move(error));
}

}
