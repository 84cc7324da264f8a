#include "Engine/Tasks/ErrorReporter.h"

#include "Engine/Tasks/Cancellation.h"

namespace Engine {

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
