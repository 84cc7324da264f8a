#include "Engine/Tasks/ErrorReporter.h"

#include "Engine/Tasks/Cancellation.h"

namespace Engine {

std::string MessageOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& exception) {
        return exception.what();
    } catch (...) {
        return "unknown error";
    }
}

void ErrorReporter::Report(std::exception_ptr error) const {
    try {
        std::rethrow_exception(error);
    } catch (const Cancelled&) {
        return;
    } catch (...) {
    }
    m_handler(std::move(error));
}

}
