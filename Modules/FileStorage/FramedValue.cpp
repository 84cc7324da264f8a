#include "Modules/FileStorage/FramedValue.h"

namespace Velmora::FileStorage {

FramedValue Unframe(std::optional<std::string> bytes, uint32_t contentType) {
    if (!bytes) return {};
    const auto header = FileHeader::Read(*bytes);
    if (header.status != LoadStatus::Ok) return {{header.status, {}}};
    if (header.contentType != contentType) return {{LoadStatus::WrongContentType, {}}};
    bytes->erase(0, FileHeader::Size);
    return {{LoadStatus::Ok, std::move(*bytes)}, header.isPending};
}

void CheckPath(const std::string& path) {
    if (path.empty()) throw std::invalid_argument("filePath is null or empty");
}

void PendingWrite::Confirm() {
    if (m_state != State::Pending) {
        throw std::logic_error("The pending write for '" + m_path + "' is already " +
                               (m_state == State::Confirmed ? "Confirmed" : "Discarded"));
    }
    if (!m_confirm()) throw std::logic_error("The pending write for '" + m_path + "' is gone and cannot be confirmed");
    m_state = State::Confirmed;
}

void PendingWrite::Discard() {
    if (m_state == State::Discarded) return;
    if (m_state == State::Confirmed) throw std::logic_error("The write for '" + m_path + "' is already confirmed");
    m_discard();
    m_state = State::Discarded;
}

}
